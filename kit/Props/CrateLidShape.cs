using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The lid of a wooden crate: a board with a nail at each end.</summary>
public sealed record CrateLidShape() : FittedShape(136, 96)
{
    // Space for the shadow.
    public override Edges Overhang => new(16, 14, 16, 24);

    public override void Draw(SKCanvas canvas)
    {
        const float radius = 8, lip = 6;
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, radius, drop: 4, blur: 4, strength: .3f);
        canvas.Block(whole, radius, Palette.Wood, lip, edge: 5);

        const float nailInset = 15, nailRadius = 3;
        float middle = (Size.Y - lip) / 2 + 1;
        canvas.Dot(nailInset, middle, nailRadius, Palette.Wood.Lip);
        canvas.Dot(Size.X - nailInset, middle, nailRadius, Palette.Wood.Lip);
    }
}
