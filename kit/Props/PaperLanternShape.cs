using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A round lantern of coloured paper, which hangs on a string. The caller can put a picture on it.</summary>
public sealed record PaperLanternShape(Color Color, bool IsLit) : FittedShape(200, 220)
{
    public override Edges Overhang => new(90, 280, 90, 90);

    public override void Draw(SKCanvas canvas)
    {
        var (middle, wood) = (new SKPoint(Size.X / 2, Size.Y / 2), Color.Hex(0x6B4226));
        var paper = IsLit ? Color : Color.Lerp(Color, Color.Hex(0x4A5394), .66f);
        canvas.Fill(SKRect.Create(middle.X - 2.5f, -280, 5, 290), 0, Color.Hex(0x2A3F46));
        if (IsLit)
            canvas.DrawGlow(middle, Size.X * .86f, .8f);
        canvas.Fill(SKRect.Create(middle.X - 3, Size.Y - 8, 6, 44), 0, wood);
        canvas.Fill(SKRect.Create(middle.X - 9, Size.Y + 16, 18, 40), 6, paper);

        var body = new SKRect(0, 12, Size.X, Size.Y - 12);
        using (var light = SKShader.CreateRadialGradient(middle, Size.X * .56f,
            (SKColor[])[Color.Lerp(paper, Color.Hex(0xFFF3C4), IsLit ? .82f : .14f).ToSkia(), paper.ToSkia()], null, SKShaderTileMode.Clamp))
        using (var paint = new SKPaint { Shader = light, IsAntialias = true })
            canvas.DrawOval(body, paint);
        using var rib = Brush.Pen(Color.Lerp(paper, Palette.Dim, .3f).Fade(.4f), 3.5f);
        foreach (float part in (float[])[1, .68f, .3f])
            canvas.DrawOval(middle.X, middle.Y, body.Width / 2 * part, body.Height / 2, rib);
        foreach (float y in (float[])[2, Size.Y - 20])
            canvas.Fill(SKRect.Create(middle.X - 42, y, 84, 18), 7, wood);
    }
}
