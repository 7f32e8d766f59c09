using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The area in which the person of a portrait is visible: inside the frame, and around its upper part for hats, hair and hands.</summary>
/// <remarks>
/// The area around the frame ends above the frame's lower edge, with a curve on each side. With a straight edge, a wide hat or a hand would look cut off.
/// Below it, the person is visible only inside the frame.
/// <code>
/// |             |
/// |             |  around the frame
///  '-_       _-'
///     '-_ _-'      inside the frame
/// </code>
/// </remarks>
/// <param name="Radius">The radius of the frame's outer edge.</param>
sealed record PortraitWindowShape(float Radius) : DrawnShape
{
    /// <summary>The height of the area above the frame, as a share of the radius.</summary>
    const float Above = 1.4f;

    // As high as the frame, but wider, so that the brim of a hat stays visible.
    public override Vector2 Size => new(2.8f * Radius, 2 * Radius);

    public override Edges Overhang => new(0, Above * Radius, 0, 0);

    /// <summary>The radius of the disc inside the frame.</summary>
    float Disc => PortraitBackShape.DiscShare * Radius;

    public override void Draw(SKCanvas canvas)
    {
        using var white = Brush.Paint(Color.White);
        canvas.DrawCircle(Size.X / 2, Radius, Disc, white);
        using var surroundings = Surroundings();
        canvas.DrawPath(surroundings, white);
    }

    /// <summary>Returns the area around the upper part of the frame. It includes most of the disc.</summary>
    SKPath Surroundings()
    {
        float middle = Size.X / 2, top = -Above * Radius, sideBottom = 1.1f * Radius, bottom = 1.55f * Radius;
        // Half the width of the disc at the lower edge, where the curves begin.
        float half = MathF.Sqrt(Disc * Disc - (bottom - Radius) * (bottom - Radius));
        // Clockwise from the top left corner.
        using var path = new SKPathBuilder();
        path.MoveTo(0, top);
        path.LineTo(Size.X, top);
        path.LineTo(Size.X, sideBottom);
        path.QuadTo(middle + Radius, bottom, middle + half, bottom);
        path.LineTo(middle - half, bottom);
        path.QuadTo(middle - Radius, bottom, 0, sideBottom);
        path.Close();
        return path.Detach();
    }
}
