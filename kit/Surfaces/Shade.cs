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
        var (place, below) = (Rect.Local, Color.Fade(0));
        UIVertex bottomLeft = new(place.Min, default, below), topRight = new(place.Max, default, Color);
        mesh.Add(bottomLeft, new(new(place.X, place.Top), default, Color), topRight);
        mesh.Add(bottomLeft, topRight, new(new(place.Right, place.Y), default, below));
    }
}
