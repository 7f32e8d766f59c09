using System.Buffers;

namespace Engine;

/// <summary>Decides where a line of text may end, by the rules of each script.</summary>
/// <remarks>Latin, Cyrillic and Korean text breaks between words. Chinese and Japanese text breaks between characters, but not before closing marks,
/// small kana and length marks, and not after opening marks. Short Cyrillic words stay on one line with the next word, if both fit into it.</remarks>
internal static class LineBreaks
{
    static readonly SearchValues<char> NeverFirst = SearchValues.Create(
        ",.!?:;%)]}»”’…‰℃、。，．！？：；％）」』】〕〉》］｝〗〙〞・ー〜～々〻ゝゞヽヾ゛゜ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶㇰㇱㇲㇳㇴㇵㇶㇷㇸㇹㇺㇻㇼㇽㇾㇿ");

    static readonly SearchValues<char> NeverLast = SearchValues.Create("([{«“‘$£€¥（「『【〔〈《［｛〖〘〝￥＄");

    /// <summary>Returns whether a line may end before the character at an index.</summary>
    public static bool IsAllowed(ReadOnlySpan<char> text, int index)
    {
        if (index <= 0 || index >= text.Length)
            return false;
        char before = text[index - 1], after = text[index];
        if (char.IsLowSurrogate(after) || IsSpace(after))
            return false;
        if (IsSpace(before))
            return !EndsInShortWord(text[..index]);
        if (before == '\u200B')
            return true;
        if (NeverFirst.Contains(after) || NeverLast.Contains(before))
            return false;
        // "Sky-blue" may break after the hyphen, "-5" and "3-4" may not.
        if (before is '-' or '\u2010' or '\u2013' or '\u2014')
            return index >= 2 && char.IsLetter(text[index - 2]) && char.IsLetter(after);
        return IsIdeographic(before) && !IsGlue(after) || IsIdeographic(after) && !IsGlue(before);
    }

    /// <summary>Returns whether a line ends in a Cyrillic word of one or two letters, after which no line may end. False after a number ("5 кг").</summary>
    static bool EndsInShortWord(ReadOnlySpan<char> line)
    {
        int end = SkipSpaces(line, line.Length), start = end;
        while (start > 0 && IsCyrillic(line[start - 1]))
            if (end - --start > 2)
                return false;
        if (start == end)
            return false;
        if (start > 0 && !char.IsWhiteSpace(line[start - 1]) && !NeverLast.Contains(line[start - 1]))
            return false;
        int before = SkipSpaces(line, start);
        return before == 0 || !char.IsDigit(line[before - 1]);
    }

    /// <summary>Returns the index at which the text ends if the spaces at its end are left out.</summary>
    static int SkipSpaces(ReadOnlySpan<char> line, int end)
    {
        while (end > 0 && IsSpace(line[end - 1]))
            end--;
        return end;
    }

    static bool IsCyrillic(char character) => character is >= '\u0400' and <= '\u052F';

    /// <summary>Returns whether the character is a space that takes up no width at the end of a line.</summary>
    public static bool IsSpace(char character) => character is ' ' or '\t' or '\u3000' or >= '\u2000' and <= '\u200A' and not '\u2007';

    /// <summary>Returns whether the character forbids a line break beside it, like a non-breaking space.</summary>
    static bool IsGlue(char character) => character is '\u00A0' or '\u202F' or '\u2007' or '\u2060' or '\u200D' or >= '\uFE00' and <= '\uFE0F';

    /// <summary>Returns whether the character belongs to a script that has no spaces between words. Korean has spaces.</summary>
    static bool IsIdeographic(char character) => character
        is >= '\u2E80' and <= '\u312F' or >= '\u3190' and <= '\u4DBF' or >= '\u4E00' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF'
        or >= '\uFF01' and <= '\uFFEF' or >= '\uD840' and <= '\uD8BF' or >= '\uDC00' and <= '\uDFFF';
}
