using SkiaSharp;

namespace Corvane.Kit;

/// <summary>An open newspaper: several sheets on top of each other, with a fold in the middle.</summary>
public sealed record NewspaperShape() : FittedShape(600, 400)
{
    const float Radius = 8;

    public override Edges Overhang => new(30, 10, 30, 46);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 14, 12, .45f);
        for (int sheet = 3; sheet > 0; sheet--)
        {
            var below = whole;
            below.Offset(sheet % 2 == 0 ? -3 : 4, sheet * 6);
            canvas.Fill(below, Radius, Color.Lerp(Palette.Crust, Palette.Biscuit, sheet % 2 * .8f));
        }
        canvas.Fill(whole, Radius, Palette.White);
        // Near the fold, the paper is darker, because it bends away from the light.
        float middle = Size.Y * .53f;
        canvas.Blend(new(0, middle - 70, Size.X, middle), Palette.Crust.Fade(0), Palette.Crust.Fade(.13f));
        canvas.Blend(new(0, middle, Size.X, middle + 30), Palette.Crust.Fade(.06f), Palette.Crust.Fade(0));
    }
}
