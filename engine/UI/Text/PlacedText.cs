namespace Engine;

/// <summary>Computes where the glyphs of a label lie in its rectangle.</summary>
/// <param name="label">The label, with its settings for colours and alignment.</param>
/// <param name="text">The glyphs of the label's text.</param>
/// <param name="lines">The lines into which the text was broken.</param>
/// <param name="size">The font size after shrinking, in UI units.</param>
internal readonly ref struct PlacedText(Label label, ShapedText text, ReadOnlySpan<TextLine> lines, float size)
{
    const char Dots = '…';

    enum Layer { Shadow, Outline, Letters }

    readonly ReadOnlySpan<TextLine> _lines = lines;

    /// <summary>Screen pixels per UI unit.</summary>
    readonly float _scale = label.Canvas?.ScaleFactor ?? 1;

    readonly RectF _area = label.Rect.Local;

    float LineHeight => size * label.LineSpacing;

    /// <summary>Adds the text's triangles to a mesh: first all shadows, then all outlines, then all letters, so that no outline covers a letter.</summary>
    public void Build(UIMesh mesh)
    {
        if (label.Shadow != null)
            Add(mesh, Layer.Shadow);
        if (label.Outline is { Width: > 0 })
            Add(mesh, Layer.Outline);
        Add(mesh, Layer.Letters);
    }

    /// <inheritdoc cref="Label.CaretAt"/>
    public Vector2 CaretAt(int character)
    {
        var glyphs = text.Glyphs;
        for (int i = 0; i < _lines.Length; i++)
        {
            float x = StartOf(_lines[i].Width * size);
            for (int k = _lines[i].Start; k < _lines[i].End; k++)
            {
                if (glyphs[k].Character >= character)
                    return new(x, MiddleOf(i, _lines.Length));
                x += glyphs[k].Advance * size;
            }
            // If the line ends with a line break, the caret can also stand in front of the break.
            bool endsByHand = i + 1 < _lines.Length && _lines[i + 1].Start > _lines[i].End;
            if (i == _lines.Length - 1 || endsByHand && glyphs[_lines[i].End].Character >= character)
                return new(x, MiddleOf(i, _lines.Length));
        }
        return new(StartOf(0), MiddleOf(0, 1));
    }

    /// <summary>Returns the index of the character in front of which a click places the caret. The point is relative to the rectangle's pivot.</summary>
    public int CharacterAt(Vector2 point)
    {
        int line = 0;
        while (line < _lines.Length - 1 && point.Y < MiddleOf(line, _lines.Length) - LineHeight / 2)
            line++;
        if (_lines.IsEmpty)
            return 0;
        float x = StartOf(_lines[line].Width * size);
        var glyphs = text.Glyphs;
        for (int k = _lines[line].Start; k < _lines[line].End; k++)
        {
            float advance = glyphs[k].Advance * size;
            if (point.X < x + advance / 2)
                return glyphs[k].Character;
            x += advance;
        }
        // The click is to the right of the line's last letter, so the cursor belongs before the next glyph: the line break, or the first one of the next line.
        return _lines[line].End < glyphs.Length ? glyphs[_lines[line].End].Character : text.Rich.Text.Length;
    }

    void Add(UIMesh mesh, Layer layer)
    {
        bool spills = label.Overflow == TextOverflow.Spill;
        int count = spills ? _lines.Length : Math.Clamp((int)((_area.Height + .5f) / LineHeight), 1, _lines.Length);
        for (int i = 0; i < count; i++)
        {
            bool isLastOfMore = i == count - 1 && count < _lines.Length;
            bool isCut = !spills && (isLastOfMore || _lines[i].Width * size > _area.Width + .5f);
            AddLine(mesh, layer, _lines[i], MiddleOf(i, count), isCut);
        }
    }

    void AddLine(UIMesh mesh, Layer layer, TextLine line, float middle, bool isCut)
    {
        var dots = isCut && label.Overflow == TextOverflow.Ellipsis ? Ellipsis() : default;
        float width = line.Width * size + dots.Advance * size;
        // Capital letters are centred in the line, because fonts have different amounts of space above and below their letters.
        var pen = new Vector2(StartOf(isCut ? MathF.Min(width, _area.Width) : width), middle - label.Face.CapHeight * size / 2);
        float end = isCut ? _area.Right - dots.Advance * size + .5f : float.PositiveInfinity;
        int shown = label.Typed is { } typed ? IndexOf(typed) : int.MaxValue;

        var styles = text.Rich.Styles;
        int style = 0;
        for (int i = line.Start; i < line.End; i++)
        {
            var glyph = text.Glyphs[i];
            if (glyph.Character >= shown)
                return;
            if (pen.X + glyph.Advance * size > end)
                break;
            while (style + 1 < styles.Length && styles[style + 1].Start <= glyph.Character)
                style++;
            AddGlyph(mesh, layer, glyph, pen, styles[style].Color);
            pen.X += glyph.Advance * size;
        }
        if (dots.Face != null)
            AddGlyph(mesh, layer, dots, pen, null);
    }

    void AddGlyph(UIMesh mesh, Layer layer, in ShapedGlyph glyph, Vector2 pen, Color? tint)
    {
        float outline = layer != Layer.Letters && label.Outline is { } edge ? edge.Width : 0;
        if (layer == Layer.Shadow)
            pen += label.Shadow!.Value.Offset;

        // Rounded to quarters of a pixel, so that text with a changing size needs a few sets of glyphs, not hundreds.
        float pixels = MathF.Max(.25f, MathF.Round(size * _scale * 4) / 4);
        float drawn = MathF.Min(GlyphAtlas.LargestSize, pixels);
        float unit = drawn < pixels ? size / drawn : 1 / _scale;
        var at = (pen + glyph.Offset * size) / unit;
        var corner = new Vector2(MathF.Floor(at.X), MathF.Round(at.Y));
        float quarter = MathF.Floor((at.X - corner.X) * 4) / 4;
        var cell = AppHost.Current.Layout.Glyphs.Get(new(glyph.Face, glyph.Id, drawn, quarter, MathF.Round(outline / unit * 4) / 4, glyph.Thicken));
        if (cell.Texture == null)
            return;
        corner += cell.Bounds.Min;
        mesh.Use(cell.Texture);
        mesh.AddQuad(new(corner.X * unit, corner.Y * unit, cell.Bounds.Width * unit, cell.Bounds.Height * unit), cell.Part, ColorOf(layer, tint));
    }

    Color ColorOf(Layer layer, Color? tint) => layer switch
    {
        Layer.Shadow => label.Shadow!.Value.Color.Fade(label.Color.A),
        Layer.Outline => label.Outline!.Value.Color.Fade(label.Color.A),
        _ => tint?.Fade(label.Color.A) ?? label.Color,
    };

    ShapedGlyph Ellipsis()
    {
        var face = label.Face.FontWith(Dots) ?? label.Face;
        face.Shaper.TryGetGlyph(Dots, out uint glyph);
        return new(face, (ushort)glyph, 0, face.Shaper.GetHorizontalGlyphAdvance(glyph) / (float)face.UnitsPerEm, default, false);
    }

    float StartOf(float width) => _area.X + (_area.Width - width) * label.Align.X;

    float MiddleOf(int line, int count) => _area.Top - (_area.Height - count * LineHeight) * (1 - label.Align.Y) - (line + .5f) * LineHeight;

    /// <summary>Returns the index in the text after a number of characters. Some characters, such as emoji, take up two positions in the text.</summary>
    int IndexOf(int count)
    {
        var characters = text.Rich.Text;
        int index = 0;
        for (; count > 0 && index < characters.Length; count--)
            index += char.IsHighSurrogate(characters[index]) && index + 1 < characters.Length ? 2 : 1;
        return index;
    }
}
