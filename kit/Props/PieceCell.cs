using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A cell of a <see cref="PieceShape"/> while its pattern is drawn.</summary>
/// <param name="Canvas">The canvas, on which nothing outside the block's face is visible.</param>
/// <param name="Piece">The block.</param>
/// <param name="Area">The area of the cell.</param>
/// <param name="Column">The column, including the block's <see cref="PieceShape.Origin"/>.</param>
/// <param name="Row">The row, including the block's <see cref="PieceShape.Origin"/>.</param>
readonly record struct PieceCell(SKCanvas Canvas, PieceShape Piece, SKRect Area, int Column, int Row)
{
    Tone Tone => Piece.Tone;

    float Side => Piece.Cell;

    /// <summary>Draws a rivet in each corner of the cell's face.</summary>
    public void DrawRivets()
    {
        using var dark = Brush.Paint(Tone.Lip.Fade(.45f));
        using var light = Brush.Paint(Tone.Light.Fade(.55f));
        foreach (float y in (float[])[Area.Top + 16, Area.Bottom - Piece.Lip - 14])
            foreach (float x in (float[])[Area.Left + 15, Area.Right - 15])
            {
                Canvas.DrawCircle(x, y + 1.5f, 5, dark);
                Canvas.DrawCircle(x, y, 4, light);
            }
    }

    /// <summary>Draws lines as on a written page.</summary>
    public void DrawLines()
    {
        const int count = 5;
        using var dark = Brush.Paint(Tone.Lip.Fade(.45f));
        for (int i = 0; i < count; i++)
        {
            float y = Area.Top + (i + .5f) * Side / count;
            Canvas.DrawRect(new SKRect(Area.Left, y - 1.5f, Area.Right, y + 1.5f), dark);
        }
    }

    /// <summary>Draws a wide and a narrow strip of light, as on a window.</summary>
    public void DrawReflections()
    {
        DrawReflection(.1f, .16f);
        DrawReflection(.34f, .06f);
    }

    public void DrawLeaves() => DrawLeaves(5, Tone.Lip.Fade(.45f));

    public void DrawGrass()
    {
        // Every second cell is slightly lighter, so that players can count the cells.
        if ((Column + Row) % 2 == 0)
            Canvas.Fill(Area, 0, Tone.Light.Fade(.34f));
        DrawLeaves(3, Tone.Ink.Fade(.3f));
    }

    /// <summary>Draws three stones, each with a dark edge below it.</summary>
    public void DrawStones()
    {
        var chance = Chance(13, 29, 1);
        for (int i = 0; i < 3; i++)
        {
            float width = 8 + 12 * chance.NextSingle(), height = width * .7f;
            float x = Area.Left + (Side - width) * chance.NextSingle(), y = Area.Top + (Side - width) * chance.NextSingle();
            Canvas.Fill(SKRect.Create(x, y + 3, width, height), height / 2, Tone.Light);
            Canvas.Fill(SKRect.Create(x, y, width, height), height / 2, Tone.Lip);
        }
    }

    /// <summary>Draws a slanting strip of light. Its position and its width are shares of the cell's width.</summary>
    void DrawReflection(float position, float width)
    {
        float left = Area.Left + position * Side, strip = width * Side, topShift = Side * .45f, bottomShift = -Side * .1f;
        using var reflection = Brush.Polygon(
            new(left + topShift, Area.Top),
            new(left + topShift + strip, Area.Top),
            new(left + strip + bottomShift, Area.Bottom),
            new(left + bottomShift, Area.Bottom));
        Canvas.Fill(reflection, Tone.Light.Fade(.55f));
    }

    /// <summary>Draws pairs of blades or leaves, which look like a V. Every second pair is light.</summary>
    void DrawLeaves(int count, Color dark)
    {
        var chance = Chance(31, 17, 3);
        for (int i = 0; i < count; i++)
        {
            float x = Area.Left + Side * (.12f + .76f * chance.NextSingle()), y = Area.Top + Side * (.14f + .7f * chance.NextSingle());
            using var blade = Brush.Pen(i % 2 == 0 ? dark : Tone.Light.Fade(.7f), 5);
            Canvas.DrawLine(x, y, x - 6, y - 11, blade);
            Canvas.DrawLine(x, y, x + 6, y - 11, blade);
        }
    }

    /// <summary>Returns random numbers that are different for neighbouring cells, but always the same for this one. The factors were chosen by eye.</summary>
    Random Chance(int column, int row, int start) => new(Column * column + Row * row + start);
}
