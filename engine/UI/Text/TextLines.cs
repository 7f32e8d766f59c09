using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Breaks a text into lines.</summary>
internal sealed class TextLines
{
    readonly List<TextLine> _lines = [];

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    /// <summary>The width of the longest line, for a font size of 1.</summary>
    public float Width { get; private set; }

    /// <summary>Whether a line had to end inside a word or after a short one, because the words are too long for it.</summary>
    public bool HasForcedBreak { get; private set; }

    /// <summary>Replaces <see cref="Lines"/> with the lines of a text.</summary>
    /// <param name="text">The text to break.</param>
    /// <param name="width">The maximum width of a line, for a font size of 1.</param>
    public void Break(ShapedText text, float width)
    {
        _lines.Clear();
        Width = 0;
        HasForcedBreak = false;
        var glyphs = text.Glyphs;
        var characters = text.Rich.Text;
        int start = 0, lastBreak = -1;
        float length = 0, inked = 0, inkedAtBreak = 0;
        for (int i = 0; i < glyphs.Length; i++)
        {
            ref readonly var glyph = ref glyphs[i];
            if (characters[glyph.Character] == '\n')
            {
                Add(start, i, inked);
                (start, lastBreak, length, inked) = (i + 1, -1, 0, 0);
                continue;
            }
            bool isCluster = i > start && glyph.Character != glyphs[i - 1].Character;
            bool isSpace = LineBreaks.IsSpace(characters[glyph.Character]);
            if (isCluster && LineBreaks.IsAllowed(characters, glyph.Character))
                (lastBreak, inkedAtBreak) = (i, inked);
            // A line ends after a short word only if that word and the next one are too long for one line.
            // The first character isn't always the first glyph: Hebrew is written from right to left.
            else if (isCluster && lastBreak < 0 && !isSpace && glyph.Character > 0 && LineBreaks.IsSpace(characters[glyph.Character - 1]))
                (lastBreak, inkedAtBreak) = (i, inked);
            // The tolerance keeps a label from wrapping if it gets exactly the width that it asked for.
            if (!isSpace && isCluster && length + glyph.Advance > width + 1e-3f)
            {
                // A word that is longer than a line is cut at any letter.
                int end = lastBreak > start ? lastBreak : i;
                HasForcedBreak |= !LineBreaks.IsAllowed(characters, glyphs[end].Character);
                Add(start, end, lastBreak > start ? inkedAtBreak : inked);
                (start, lastBreak, length, inked) = (end, -1, 0, 0);
                i = end - 1;
                continue;
            }
            length += glyph.Advance;
            if (!isSpace)
                inked = length;
        }
        Add(start, glyphs.Length, inked);
    }

    void Add(int start, int end, float width)
    {
        _lines.Add(new(start, end, width));
        Width = MathF.Max(Width, width);
    }
}

/// <summary>A line of a text.</summary>
/// <param name="Start">The index of the first glyph.</param>
/// <param name="End">The index after the last glyph.</param>
/// <param name="Width">The width without spaces at the end, for a font size of 1.</param>
internal readonly record struct TextLine(int Start, int End, float Width);
