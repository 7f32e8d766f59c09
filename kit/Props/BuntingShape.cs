using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A line of small flags.</summary>
/// <param name="Count">How many.</param>
/// <param name="From">Height of its left end, as a part of the rectangle's, from the top.</param>
/// <param name="Bow">Height towards which its middle is drawn.</param>
/// <param name="To">Height of its right end.</param>
/// <param name="Wind">How far the flags are blown to the left, as a part of their length.</param>
public sealed record BuntingShape(int Count, float From = 0, float Bow = 1, float To = 0, float Wind = 0) : FittedShape(600, 100)
{
    static readonly Color[] Cloth = [Tone.Berry.Face, Tone.Honey.Face, Palette.White, Tone.Sky.Face, Tone.Leaf.Face];

    /// <summary>Of a flag.</summary>
    public float Length { get; init; } = 52;

    public override Edges Overhang => new(30, 12, 12, Length + 20);

    public Vector2 At(float part)
    {
        float rest = 1 - part;
        return new(Size.X * part, Size.Y * (From * rest * rest * rest + 3 * Bow * part * rest * rest * .9f + 3 * Bow * part * part * rest * 1.1f + To * part * part * part));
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
            // Folded over the line.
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
        Vector2 left = At(number * step + gap), right = At((number + 1) * step - gap), tip = (left + right) / 2 + new Vector2(-Wind * Length, Length * MathF.Sqrt(MathF.Max(.1f, 1 - Wind * Wind)));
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
