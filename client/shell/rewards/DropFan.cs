using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>Arranges the icons of rewards that appear at the same position in the world in arcs, so that they don't cover each other.</summary>
sealed class DropFan
{
    /// <summary>The distance of the first icons from their source, in world units.</summary>
    public const float Radius = 1.5f;

    /// <summary>The number of icons in one arc. Further icons form a wider arc.</summary>
    const int ArcSize = 4;

    Vector3 _position;
    int _icons;

    /// <summary>Prepares for new rewards. If earlier ones are still visible at the same position, the new icons are placed beside those.</summary>
    public void Begin(Vector3 position, bool areOthersVisible)
    {
        if (areOthersVisible && _position == position)
            return;
        _position = position;
        _icons = 0;
    }

    /// <summary>Returns the next icon's offset from its source. The first four icons form an arc from below the source to its right.</summary>
    public Vector3 Next()
    {
        // The camera looks down at an angle, so distances towards the viewer appear shorter.
        const float Slant = 2;
        // Each further arc is .25 world units wider. In the first one, there are 30 degrees between two icons, and slightly less in each further one.
        float widening = _icons / ArcSize * .25f;
        float degrees = _icons % ArcSize * 90 / (widening + 3) - 90;
        _icons++;
        var (sin, cos) = MathF.SinCos(MathUtils.Deg2Rad(degrees));
        return (FieldSpace.Right * cos - FieldSpace.Near * (Slant * sin)) * (widening + Radius);
    }
}
