using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A washing line that sags slightly. Items can hang from it at equal distances, each with two pegs.</summary>
public sealed record WashingLineShape : FittedShape
{
    const float Thick = 8;

    static readonly Color Rope = Color.Hex(0xF3D9A6), Edge = Color.Hex(0x8A5A32);

    readonly int _items;

    /// <param name="items">The number of items.</param>
    /// <param name="width">The length of the line, in UI units.</param>
    /// <param name="sag">How far the line sags, in UI units.</param>
    public WashingLineShape(int items, float width = 500, float sag = 40) : base(width, sag) => _items = items;

    public override Edges Overhang => new(8, 20, 8, 40);

    /// <summary>Returns the point from which the item with this index hangs, in UI units from the top left.</summary>
    public Vector2 At(int item)
    {
        float x = Size.X * (item + .5f) / _items;
        return new(x, Hang(x));
    }

    public override void Draw(SKCanvas canvas)
    {
        using var line = Line();
        foreach (var (color, width) in ((Color, float)[])[(Edge, Thick + 4), (Rope, Thick)])
        {
            using var paint = Brush.Pen(color, width);
            canvas.DrawPath(line, paint);
        }
        for (int i = 0; i < _items; i++)
            foreach (float side in (float[])[-22, 22])
            {
                float x = At(i).X + side, y = Hang(x);
                canvas.Shadow(SKRect.Create(x - 6, y - 14, 12, 40), 5, 3, 3, .3f);
                canvas.Fill(SKRect.Create(x - 6, y - 14, 12, 40), 5, Palette.Wood.Lip);
                canvas.Fill(SKRect.Create(x - 6, y - 14, 12, 36), 5, Palette.Wood.Light);
            }
    }

    SKPath Line()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, Hang(0));
        for (float x = 10; x <= Size.X; x += 10)
            path.LineTo(x, Hang(x));
        return path.Detach();
    }

    float Hang(float x) => 4 * Size.Y * (x / Size.X) * (1 - x / Size.X);
}
