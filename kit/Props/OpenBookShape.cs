using SkiaSharp;

namespace Corvane.Kit;

/// <summary>An open book with a cover, several pages and a fold in the middle.</summary>
/// <param name="Cover">The colours of the cover.</param>
/// <param name="Lines">The distance from one ruled line to the next, in UI units. 0 for blank pages.</param>
public sealed record OpenBookShape(Tone Cover, float Lines = 0) : FittedShape(1200, 700)
{
    const float Edge = 22, Radius = 26, Sheets = 16;

    public override Edges Overhang => new(50, 30, 50, 76);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 22, 24, .45f);
        canvas.Fill(whole, Radius, Cover.Lip);
        canvas.Face(whole with { Bottom = whole.Bottom - 12 }, Radius, Cover.Face, Cover.Light, 5);
        float middle = Size.X / 2, bottom = Size.Y - Edge - 12;
        for (int sheet = 2; sheet >= 0; sheet--)
            canvas.Fill(new SKRect(Edge - sheet * 5 + 10, Edge, Size.X - Edge + sheet * 5 - 10, bottom - Sheets + sheet * 8),
                12, sheet == 0 ? Palette.White : Color.Lerp(Palette.Crust, Palette.Biscuit, sheet % 2));
        if (Lines > 0)
            for (float y = Edge + Lines; y < bottom - Sheets - 20; y += Lines)
                foreach (float x in (float[])[Edge + 50, middle + 50])
                    canvas.Fill(SKRect.Create(x, y, middle - Edge - 100, 3), 1.5f, Palette.Biscuit.Fade(.8f));
        DrawFold(canvas, middle, Edge, bottom - Sheets);
    }

    /// <summary>Makes both pages darker near the fold, because they bend away from the light there.</summary>
    static void DrawFold(SKCanvas canvas, float middle, float top, float bottom)
    {
        foreach (int side in (int[])[-1, 1])
        {
            using var shade = SKShader.CreateLinearGradient(new(middle, 0), new(middle + side * 90, 0),
                [Palette.Crust.Fade(.6f).ToSkia(), Palette.Crust.Fade(0).ToSkia()], null, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shade };
            canvas.DrawRect(side < 0 ? new(middle - 90, top, middle, bottom) : new(middle, top, middle + 90, bottom), paint);
        }
        canvas.Fill(new SKRect(middle - 1.5f, top, middle + 1.5f, bottom), 0, Palette.Crust);
    }
}
