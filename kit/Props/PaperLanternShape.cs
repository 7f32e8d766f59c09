using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A round lantern of coloured paper, which hangs on a string. The caller can put a picture on it.</summary>
/// <param name="Color">The colour of the paper. It looks darker if the lantern is off.</param>
/// <param name="IsLit">Whether the lantern is on.</param>
public sealed record PaperLanternShape(Color Color, bool IsLit) : FittedShape(200, 220)
{
    /// <summary>The length of the string above the lantern.</summary>
    const float StringLength = 280;

    static readonly Color Wood = Color.Hex(0x6B4226), Night = Color.Hex(0x4A5394), Light = Color.Hex(0xFFF3C4);

    // The string needs the space above the lantern, and the glow most of the space on the other sides.
    public override Edges Overhang => new(90, StringLength, 90, 90);

    SKPoint Middle => new(Size.X / 2, Size.Y / 2);

    Color Paper => IsLit ? Color : Color.Lerp(Color, Night, .66f);

    public override void Draw(SKCanvas canvas)
    {
        canvas.Fill(Centred(5, -StringLength, 10), 0, Color.Hex(0x2A3F46));
        if (IsLit)
            canvas.DrawGlow(Middle, radius: Size.X * .86f, strength: .8f);
        DrawTassel(canvas);
        DrawPaper(canvas);
        DrawRibs(canvas);
        DrawRims(canvas);
    }

    /// <summary>Draws the tassel below the lantern, with the stick on which it hangs.</summary>
    void DrawTassel(SKCanvas canvas)
    {
        SKRect stick = Centred(6, Size.Y - 8, Size.Y + 36),
            tassel = Centred(18, Size.Y + 16, Size.Y + 56);
        canvas.Fill(stick, 0, Wood);
        canvas.Fill(tassel, 6, Paper);
    }

    /// <summary>Draws the paper, which is lightest in the middle.</summary>
    void DrawPaper(SKCanvas canvas)
    {
        SKColor[] colors = [Color.Lerp(Paper, Light, IsLit ? .82f : .14f).ToSkia(), Paper.ToSkia()];
        using var shade = SKShader.CreateRadialGradient(Middle, Size.X * .56f, colors, null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade, IsAntialias = true };
        canvas.DrawOval(Oval(Size.X), paint);
    }

    /// <summary>Draws the ribs that hold the paper. They bend around the lantern, so from the front, they are ovals of different widths.</summary>
    void DrawRibs(SKCanvas canvas)
    {
        using var rib = Brush.Pen(Color.Lerp(Paper, Palette.Dim, .3f).Fade(.4f), 3.5f);
        foreach (float share in (float[])[1, .68f, .3f])
            canvas.DrawOval(Oval(Size.X * share), rib);
    }

    /// <summary>Draws the wooden rims, which cover the upper and the lower end of the paper.</summary>
    void DrawRims(SKCanvas canvas)
    {
        canvas.Fill(Centred(84, 2, 20), 7, Wood);
        canvas.Fill(Centred(84, Size.Y - 20, Size.Y - 2), 7, Wood);
    }

    /// <summary>Returns the bounds of an oval that is as high as the paper.</summary>
    SKRect Oval(float width) => Centred(width, 12, Size.Y - 12);

    /// <summary>Returns a rectangle around the lantern's vertical axis.</summary>
    SKRect Centred(float width, float top, float bottom) => new(Middle.X - width / 2, top, Middle.X + width / 2, bottom);
}
