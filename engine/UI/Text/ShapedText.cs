using System.Runtime.InteropServices;
using System.Text;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>A text as glyphs with their distances, for a font of size 1: sizes and widths are applied later, so they can be tried out.</summary>
internal sealed class ShapedText
{
    // Shared: the main thread shapes one run at a time.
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
            // Neighbours that differ only in colour are shaped together, so that kerning goes on between them.
            int start = styles[i].Start;
            bool bold = styles[i].Bold;
            while (i + 1 < styles.Length && styles[i + 1].Bold == bold)
                i++;
            int end = i + 1 < styles.Length ? styles[i + 1].Start : text.Length;
            ShapeRuns(text, start, end, bold && font.Bold is { } face ? face : font, bold && font.Bold == null);
        }
    }

    /// <summary>Cuts the text where another font has to help out.</summary>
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
                // No font needs a glyph for spaces.
                var next = font.For(character.Value) ?? (Rune.IsWhiteSpace(character) ? face : null);
                if (next != face)
                {
                    ShapeRun(text, run, i, face, thicken);
                    // A box in place of an unknown character says less than nothing.
                    (face, run) = next == null ? (face, i + length) : (next, i);
                }
            }
            i += length;
        }
        ShapeRun(text, run, end, face, thicken);
    }

    /// <summary>Spaces and marks stay with the letters before them.</summary>
    static bool Follows(Rune character) => Rune.IsWhiteSpace(character) || Rune.GetUnicodeCategory(character)
        is System.Globalization.UnicodeCategory.NonSpacingMark or System.Globalization.UnicodeCategory.EnclosingMark or System.Globalization.UnicodeCategory.Format;

    void ShapeRun(ReadOnlySpan<char> text, int start, int end, FontFace face, bool thicken)
    {
        if (start == end)
            return;
        Runs.ClearContents();
        // The whole text, so that letters at the edge know their neighbours.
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

/// <param name="Face">The font that has it.</param>
/// <param name="Id">Its number in that font.</param>
/// <param name="Character">Index of the first character that it shows.</param>
/// <param name="Advance">Way to the next glyph.</param>
/// <param name="Offset">From the pen to the glyph.</param>
/// <param name="Thicken">Bold, in a font that has no bold face.</param>
internal readonly record struct ShapedGlyph(FontFace Face, ushort Id, int Character, float Advance, Vector2 Offset, bool Thicken);
