using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Breaks a text into lines.</summary>
internal sealed class TextLines
{
    readonly List<TextLine> _lines = [];

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    /// <summary>The width of the longest line, for a font size of 1.</summary>
    public float Width { get; private set; }

    /// <summary>Whether a line had to end where it normally may not: inside a word, or after a short one. Labels then try smaller letters.</summary>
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
        var line = new OpenLine(0);
        for (int i = 0; i < glyphs.Length; i++)
        {
            ref readonly var glyph = ref glyphs[i];
            if (characters[glyph.Character] == '\n')
            {
                Add(line.Start, i, line.Width);
                line = new(i + 1);
                continue;
            }
            // A character can consist of several glyphs, which stay together.
            bool beginsCharacter = i > line.Start && glyph.Character != glyphs[i - 1].Character;
            if (beginsCharacter && CanBreak(characters, glyph.Character, isFirst: line.LastBreak < 0))
                line.AllowBreak(i);
            bool isSpace = LineBreaks.IsSpace(characters[glyph.Character]);
            // The tolerance keeps a label from wrapping if it gets exactly the width that it asked for.
            bool isFull = line.FullWidth + glyph.Advance > width + 1e-3f;
            if (isFull && beginsCharacter && !isSpace)
            {
                // A word that is longer than a line is cut at any letter.
                bool isCut = line.LastBreak < 0;
                int end = isCut ? i : line.LastBreak;
                HasForcedBreak |= !LineBreaks.IsAllowed(characters, glyphs[end].Character);
                Add(line.Start, end, isCut ? line.Width : line.WidthAtBreak);
                line = new(end);
                // The loop continues with the first glyph of the new line.
                i = end - 1;
                continue;
            }
            line.Add(glyph.Advance, isSpace);
        }
        Add(line.Start, glyphs.Length, line.Width);
    }

    /// <summary>Returns whether a line may end before a character.</summary>
    /// <param name="characters">The text.</param>
    /// <param name="index">The index of the character.</param>
    /// <param name="isFirst">Whether the line couldn't end anywhere before.</param>
    static bool CanBreak(ReadOnlySpan<char> characters, int index, bool isFirst)
    {
        if (LineBreaks.IsAllowed(characters, index))
            return true;
        // A line ends after a short word only if that word and the next one are too long for one line.
        // The index can be 0, because the first character isn't always the first glyph: Hebrew is written from right to left.
        return isFirst && index > 0 && LineBreaks.IsSpace(characters[index - 1]) && !LineBreaks.IsSpace(characters[index]);
    }

    void Add(int start, int end, float width)
    {
        _lines.Add(new(start, end, width));
        Width = MathF.Max(Width, width);
    }

    /// <summary>The line that is being filled. All widths are for a font size of 1.</summary>
    /// <param name="start">The index of the first glyph.</param>
    struct OpenLine(int start)
    {
        public readonly int Start = start;

        /// <summary>The index of the last glyph before which the line may end, or -1.</summary>
        public int LastBreak = -1;

        /// <summary>The width of all glyphs so far, with spaces at the end.</summary>
        public float FullWidth;

        /// <summary>The width without spaces at the end.</summary>
        public float Width;

        /// <summary>The value of <see cref="Width"/> before the glyph <see cref="LastBreak"/>.</summary>
        public float WidthAtBreak;

        public void AllowBreak(int glyph)
        {
            LastBreak = glyph;
            WidthAtBreak = Width;
        }

        public void Add(float advance, bool isSpace)
        {
            FullWidth += advance;
            if (!isSpace)
                Width = FullWidth;
        }
    }
}

/// <summary>A line of a text.</summary>
/// <param name="Start">The index of the first glyph.</param>
/// <param name="End">The index after the last glyph.</param>
/// <param name="Width">The width without spaces at the end, for a font size of 1.</param>
internal readonly record struct TextLine(int Start, int End, float Width);
