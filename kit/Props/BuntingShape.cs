using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A line with small flags. All heights are between 0 (the top of the rectangle) and 1 (the bottom).</summary>
/// <param name="Count">The number of flags.</param>
/// <param name="From">The height of the line's left end.</param>
/// <param name="Bow">The height towards which the middle of the line sags. It reaches about three quarters of this height.</param>
/// <param name="To">The height of the line's right end.</param>
public sealed record BuntingShape(int Count, float From = 0, float Bow = 1, float To = 0) : FittedShape(600, 100)
{
    static readonly Color[] Cloth = [Tone.Berry.Face, Tone.Honey.Face, Palette.White, Tone.Sky.Face, Tone.Leaf.Face];

    /// <summary>The length of a flag in UI units.</summary>
    public float Length { get; init; } = 52;

    public override Edges Overhang => new(12, 12, 12, Length + 20);

    public override void Draw(SKCanvas canvas)
    {
        // All shadows come first, so that none of them falls on another flag.
        for (int i = 0; i < Count; i++)
        {
            using var flag = FlagPath(i);
            canvas.Shadow(flag, 5, 4, .3f);
        }
        for (int i = 0; i < Count; i++)
            DrawFlag(canvas, i);
        using var line = LinePath(0, 1);
        using var rope = Brush.Pen(Palette.White, 5);
        canvas.DrawPath(line, rope);
    }

    void DrawFlag(SKCanvas canvas, int index)
    {
        using var flag = FlagPath(index);
        canvas.Fill(flag, Cloth[index % Cloth.Length]);
        canvas.Save();
        canvas.ClipPath(flag, SKClipOperation.Intersect, antialias: true);
        // The cloth is lighter where it is folded over the line.
        using var fold = LinePath(index / (float)Count, (index + 1f) / Count);
        using var light = Brush.Pen(Palette.White.Fade(.45f), 16);
        canvas.DrawPath(fold, light);
        canvas.Restore();
    }

    /// <summary>Returns the outline of a flag: a triangle that hangs from the line.</summary>
    SKPath FlagPath(int index)
    {
        float step = 1f / Count, gap = step * .1f;
        Vector2 left = PointAt(index * step + gap), right = PointAt((index + 1) * step - gap), tip = (left + right) / 2 + new Vector2(0, Length);
        return Brush.Polygon(new(left.X, left.Y), new(right.X, right.Y), new(tip.X, tip.Y));
    }

    /// <summary>Returns a part of the line, between two horizontal positions from 0 (left) to 1 (right).</summary>
    SKPath LinePath(float from, float to)
    {
        const int pieces = 24;
        var points = new SKPoint[pieces + 1];
        for (int i = 0; i <= pieces; i++)
        {
            var at = PointAt(from + (to - from) * i / pieces);
            points[i] = new(at.X, at.Y);
        }
        using var path = new SKPathBuilder();
        path.AddPoly(points, close: false);
        return path.Detach();
    }

    /// <summary>Returns the point of the line at a horizontal position from 0 (left) to 1 (right).</summary>
    /// <remarks>The line is a Bézier curve with four heights. The two inner ones differ slightly, so that the line doesn't look too regular.</remarks>
    Vector2 PointAt(float part)
    {
        float rest = 1 - part;
        float height = From * rest * rest * rest
            + 3 * Bow * part * rest * rest * .9f
            + 3 * Bow * part * part * rest * 1.1f
            + To * part * part * part;
        return new(Size.X * part, Size.Y * height);
    }
}
