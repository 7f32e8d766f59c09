using System.Runtime.InteropServices;
using System.Text;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>A text as glyphs with their distances, for font size 1, so that a label can try several font sizes and widths without shaping it again.</summary>
internal sealed class ShapedText
{
    // Shared by all texts, since the main thread shapes only one run of characters at a time.
    static readonly Buffer Runs = new();

    readonly List<ShapedGlyph> _glyphs = [];

    public RichText Rich { get; } = new();

    public ReadOnlySpan<ShapedGlyph> Glyphs => CollectionsMarshal.AsSpan(_glyphs);

    public void Shape(ReadOnlySpan<char> source, bool hasTags, FontFace font)
    {
        Rich.Read(source, hasTags);
        _glyphs.Clear();
        var text = Rich.Text;
        var styles = Rich.Styles;
        for (int i = 0; i < styles.Length; i++)
        {
            // Parts that differ only in colour are shaped together, to keep the kerning between them.
            int start = styles[i].Start;
            bool bold = styles[i].Bold;
            while (i + 1 < styles.Length && styles[i + 1].Bold == bold)
                i++;
            int end = i + 1 < styles.Length ? styles[i + 1].Start : text.Length;
            ShapeRuns(text, start, end, bold && font.Bold is { } face ? face : font, bold && font.Bold == null);
        }
    }

    /// <summary>Splits a part of the text where it needs another font, and shapes each run of characters.</summary>
    void ShapeRuns(ReadOnlySpan<char> text, int start, int end, FontFace font, bool thicken)
    {
        var face = font;
        int run = start;
        for (int i = start; i < end;)
        {
            Rune.DecodeFromUtf16(text[i..end], out var character, out int length);
            if (character.Value == '\n')
            {
                ShapeRun(text, run, i, face, thicken);
                _glyphs.Add(new(font, 0, i, 0, default, false));
                run = i + length;
            }
            else if (!Follows(character) || !face.Has(character.Value))
            {
                // If no font has a certain kind of space, the current font is used, because a space needs no glyph.
                var next = font.FontWith(character.Value) ?? (Rune.IsWhiteSpace(character) ? face : null);
                if (next != face)
                {
                    ShapeRun(text, run, i, face, thicken);
                    // A character that no font has is left out. A box in its place wouldn't help the player.
                    (face, run) = next == null ? (face, i + length) : (next, i);
                }
            }
            i += length;
        }
        ShapeRun(text, run, end, face, thicken);
    }

    /// <summary>Returns whether the character is a space, a combining mark or a formatting character. These use the font of the letter before them.</summary>
    static bool Follows(Rune character) =>
        Rune.IsWhiteSpace(character)
        || Rune.GetUnicodeCategory(character) is System.Globalization.UnicodeCategory.NonSpacingMark
            or System.Globalization.UnicodeCategory.EnclosingMark
            or System.Globalization.UnicodeCategory.Format;

    void ShapeRun(ReadOnlySpan<char> text, int start, int end, FontFace face, bool thicken)
    {
        if (start == end)
            return;
        Runs.ClearContents();
        // Passes the whole text, because letters at the ends of a run can depend on their neighbours.
        Runs.AddUtf16(text, start, end - start);
        Runs.GuessSegmentProperties();
        face.Shaper.Shape(Runs);
        var infos = Runs.GetGlyphInfoSpan();
        var positions = Runs.GetGlyphPositionSpan();
        float scale = 1f / face.UnitsPerEm;
        for (int i = 0; i < infos.Length; i++)
            _glyphs.Add(new(face, (ushort)infos[i].Codepoint, (int)infos[i].Cluster, positions[i].XAdvance * scale,
                new Vector2(positions[i].XOffset, positions[i].YOffset) * scale, thicken));
    }
}

/// <summary>A glyph of a text. Distances are for a font size of 1.</summary>
/// <param name="Face">The font that contains the glyph.</param>
/// <param name="Id">The glyph's number in that font.</param>
/// <param name="Character">The index of the first character that the glyph shows.</param>
/// <param name="Advance">The distance to the next glyph.</param>
/// <param name="Offset">The glyph's offset from its usual position, for example for accents.</param>
/// <param name="Thicken">Whether to draw the glyph thicker, because the text is bold and the font has no bold version.</param>
internal readonly record struct ShapedGlyph(FontFace Face, ushort Id, int Character, float Advance, Vector2 Offset, bool Thicken);
