/*
 * Draws the tag's shadow, its darker lower edge, the paper, the hole and the thread, each over the
 * one before. The shadow, the edge and the paper share one outline.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A paper tag that hangs from a string.</summary>
/// <param name="Color">Of the paper.</param>
/// <param name="String">How far up it is tied.</param>
public sealed record TagShape(Color Color, float String = 26) : FittedShape(112, 66)
{
    const float Cut = 20, Hole = 5, Lip = 5;

    /// <summary>
    /// The upper space grows with String, because the thread ends that far above the tag.
    /// </summary>
    public override Edges Overhang => new(12, String + 6, 12, 18);

    public override void Draw(SKCanvas canvas)
    {
        using var paper = Paper();
        canvas.Shadow(paper, 5, 5, .35f);
        canvas.Save();
        // The same outline, moved down by Lip, stays visible only as a rim below the paper.
        canvas.Translate(0, Lip);
        canvas.Fill(paper, Palette.Crust);
        canvas.Restore();
        canvas.Fill(paper, Color);
        float middle = Size.X / 2;
        canvas.Fill(SKRect.Create(middle - Hole, 7, 2 * Hole, 2 * Hole), Hole, Palette.Sign.Face);
        using var thread = Brush.Pen(Palette.White, 4);
        // Starts inside the painted hole, which spans 7 to 17, so the thread seems to come out of
        // it.
        canvas.DrawLine(middle, 11, middle, -String, thread);
    }

    /// <summary>
    /// Runs clockwise from the upper left. The upper corners are cut wider than the lower ones. The
    /// caller must dispose the path.
    /// </summary>
    SKPath Paper()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(Cut, 0);
        path.LineTo(Size.X - Cut, 0);
        path.QuadTo(Size.X - Cut * .4f, 0, Size.X, Cut * .9f);
        path.LineTo(Size.X, Size.Y - 12);
        path.QuadTo(Size.X, Size.Y, Size.X - 12, Size.Y);
        path.LineTo(12, Size.Y);
        path.QuadTo(0, Size.Y, 0, Size.Y - 12);
        path.LineTo(0, Cut * .9f);
        path.QuadTo(Cut * .4f, 0, Cut, 0);
        path.Close();
        return path.Detach();
    }
}
