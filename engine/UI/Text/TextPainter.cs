namespace Engine;

/// <summary>Adds the text of a label to a mesh, with its shadow and its outline.</summary>
internal readonly ref struct TextPainter(Label label, PlacedText placed, UIMesh mesh)
{
    const char Dots = '…';

    /// <summary>How far text may extend beyond the label before it is cut, in UI units. Prevents cuts that are only due to rounding.</summary>
    const float Tolerance = .5f;

    readonly PlacedText _placed = placed;
    readonly GlyphPainter _glyphs = new(mesh, placed.FontSize, label.Canvas?.ScaleFactor ?? 1);

    /// <summary>One of the copies of the text that lie on top of each other.</summary>
    /// <param name="Color">The colour of all letters, or null if they keep their own colours.</param>
    /// <param name="Outline">The width by which the letters grow on all sides.</param>
    /// <param name="Offset">The offset from the text's usual position.</param>
    readonly record struct Layer(Color? Color, float Outline, Vector2 Offset);

    /// <summary>Adds first all shadows, then all outlines, then all letters, so that no outline covers a letter.</summary>
    public void Paint()
    {
        if (label.Shadow is { } shadow)
            Add(new(shadow.Color.Fade(label.Color.A), label.Outline?.Width ?? 0, shadow.Offset));
        if (label.Outline is { Width: > 0 } outline)
            Add(new(outline.Color.Fade(label.Color.A), outline.Width, Vector2.Zero));
        Add(new(null, 0, Vector2.Zero));
    }

    void Add(in Layer layer)
    {
        var lines = _placed.Lines;
        bool canCut = label.Overflow != TextOverflow.Spill;
        int count = canCut ? Math.Clamp((int)((_placed.Area.Height + Tolerance) / _placed.LineHeight), 1, lines.Length) : lines.Length;
        for (int i = 0; i < count; i++)
        {
            bool isBeforeHiddenLines = i == count - 1 && count < lines.Length;
            bool isTooLong = lines[i].Width * _placed.FontSize > _placed.Area.Width + Tolerance;
            float middle = _placed.MiddleOf(i, count);
            if (canCut && (isBeforeHiddenLines || isTooLong))
                AddCutLine(layer, lines[i], middle);
            else
                AddGlyphs(layer, lines[i], GetPen(lines[i].Width * _placed.FontSize, middle), float.PositiveInfinity, null);
        }
    }

    /// <summary>Adds as much of a line as fits into the label, with an ellipsis if the label wants one.</summary>
    void AddCutLine(in Layer layer, TextLine line, float middle)
    {
        ShapedGlyph? dots = label.Overflow == TextOverflow.Ellipsis ? GetEllipsis() : null;
        float dotsWidth = (dots?.Advance ?? 0) * _placed.FontSize;
        float width = MathF.Min(line.Width * _placed.FontSize + dotsWidth, _placed.Area.Width);
        AddGlyphs(layer, line, GetPen(width, middle), _placed.Area.Right - dotsWidth + Tolerance, dots);
    }

    /// <summary>Returns where the first glyph of a line begins, on the baseline.</summary>
    /// <param name="width">The width of the line.</param>
    /// <param name="middle">The height of the line's middle.</param>
    Vector2 GetPen(float width, float middle)
    {
        // Capital letters are centred in the line, because fonts have different amounts of space above and below their letters.
        float capHeight = label.Face.CapHeight * _placed.FontSize;
        return new(_placed.StartOf(width), middle - capHeight / 2);
    }

    /// <summary>Adds the glyphs of a line up to a certain position, but none after <see cref="Label.Typed"/>.</summary>
    /// <param name="layer">How to draw the glyphs.</param>
    /// <param name="line">The line.</param>
    /// <param name="pen">The start of the first glyph.</param>
    /// <param name="end">The position at which the last glyph must end.</param>
    /// <param name="ellipsis">A glyph to add at the end, or null.</param>
    void AddGlyphs(in Layer layer, TextLine line, Vector2 pen, float end, ShapedGlyph? ellipsis)
    {
        var text = _placed.Text.Rich;
        int typedEnd = label.Typed is { } count ? GetIndexAfter(text.Text, count) : int.MaxValue;
        int style = 0;
        foreach (var glyph in _placed.Text.Glyphs[line.Start..line.End])
        {
            if (glyph.Character >= typedEnd)
                return;
            float advance = glyph.Advance * _placed.FontSize;
            if (pen.X + advance > end)
                break;
            while (style + 1 < text.Styles.Length && text.Styles[style + 1].Start <= glyph.Character)
                style++;
            AddGlyph(layer, glyph, pen, text.Styles[style].Color);
            pen.X += advance;
        }
        if (ellipsis is { } dots)
            AddGlyph(layer, dots, pen, null);
    }

    /// <param name="tint">The letter's own colour, or null for that of the label.</param>
    void AddGlyph(in Layer layer, in ShapedGlyph glyph, Vector2 pen, Color? tint) =>
        _glyphs.Add(glyph, pen + layer.Offset, layer.Outline, layer.Color ?? tint?.Fade(label.Color.A) ?? label.Color);

    ShapedGlyph GetEllipsis()
    {
        var face = label.Face.FontWith(Dots) ?? label.Face;
        face.Shaper.TryGetGlyph(Dots, out uint glyph);
        return new(face, (ushort)glyph, 0, face.Shaper.GetHorizontalGlyphAdvance(glyph) / (float)face.UnitsPerEm, default, false);
    }

    /// <summary>Returns the index after a number of characters. Some characters, such as emoji, take up two positions in the text.</summary>
    static int GetIndexAfter(ReadOnlySpan<char> text, int count)
    {
        int index = 0;
        for (; count > 0 && index < text.Length; count--)
            index += char.IsHighSurrogate(text[index]) && index + 1 < text.Length ? 2 : 1;
        return index;
    }
}
