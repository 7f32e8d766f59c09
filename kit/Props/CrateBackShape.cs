using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The part of an open wooden crate that is visible above its front: the dark inside and the far edge.</summary>
public sealed record CrateBackShape() : FittedShape(136, 96)
{
    /// <summary>Half the height of the far edge, which lies on the upper end of the inside.</summary>
    const float HalfEdge = 5;

    public override Edges Overhang => HalfEdge + 1;

    public override void Draw(SKCanvas canvas)
    {
        // The far side looks narrower than the near one.
        const float nearInset = 4, farInset = 13;
        using var inside = Brush.Polygon(
            new(farInset, 0), new(Size.X - farInset, 0), new(Size.X - nearInset, Size.Y), new(nearInset, Size.Y));
        canvas.Fill(inside, Color.Hex(0x7A4C2A));

        const float lip = 4;
        var edge = new SKRect(farInset - 2, -HalfEdge, Size.X - farInset + 2, HalfEdge);
        canvas.Fill(edge, HalfEdge, Palette.Wood.Lip);
        canvas.Fill(edge with { Bottom = edge.Bottom - lip }, 3, Palette.Wood.Face);
    }
}
