using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A line with small flags. All heights are between 0 (the top of the rectangle) and 1 (the bottom).</summary>
/// <param name="Count">The number of flags.</param>
/// <param name="From">The height of the line's left end.</param>
/// <param name="Bow">The height towards which the middle of the line sags.</param>
/// <param name="To">The height of the line's right end.</param>
/// <param name="Wind">How far the wind blows the flags to the left, relative to their length.</param>
public sealed record BuntingShape(int Count, float From = 0, float Bow = 1, float To = 0, float Wind = 0) : FittedShape(600, 100)
{
    static readonly Color[] Cloth = [Tone.Berry.Face, Tone.Honey.Face, Palette.White, Tone.Sky.Face, Tone.Leaf.Face];

    /// <summary>The length of a flag in UI units.</summary>
    public float Length { get; init; } = 52;

    public override Edges Overhang => new(30, 12, 12, Length + 20);

    public Vector2 At(float part)
    {
        float rest = 1 - part;
        return new(Size.X * part,
            Size.Y * (From * rest * rest * rest + 3 * Bow * part * rest * rest * .9f + 3 * Bow * part * part * rest * 1.1f + To * part * part * part));
    }

    public override void Draw(SKCanvas canvas)
    {
        for (int i = 0; i < Count; i++)
        {
            using var flag = Flag(i);
            canvas.Shadow(flag, 5, 4, .3f);
        }
        for (int i = 0; i < Count; i++)
        {
            using var flag = Flag(i);
            canvas.Fill(flag, Cloth[i % Cloth.Length]);
            canvas.Save();
            canvas.ClipPath(flag, SKClipOperation.Intersect, antialias: true);
            // The cloth is lighter where it is folded over the line.
            using var fold = Line(i / (float)Count, (i + 1f) / Count);
            using var light = Brush.Pen(Palette.White.Fade(.45f), 16);
            canvas.DrawPath(fold, light);
            canvas.Restore();
        }
        using var whole = Line(0, 1);
        using var rope = Brush.Pen(Palette.White, 5);
        canvas.DrawPath(whole, rope);
    }

    SKPath Flag(int number)
    {
        float step = 1f / Count, gap = step * .1f;
        Vector2 left = At(number * step + gap),
            right = At((number + 1) * step - gap),
            tip = (left + right) / 2 + new Vector2(-Wind * Length, Length * MathF.Sqrt(MathF.Max(.1f, 1 - Wind * Wind)));
        using var path = new SKPathBuilder();
        path.AddPoly([new(left.X, left.Y), new(right.X, right.Y), new(tip.X, tip.Y)], close: true);
        return path.Detach();
    }

    SKPath Line(float from, float to)
    {
        using var path = new SKPathBuilder();
        for (int i = 0; i <= 24; i++)
        {
            var at = At(from + (to - from) * i / 24);
            if (i == 0)
                path.MoveTo(at.X, at.Y);
            else
                path.LineTo(at.X, at.Y);
        }
        return path.Detach();
    }
}
