using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A satin band with a bow in the middle. It hangs in front of something that is about to be opened.</summary>
/// <remarks>The bow grows with the height of the band. Edges and shadows of the cloth always have the same size.</remarks>
public sealed record BandShape(Tone Tone) : FittedShape(400, 50)
{
    // The bow is much higher than the band.
    public override Edges Overhang => new(4, Size.Y * 1.5f, 4, Size.Y * 2.4f);

    public override void Draw(SKCanvas canvas)
    {
        DrawCloth(canvas);
        canvas.Save();
        canvas.Translate(Size.X / 2, Size.Y / 2);
        new BowPainter(canvas, Tone, Size.Y).Draw();
        canvas.Restore();
    }

    void DrawCloth(SKCanvas canvas)
    {
        const float lip = 6, edge = 5;
        var cloth = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(cloth, 0, drop: 7, blur: 6, strength: .4f);
        canvas.Fill(cloth, 0, Tone.Lip);
        canvas.Fill(cloth with { Bottom = cloth.Bottom - lip }, 0, Tone.Face);
        canvas.Fill(cloth with { Bottom = edge }, 0, Tone.Light);
        // A reflection along the band makes it look like satin.
        canvas.Fill(cloth with { Top = Size.Y * .3f, Bottom = Size.Y * .42f }, 0, Tone.Light.Fade(.45f));
    }
}
