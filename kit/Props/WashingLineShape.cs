using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A washing line that sags slightly. Items can hang from it at equal distances, each with two pegs.</summary>
public sealed record WashingLineShape : FittedShape
{
    const float Thick = 8;
    const float PegWidth = 12, PegHeight = 40;

    /// <summary>The distance of each peg from the middle of its item, in UI units.</summary>
    const float PegDistance = 22;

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
        return new(x, SagAt(x));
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
        {
            float middle = At(i).X;
            DrawPeg(canvas, middle - PegDistance);
            DrawPeg(canvas, middle + PegDistance);
        }
    }

    void DrawPeg(SKCanvas canvas, float x)
    {
        const float radius = 5, aboveLine = 14, edge = 4;
        float left = x - PegWidth / 2, top = SagAt(x) - aboveLine;
        var peg = SKRect.Create(left, top, PegWidth, PegHeight);
        canvas.Shadow(peg, radius, drop: 3, blur: 3, strength: .3f);
        canvas.Fill(peg, radius, Palette.Wood.Lip);
        canvas.Fill(SKRect.Create(left, top, PegWidth, PegHeight - edge), radius, Palette.Wood.Light);
    }

    SKPath Line()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, SagAt(0));
        for (float x = 10; x <= Size.X; x += 10)
            path.LineTo(x, SagAt(x));
        return path.Detach();
    }

    /// <summary>Returns how far the line sags at a distance from its left end: a parabola from 0 at both ends to the full height in the middle.</summary>
    float SagAt(float x) => 4 * Size.Y * (x / Size.X) * (1 - x / Size.X);
}
