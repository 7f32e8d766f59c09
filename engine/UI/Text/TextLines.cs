using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Breaks a text into lines.</summary>
/// <remarks>
/// A line ends where <see cref="LineBreaks"/> allows it: usually between two words, but not after a short one, such as "в" in Russian. If there is no such
/// place, the end is forced: after the first short word or, if there is none, inside a word. Text that is written from right to left should fit into one
/// line. Otherwise, its lines are in the wrong order, because the glyphs of its last word come first.
/// </remarks>
internal sealed class TextLines
{
    /// <summary>How far a line may exceed the maximum width, so that a label doesn't wrap if it gets exactly the width that it asked for.</summary>
    const float Tolerance = 1e-3f;

    readonly List<TextLine> _lines = [];

    /// <summary>The lines of the last text. Valid until the next call of <see cref="Break"/>.</summary>
    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    /// <summary>The width of the longest line, for a font size of 1.</summary>
    public float Width { get; private set; }

    /// <summary>Whether the end of a line was forced: inside a word, or after a short one. Labels then try smaller letters.</summary>
    public bool HasForcedBreak { get; private set; }

    /// <summary>Replaces <see cref="Lines"/> with the lines of a text.</summary>
    /// <param name="text">The text to break.</param>
    /// <param name="width">The maximum width of a line, for a font size of 1.</param>
    public void Break(ShapedText text, float width)
    {
        _lines.Clear();
        Width = 0;
        HasForcedBreak = false;
        var line = FitLine(text, start: 0, width);
        Add(line);
        while (line.End < text.Glyphs.Length)
        {
            int character = text.Glyphs[line.End].Character;
            bool isNewline = text.Rich.Text[character] == '\n';
            if (!isNewline && !LineBreaks.IsAllowed(text.Rich.Text, character))
                HasForcedBreak = true;
            // A newline character belongs to neither of the lines beside it.
            line = FitLine(text, start: isNewline ? line.End + 1 : line.End, width);
            Add(line);
        }
    }

    /// <summary>Returns the line that begins with the glyph at the index <paramref name="start"/>, with as many words as fit into it.</summary>
    static TextLine FitLine(ShapedText text, int start, float maxWidth)
    {
        var glyphs = text.Glyphs;
        var characters = text.Rich.Text;
        // Spaces at the end of a line don't count for its width, and may exceed the maximum.
        float width = 0, widthWithSpaces = 0;
        // The line up to the last place where it can end without cutting a word, or null.
        TextLine? wholeWords = null;
        for (int i = start; i < glyphs.Length; i++)
        {
            ref readonly var glyph = ref glyphs[i];
            char character = characters[glyph.Character];
            if (character == '\n')
                return new(start, i, width);

            // Each line has at least one character. A character can consist of several glyphs, which stay together.
            bool canEnd = i > start && glyph.Character != glyphs[i - 1].Character;
            if (canEnd && IsWordEnd(characters, glyph.Character, allowsShortWord: wholeWords == null))
                wholeWords = new(start, i, width);

            bool isSpace = LineBreaks.IsSpace(character);
            bool isFull = !isSpace && widthWithSpaces + glyph.Advance > maxWidth + Tolerance;
            if (isFull && canEnd)
                return wholeWords ?? new TextLine(start, i, width);

            widthWithSpaces += glyph.Advance;
            if (!isSpace)
                width = widthWithSpaces;
        }
        return new(start, glyphs.Length, width);
    }

    /// <summary>Returns whether a line can end before a character without cutting a word.</summary>
    /// <param name="characters">The text.</param>
    /// <param name="index">The index of the character.</param>
    /// <param name="allowsShortWord">Whether the line can end after a short word, because it can't end earlier.</param>
    static bool IsWordEnd(ReadOnlySpan<char> characters, int index, bool allowsShortWord)
    {
        if (LineBreaks.IsAllowed(characters, index))
            return true;
        // The index can be 0 although the line has earlier glyphs, because the last glyph of Hebrew text is its first character.
        return allowsShortWord && index > 0 && LineBreaks.IsSpace(characters[index - 1]) && !LineBreaks.IsSpace(characters[index]);
    }

    void Add(TextLine line)
    {
        _lines.Add(line);
        Width = MathF.Max(Width, line.Width);
    }
}

/// <summary>A line of a text.</summary>
/// <param name="Start">The index of the first glyph.</param>
/// <param name="End">The index after the last glyph.</param>
/// <param name="Width">The width without spaces at the end, for a font size of 1.</param>
internal readonly record struct TextLine(int Start, int End, float Width);
