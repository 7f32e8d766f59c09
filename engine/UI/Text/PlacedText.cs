namespace Engine;

/// <summary>Computes where the lines and characters of a label's text lie.</summary>
/// <remarks>All positions are in UI units, relative to the pivot of the label's rectangle.</remarks>
/// <param name="label">The label, with its rectangle and alignment.</param>
/// <param name="text">The glyphs of the label's text.</param>
/// <param name="lines">The lines into which the text was broken.</param>
/// <param name="size">The font size after shrinking, in UI units.</param>
internal readonly ref struct PlacedText(Label label, ShapedText text, ReadOnlySpan<TextLine> lines, float size)
{
    public ShapedText Text => text;

    public ReadOnlySpan<TextLine> Lines { get; } = lines;

    public float FontSize => size;

    public float LineHeight { get; } = size * label.LineSpacing;

    /// <summary>The label's rectangle.</summary>
    public RectF Area { get; } = label.Rect.Local;

    /// <summary>Returns the left end of a line with the given width.</summary>
    public float StartOf(float width) => Area.X + (Area.Width - width) * label.Align.X;

    /// <summary>Returns the height of a line's middle.</summary>
    /// <param name="line">The index of the line.</param>
    /// <param name="count">The number of lines that are shown.</param>
    public float MiddleOf(int line, int count) => Area.Top - (Area.Height - count * LineHeight) * (1 - label.Align.Y) - (line + .5f) * LineHeight;

    /// <inheritdoc cref="Label.CaretAt"/>
    public Vector2 CaretAt(int character)
    {
        for (int i = 0; i < Lines.Length; i++)
        {
            var line = Lines[i];
            bool isLast = i == Lines.Length - 1;
            // A line break lies between two lines and belongs to neither, but the caret can stand in front of it.
            int end = isLast ? line.End : Lines[i + 1].Start;
            var caret = new Vector2(StartOf(line.Width * size), MiddleOf(i, Lines.Length));
            foreach (var glyph in text.Glyphs[line.Start..end])
            {
                if (glyph.Character >= character)
                    return caret;
                caret.X += glyph.Advance * size;
            }
            if (isLast)
                return caret;
        }
        return new(StartOf(0), MiddleOf(0, 1));
    }

    /// <inheritdoc cref="Label.CharacterAt"/>
    public int CharacterAt(Vector2 point)
    {
        if (Lines.IsEmpty)
            return 0;
        int index = 0;
        while (index < Lines.Length - 1 && point.Y < MiddleOf(index, Lines.Length) - LineHeight / 2)
            index++;
        var line = Lines[index];
        float x = StartOf(line.Width * size);
        foreach (var glyph in text.Glyphs[line.Start..line.End])
        {
            float advance = glyph.Advance * size;
            if (point.X < x + advance / 2)
                return glyph.Character;
            x += advance;
        }
        // The click is to the right of the line's last letter, so the caret belongs before the next glyph: the line break, or the first one of the next line.
        return line.End < text.Glyphs.Length ? text.Glyphs[line.End].Character : text.Rich.Text.Length;
    }
}
