/*
 * Layers a shadow, a wooden block and recessed paper, with fixed borders around a 4 by 4 middle
 * that stretches.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A wooden frame with paper inside.</summary>
public sealed record WoodPanelShape(float Radius = 44) : DrawnShape
{
    public const float Frame = 14, Lip = 12;

    public override Vector2 Size => new(2 * Radius + 8, 2 * Radius + 8 + Lip);
    public override Edges Border => new(Radius + 2, Radius + 2, Radius + 2, Radius + 2 + Lip);
    /// <summary>
    /// The shadow reaches about 52 units, twice its blur, and lies 22 lower: 74 below, 30 above.
    /// </summary>
    public override Edges Overhang => new(54, 36, 54, 78);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 22, 26, .43f);
        canvas.Fill(whole, Radius, Palette.Wood.Lip);
        var face = whole with { Bottom = whole.Bottom - Lip };
        canvas.Face(face, Radius, Palette.Wood.Face, Palette.Wood.Light, 5);
        var paper = face.Shrink(Frame);
        // This dark layer stays visible as a strip of 4 units above the paper. Radius must exceed
        // Frame to keep the corners round.
        canvas.Fill(paper, Radius - Frame, Palette.Wood.Lip);
        canvas.Fill(paper with { Top = paper.Top + 4 }, Radius - Frame, Palette.Paper);
    }
}
