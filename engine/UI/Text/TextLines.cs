using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A shaped text cut into lines.</summary>
internal sealed class TextLines
{
    readonly List<TextLine> _lines = [];

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    /// <summary>Of the longest line, for a font of size 1.</summary>
    public float Width { get; private set; }

    /// <summary>A word was longer than a line.</summary>
    public bool CutsWord { get; private set; }

    /// <param name="text">What to cut.</param>
    /// <param name="width">Room for each line, for a font of size 1.</param>
    public void Break(ShapedText text, float width)
    {
        _lines.Clear();
        Width = 0;
        CutsWord = false;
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
            if (isCluster && LineBreaks.IsAllowed(characters, glyph.Character))
                (lastBreak, inkedAtBreak) = (i, inked);
            bool isSpace = LineBreaks.IsSpace(characters[glyph.Character]);
            // A hair of tolerance: a label that got exactly the width it asked for must not wrap.
            if (!isSpace && isCluster && length + glyph.Advance > width + 1e-3f)
            {
                // A word longer than a line is cut anywhere.
                int end = lastBreak > start ? lastBreak : i;
                CutsWord |= lastBreak <= start;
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

/// <param name="Start">Index of the first glyph.</param>
/// <param name="End">Index after the last one.</param>
/// <param name="Width">Without spaces at the end, for a font of size 1.</param>
internal readonly record struct TextLine(int Start, int End, float Width);
