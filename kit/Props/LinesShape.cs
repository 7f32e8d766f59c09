using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Lines that look like a text in small print.</summary>
/// <param name="Color">The colour of the lines.</param>
/// <param name="Step">The distance from one line to the next, in UI units.</param>
public sealed record LinesShape(Color Color, float Step = 17) : FittedShape(100, 60)
{
    /// <summary>The lengths of the lines, as shares of the width. The short ones end paragraphs.</summary>
    static readonly float[] Ends = [1, .94f, .98f, .6f, 1, .9f, .97f, .95f, .45f];

    public override void Draw(SKCanvas canvas)
    {
        // A single line would look like an underline.
        if (Size.Y < 1.5f * Step)
            return;
        int line = 0;
        for (float y = 0; y + Step * .5f <= Size.Y; y += Step)
            canvas.Fill(SKRect.Create(0, y, Size.X * Ends[line++ % Ends.Length], Step * .42f), Step * .2f, Color);
    }
}
