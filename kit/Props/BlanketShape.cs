/*
 * Draws the fringe first, so that the white cloth covers its inner ends, then lays translucent
 * stripes over the cloth in both directions, which look darker where they cross.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A chequered picnic blanket with a fringe.</summary>
public sealed record BlanketShape(Color Color) : FittedShape(900, 500)
{
    const float Check = 56, Fringe = 16;

    public override Edges Overhang => new(24, 12, 24, 30);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, 10, 6, 8, .33f);
        for (float y = 8; y < Size.Y - 6; y += 15)
            foreach (float x in (float[])[-Fringe, Size.X - 6])
                canvas.Fill(SKRect.Create(x, y, Fringe + 6, 6), 3, Palette.White);
        canvas.Fill(whole, 12, Palette.White);
        canvas.Save();
        using var shape = new SKRoundRect(whole, 12);
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        // An odd count puts a coloured stripe at both ends. For a width of 900, 900 / 56 rounds to
        // 16, and | 1 makes it 17, so each column is about 53 wide.
        int columns = (int)MathF.Round(Size.X / Check) | 1, rows = (int)MathF.Round(Size.Y / Check) | 1;
        float width = Size.X / columns, height = Size.Y / rows;
        for (int x = 0; x < columns; x += 2)
            canvas.Fill(SKRect.Create(x * width, 0, width, Size.Y), 0, Color.Fade(.34f));
        for (int y = 0; y < rows; y += 2)
            canvas.Fill(SKRect.Create(0, y * height, Size.X, height), 0, Color.Fade(.34f));
        // The clip kept the stripes inside the round corners.
        canvas.Restore();
        canvas.Line(whole.Shrink(7), 8, Palette.White.Fade(.75f), 3, SKPathEffect.CreateDash([9, 8], 0));
    }
}
