using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>Arranges the icons of rewards that appear at the same position in the world in arcs, so that they don't cover each other.</summary>
sealed class DropFan
{
    /// <summary>The distance of the first icons from their source, in world units. On their way there, the icons also jump this high.</summary>
    public const float Radius = 1.5f;

    /// <summary>The number of icons in one arc. Further icons form another arc, which is wider by <see cref="ArcGap"/> world units.</summary>
    const int ArcSize = 4;
    const float ArcGap = .25f;

    Vector3 _source;
    int _count;

    /// <summary>Prepares for new rewards. If earlier ones are still visible at the same source, the new icons are placed beside those.</summary>
    /// <param name="areOthersVisible">Whether any earlier rewards are still visible. <see cref="DropSystem.Active"/> tells this.</param>
    public void Begin(Vector3 source, bool areOthersVisible)
    {
        if (areOthersVisible && _source == source)
            return;
        _source = source;
        _count = 0;
    }

    /// <summary>Returns the next icon's offset from its source. Each arc begins below the source and ends on its right.</summary>
    public Vector3 Next()
    {
        int index = _count % ArcSize;
        float widening = _count / ArcSize * ArcGap;
        _count++;
        // The icons of the first arc fill a quarter of a circle. Wider arcs have more space than they need, so their icons fill a smaller part.
        var (right, near) = MathF.SinCos(MathUtils.Deg2Rad(index * 90 / (ArcSize - 1 + widening)));
        // The camera looks down at an angle, so distances towards the viewer appear shorter. They are doubled to compensate for that.
        return (FieldSpace.Right * right + FieldSpace.Near * (2 * near)) * (Radius + widening);
    }
}
