namespace Engine;

/// <summary>Adds glyphs of one font size to a mesh, as pictures from the <see cref="GlyphAtlas"/>.</summary>
internal readonly struct GlyphPainter
{
    readonly UIMesh _mesh;

    /// <summary>The font size in UI units.</summary>
    readonly float _size;

    /// <summary>The font size of the pictures, in their pixels.</summary>
    readonly float _pictureSize;

    /// <summary>The size of one pixel of the pictures, in UI units.</summary>
    readonly float _pixel;

    /// <param name="mesh">The mesh.</param>
    /// <param name="size">The font size in UI units.</param>
    /// <param name="scale">The number of screen pixels per UI unit.</param>
    public GlyphPainter(UIMesh mesh, float size, float scale)
    {
        _mesh = mesh;
        _size = size;
        // Rounded, so that text with a changing size needs a few sets of pictures, not hundreds.
        float sizeOnScreen = MathF.Max(.25f, RoundToQuarter(size * scale));
        _pictureSize = MathF.Min(GlyphAtlas.LargestSize, sizeOnScreen);
        // The pictures of very large text are enlarged. All others are shown pixel by pixel, so that they are sharp.
        bool isEnlarged = _pictureSize < sizeOnScreen;
        _pixel = isEnlarged ? size / _pictureSize : 1 / scale;
    }

    /// <summary>Adds a glyph.</summary>
    /// <param name="glyph">The glyph.</param>
    /// <param name="pen">The start of the glyph on the baseline, in UI units.</param>
    /// <param name="outline">The width by which the glyph grows on all sides, in UI units.</param>
    /// <param name="color">The colour of the whole glyph.</param>
    public void Add(in ShapedGlyph glyph, Vector2 pen, float outline, Color color)
    {
        var position = (pen + glyph.Offset * _size) / _pixel;
        // The picture begins at a whole pixel. The glyph is drawn into it with the rest of the horizontal position, in quarters of a pixel.
        var start = new Vector2(MathF.Floor(position.X), MathF.Round(position.Y));
        float shift = MathF.Floor((position.X - start.X) * 4) / 4;
        var picture = AppHost.Current.Layout.Glyphs.Get(
            new(glyph.Face, glyph.Id, _pictureSize, shift, RoundToQuarter(outline / _pixel), glyph.Thicken));
        // Spaces have no picture.
        if (picture.Texture == null)
            return;
        var corner = start + picture.Bounds.Min;
        _mesh.Use(picture.Texture);
        _mesh.AddQuad(
            new(corner.X * _pixel, corner.Y * _pixel, picture.Bounds.Width * _pixel, picture.Bounds.Height * _pixel), picture.Part, color);
    }

    static float RoundToQuarter(float pixels) => MathF.Round(pixels * 4) / 4;
}
