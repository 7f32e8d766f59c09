using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A nailed box, an obstacle in a puzzle. Each hit removes one of its iron bands. A hit on a box without bands breaks it.</summary>
/// <param name="Bands">The number of bands that are left.</param>
/// <param name="Cell">The side of a cell, in UI units.</param>
public sealed record BoxShape(int Bands, float Cell) : DrawnShape
{
    static readonly Color Plank = Color.Hex(0xD99B5C),
        PlankLight = Color.Hex(0xF0C08A),
        Seam = Color.Hex(0x9A6238),
        Iron = Color.Hex(0x8C9BA8),
        IronLight = Color.Hex(0xC9D5DE),
        IronLip = Color.Hex(0x5E6C79);

    public override Vector2 Size => new(Cell);
    public override Edges Overhang => new(10, 8, 10, 16);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(3, 3, Cell - 3, Cell - 3);
        canvas.Shadow(whole, 12, 5, 4, .35f);
        canvas.Fill(whole, 12, Seam);
        var face = whole with { Bottom = whole.Bottom - 8 };
        float height = face.Height / 3;
        for (int i = 0; i < 3; i++)
        {
            canvas.Save();
            if (Bands == 0 && i == 1)
                canvas.RotateDegrees(-5, face.MidX, face.MidY);
            canvas.Face(new SKRect(face.Left + 2, face.Top + i * height + 1.5f, face.Right - 2, face.Top + (i + 1) * height - 1.5f), 7, Plank, PlankLight, 4);
            foreach (float x in (float[])[face.Left + 13, face.Right - 13])
                canvas.DrawNail(x, face.Top + (i + .5f) * height);
            canvas.Restore();
        }
        for (int i = 0; i < Bands; i++)
        {
            float x = Bands == 1 ? face.MidX : face.Left + face.Width * (i == 0 ? .3f : .7f);
            canvas.Fill(new SKRect(x - 9, face.Top - 2, x + 9, whole.Bottom + 1), 4, IronLip);
            canvas.Fill(new SKRect(x - 9, face.Top - 2, x + 9, face.Bottom), 4, Iron);
            canvas.Fill(new SKRect(x - 9, face.Top - 2, x - 4, face.Bottom), 2, IronLight);
        }
    }
}
