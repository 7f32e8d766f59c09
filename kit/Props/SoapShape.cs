/*
 * Paints a round film that is almost clear in the middle and dense near the rim, then a white
 * outline and two highlights over it.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A soap bubble that surrounds an item.</summary>
public sealed record SoapShape(float Radius) : DrawnShape
{
    public override Vector2 Size => new(2 * Radius);
    public override Edges Overhang => 6;

    public override void Draw(SKCanvas canvas)
    {
        using var film = SKShader.CreateRadialGradient(new(Radius, Radius), Radius,
            [
                Palette.White.Fade(.06f).ToSkia(), Palette.White.Fade(.16f).ToSkia(),
                Color.Hex(0x9ADDF5).Fade(.7f).ToSkia(), Color.Hex(0x6FC3E6).Fade(.95f).ToSkia()
            ],
            [0, .62f, .88f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = film, IsAntialias = true };
        canvas.DrawCircle(Radius, Radius, Radius, paint);
        using var edge = Brush.Pen(Palette.White.Fade(.95f), 3);
        canvas.DrawCircle(Radius, Radius, Radius - 1, edge);
        using var shine = Brush.Pen(Palette.White.Fade(.95f), Radius * .14f);
        // This square is centred on the bubble, so both arcs run at .74 of its radius. Angles go
        // clockwise from the right: 198 to 242 and 254 to 262 lie at the upper left.
        var arc = SKRect.Create(Radius * .26f, Radius * .26f, Radius * 1.48f, Radius * 1.48f);
        canvas.DrawArc(arc, 198, 44, false, shine);
        canvas.DrawArc(arc, 254, 8, false, shine);
    }
}
