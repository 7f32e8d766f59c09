using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A wooden board with a nail at each end.</summary>
public sealed record TitleBoardShape(float Height) : DrawnShape
{
    // The nails and grooves are in the two ends, which aren't stretched.
    const float End = 96, Lip = 9, Radius = 26;

    public override Vector2 Size => new(2 * End + 8, Height);
    public override Edges Border => new(End, Height / 2 - 1, End, Height / 2 - 1);
    public override Edges Overhang => new(22, 14, 22, 28);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 8, 8, .43f);
        canvas.Fill(whole, Radius, Palette.Sign.Lip);
        var face = whole with { Bottom = whole.Bottom - Lip };
        canvas.Face(face, Radius, Palette.Sign.Face, Palette.Sign.Light, 4);

        using var groove = Brush.Pen(Color.Hex(0x7F4E2B, .43f), 3);
        foreach (var (from, to, height) in ((float, float, float)[])[(24, 78, .3f), (-84, -26, .26f), (36, 92, .78f), (-92, -34, .74f)])
            canvas.DrawLine(From(from), face.Height * height, From(to), face.Height * height, groove);

        foreach (float x in (float[])[20, Size.X - 20])
        {
            canvas.Fill(SKRect.Create(x - 7, face.MidY - 6, 14, 14), 7, Palette.Sign.Lip);
            canvas.Fill(SKRect.Create(x - 6, face.MidY - 7, 12, 12), 6, Palette.Wood.Light);
        }
    }

    /// <summary>Returns the x position at a distance from the left edge. Negative distances count from the right edge.</summary>
    float From(float x) => x < 0 ? Size.X + x : x;
}
