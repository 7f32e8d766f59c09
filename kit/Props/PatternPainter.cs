using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Draws the pattern of a material on one cell of a <see cref="PieceShape"/>.</summary>
/// <remarks>
/// Random patterns depend only on the column and the row, so a cell always looks the same, but different from its neighbours in the same shape.
/// The factors in their seeds were chosen by eye.
/// Rivets, stones and leaves are equally large in cells of all sizes.
/// </remarks>
/// <param name="canvas">The canvas, on which nothing outside the block's face is visible.</param>
/// <param name="block">The block. The pattern uses its colours.</param>
/// <param name="area">The area of the cell. The block's lip covers its lower end if no cell of the block is below it.</param>
/// <param name="column">The column, including the block's <see cref="PieceShape.Origin"/>.</param>
/// <param name="row">The row, including the block's <see cref="PieceShape.Origin"/>.</param>
sealed class PatternPainter(SKCanvas canvas, PieceShape block, SKRect area, int column, int row)
{
    readonly Tone _tone = block.Tone;

    /// <summary>Draws a rivet in each corner of the cell's face.</summary>
    public void DrawRivets()
    {
        const float sideInset = 15, topInset = 16, bottomInset = 14;
        float left = area.Left + sideInset, right = area.Right - sideInset;
        float top = area.Top + topInset, bottom = area.Bottom - block.LipHeight - bottomInset;
        DrawRivet(left, top);
        DrawRivet(right, top);
        DrawRivet(left, bottom);
        DrawRivet(right, bottom);
    }

    /// <summary>Draws lines as on a written page.</summary>
    public void DrawLines()
    {
        const int count = 5;
        const float thickness = 3;
        for (int i = 0; i < count; i++)
        {
            float middle = area.Top + (i + .5f) * area.Height / count;
            canvas.Fill(SKRect.Create(area.Left, middle - thickness / 2, area.Width, thickness), 0, _tone.Lip.Fade(.45f));
        }
    }

    /// <summary>Draws a wide and a narrow strip of light, as on a window.</summary>
    public void DrawReflections()
    {
        DrawStrip(position: 0, width: .16f);
        DrawStrip(position: .24f, width: .06f);
    }

    public void DrawLeaves() => DrawBlades(5, _tone.Lip.Fade(.45f));

    public void DrawGrass()
    {
        // Every second cell is slightly lighter, so that players can count the cells.
        if ((column + row) % 2 == 0)
            canvas.Fill(area, 0, _tone.Light.Fade(.34f));
        DrawBlades(3, Tone.Leaf.Ink.Fade(.3f));
    }

    /// <summary>Draws three stones, each with a dark edge below it.</summary>
    public void DrawStones()
    {
        var random = new Random(13 * column + 29 * row + 1);
        for (int i = 0; i < 3; i++)
        {
            float width = 8 + 12 * random.NextSingle(), height = .7f * width, room = area.Width - width;
            float x = area.Left + room * random.NextSingle(), y = area.Top + room * random.NextSingle();
            canvas.Fill(SKRect.Create(x, y + 3, width, height), height / 2, _tone.Light);
            canvas.Fill(SKRect.Create(x, y, width, height), height / 2, _tone.Lip);
        }
    }

    void DrawRivet(float x, float y)
    {
        canvas.Dot(x, y + 1.5f, 5, _tone.Lip.Fade(.45f));
        canvas.Dot(x, y, 4, _tone.Light.Fade(.55f));
    }

    /// <summary>Draws a slanting strip of light.</summary>
    /// <param name="position">The distance of its lower end from the left edge of the cell, as a share of the cell's side.</param>
    /// <param name="width">The width, as a share of the cell's side.</param>
    void DrawStrip(float position, float width)
    {
        float bottomLeft = area.Left + position * area.Width, topLeft = bottomLeft + .55f * area.Width, stripWidth = width * area.Width;
        using var strip = Brush.Polygon(
            new(topLeft, area.Top),
            new(topLeft + stripWidth, area.Top),
            new(bottomLeft + stripWidth, area.Bottom),
            new(bottomLeft, area.Bottom));
        canvas.Fill(strip, _tone.Light.Fade(.55f));
    }

    /// <summary>Draws pairs of blades or leaves, which look like a V. Every second pair is light.</summary>
    void DrawBlades(int pairs, Color dark)
    {
        var random = new Random(31 * column + 17 * row + 3);
        for (int i = 0; i < pairs; i++)
        {
            float x = area.Left + area.Width * (.12f + .76f * random.NextSingle()), y = area.Top + area.Height * (.14f + .7f * random.NextSingle());
            using var pen = Brush.Pen(i % 2 == 0 ? dark : _tone.Light.Fade(.7f), 5);
            canvas.DrawLine(x, y, x - 6, y - 11, pen);
            canvas.DrawLine(x, y, x + 6, y - 11, pen);
        }
    }
}
