using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A ribbon that hangs out of a book as a bookmark. It has a V-shaped cut at its end.</summary>
public sealed record BookmarkShape(Tone Tone) : FittedShape(200, 260)
{
    public override Edges Overhang => new(14, 6, 14, 22);

    public override void Draw(SKCanvas canvas)
    {
        using var path = Brush.Polygon(new(0, 0), new(Size.X, 0), new(Size.X, Size.Y), new(Size.X / 2, Size.Y - Size.X * .2f), new(0, Size.Y));
        canvas.Shadow(path, 6, 6, .35f);
        canvas.Fill(path, Tone.Face);
        canvas.Save();
        canvas.ClipPath(path, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(new SKRect(0, 0, Size.X, 12), 0, Tone.Lip);
        foreach (float x in (float[])[12, Size.X - 17])
            canvas.Fill(new SKRect(x, 0, x + 5, Size.Y), 0, Tone.Light);
        canvas.Restore();
    }
}
