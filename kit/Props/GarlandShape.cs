using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A wire with light bulbs between two lamps. The bulbs light up from left to right to show progress.</summary>
/// <param name="Value">The share of the bulbs that are lit, from 0 to 1.</param>
public sealed record GarlandShape(float Value) : FittedShape(200, 30)
{
    const float Step = 27;

    public override Edges Overhang => new(24, 24, 24, 44);

    public override void Draw(SKCanvas canvas)
    {
        using var line = new SKPathBuilder();
        line.MoveTo(0, 0);
        line.QuadTo(Size.X / 2, Size.Y * 2, Size.X, 0);
        using var wire = line.Detach();
        using var paint = Brush.Pen(Color.Hex(0x2A3F46), 4);
        canvas.DrawPath(wire, paint);

        int count = Math.Max(2, (int)(Size.X / Step));
        for (int i = 0; i < count; i++)
        {
            float at = (i + .5f) / count, x = Size.X * at, y = 4 * Size.Y * at * (1 - at) + 10;
            bool isLit = (i + .5f) / count < Value;
            if (isLit)
                canvas.DrawGlow(new(x, y), 22, .8f);
            canvas.Fill(SKRect.Create(x - 3, y - 10, 6, 6), 1, Color.Hex(0x2A3F46));
            canvas.Fill(SKRect.Create(x - 7, y - 6, 14, 16), 7, isLit ? Color.Hex(0xFFF0A8) : Color.Hex(0x6E77B4));
        }
    }
}
