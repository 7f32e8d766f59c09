namespace Corvane.Kit;

/// <summary>Darkens the upper edge of the world, so that text over it is easy to read.</summary>
public sealed class Shade : Graphic
{
    public Shade()
    {
        TakesPointers = false;
        Color = Palette.Dim.Fade(.35f);
        Rect.Anchor = Anchor.FillTop;
        Rect.Size = new(0, 170);
    }

    protected override void BuildMesh(UIMesh mesh)
    {
        var (rect, below) = (Rect.Local, Color.Fade(0));
        UIVertex bottomLeft = new(rect.Min, default, below), topRight = new(rect.Max, default, Color);
        mesh.Add(bottomLeft, new(new(rect.X, rect.Top), default, Color), topRight);
        mesh.Add(bottomLeft, topRight, new(new(rect.Right, rect.Y), default, below));
    }
}
