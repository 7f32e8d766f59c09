using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The hollow in the earth from which a model was dug up. It has the outline of the model.</summary>
/// <param name="Model">The name of the model, which must be loaded.</param>
public sealed record HollowShape(string Model) : FittedShape(400, 300)
{
    static readonly Color Earth = Color.Hex(0x6E4728), Edge = Color.Hex(0x4F3019), Light = Color.Hex(0xB07C4F);

    public override Edges Overhang => 12;

    public override void Draw(SKCanvas canvas)
    {
        using var shape = Outline();
        // Light falls on the lower edge, while the upper edge lies in the shadow.
        Draw(canvas, shape, 6, Light, 6);
        Draw(canvas, shape, 0, Edge, 6);
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, antialias: true);
        Draw(canvas, shape, 12, Earth, 0);
        canvas.Restore();
    }

    static void Draw(SKCanvas canvas, SKPath shape, float down, Color color, float grow)
    {
        using var paint = Brush.Paint(color);
        paint.Style = SKPaintStyle.StrokeAndFill;
        paint.StrokeWidth = grow;
        paint.StrokeJoin = SKStrokeJoin.Round;
        canvas.Save();
        canvas.Translate(0, down);
        canvas.DrawPath(shape, paint);
        canvas.Restore();
    }

    /// <summary>Returns the outline of the model as seen from the front, scaled to fit into this shape.</summary>
    SKPath Outline()
    {
        var outline = new BuriedOutline(App.Assets.Get<Model>(Model).Build());
        var corners = outline.Corners;
        float scale = outline.ScaleFor(Size);
        using var path = new SKPathBuilder();
        for (int i = 0; i < corners.Count; i += 3)
        {
            var (a, b, c) = (corners[i], corners[i + 1], corners[i + 2]);
            // All triangles must run in the same direction. Otherwise, overlapping ones would cut holes into each other.
            if ((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X) > 0)
                (b, c) = (c, b);
            path.AddPoly([On(a), On(b), On(c)], close: true);
        }
        return path.Detach();

        SKPoint On(Vector2 at) => new(Size.X / 2 + (at.X - outline.Middle.X) * scale, Size.Y / 2 - (at.Y - outline.Middle.Y) * scale);
    }
}
