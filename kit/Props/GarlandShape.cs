using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A wire with light bulbs, which can light up from left to right to show progress.</summary>
/// <param name="Value">The share of the bulbs that are lit, from 0 to 1.</param>
public sealed record GarlandShape(float Value) : FittedShape(200, 30)
{
    /// <summary>The minimum distance between two bulbs, except in very short garlands.</summary>
    const float Step = 27;

    static readonly Color Wire = Color.Hex(0x2A3F46), LitBulb = Color.Hex(0xFFF0A8), DarkBulb = Color.Hex(0x6E77B4);

    // The bulbs hang below the wire, and their glow needs space on all sides.
    public override Edges Overhang => new(24, 24, 24, 44);

    /// <summary>The control point of the wire's curve. The wire hangs half as deep: down to the lower edge of the shape.</summary>
    SKPoint Control => new(Size.X / 2, Size.Y * 2);

    public override void Draw(SKCanvas canvas)
    {
        DrawWire(canvas);
        int count = Math.Max(2, (int)(Size.X / Step));
        for (int i = 0; i < count; i++)
        {
            float share = (i + .5f) / count;
            DrawBulb(canvas, PointOnWire(share), isLit: share < Value);
        }
    }

    void DrawWire(SKCanvas canvas)
    {
        using var line = new SKPathBuilder();
        line.MoveTo(0, 0);
        line.QuadTo(Control, new(Size.X, 0));
        using var wire = line.Detach();
        using var paint = Brush.Pen(Wire, 4);
        canvas.DrawPath(wire, paint);
    }

    /// <summary>Returns a point on the wire, with the formula for quadratic curves.</summary>
    /// <param name="share">The horizontal position, from 0 at the left end to 1 at the right end.</param>
    SKPoint PointOnWire(float share) => new(Size.X * share, 2 * share * (1 - share) * Control.Y);

    /// <param name="top">The point on the wire from which the bulb hangs.</param>
    static void DrawBulb(SKCanvas canvas, SKPoint top, bool isLit)
    {
        SKRect socket = SKRect.Create(top.X - 3, top.Y, 6, 6),
            bulb = SKRect.Create(top.X - 7, top.Y + 4, 14, 16);
        if (isLit)
            canvas.DrawGlow(new(top.X, top.Y + 10), radius: 22, strength: .8f);
        canvas.Fill(socket, 1, Wire);
        canvas.Fill(bulb, 7, isLit ? LitBulb : DarkBulb);
    }
}
