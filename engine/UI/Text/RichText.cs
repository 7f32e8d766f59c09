using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A text without its tags, and the styles that the tags described.</summary>
internal sealed class RichText
{
    /// <summary>The length of the longest tag, <c>color="#rrggbbaa"</c>.</summary>
    const int LongestTag = 17;

    readonly List<char> _text = [];
    readonly List<TextStyle> _styles = [];
    readonly List<Color?> _colors = [];
    int _bold;

    public ReadOnlySpan<char> Text => CollectionsMarshal.AsSpan(_text);

    /// <summary>The styles in the order of the text. Each one ends where the next begins, and the first one begins at index 0.</summary>
    public ReadOnlySpan<TextStyle> Styles => CollectionsMarshal.AsSpan(_styles);

    public void Read(ReadOnlySpan<char> source, bool hasTags)
    {
        _text.Clear();
        _styles.Clear();
        _colors.Clear();
        _bold = 0;
        _styles.Add(default);
        while (!source.IsEmpty)
        {
            int open = hasTags ? source.IndexOf('<') : -1;
            if (open < 0)
                open = source.Length;
            AddText(source[..open]);
            source = source[open..];
            if (source.IsEmpty)
                break;
            int close = source.IndexOf('>');
            if (close > 0 && Apply(source[1..close]))
                source = source[(close + 1)..];
            else
            {
                // Unknown tags stay in the text.
                AddText(source[..1]);
                source = source[1..];
            }
        }
    }

    void AddText(ReadOnlySpan<char> text)
    {
        foreach (char character in text)
            if (character != '\r')
                _text.Add(character);
    }

    /// <summary>Applies a tag to the text after it. Returns false if the tag is unknown.</summary>
    /// <param name="source">The tag without its brackets. Capital letters are allowed, because some texts are converted to capitals with their tags.</param>
    bool Apply(ReadOnlySpan<char> source)
    {
        if (source.Length > LongestTag)
            return false;
        Span<char> tag = stackalloc char[source.Length];
        source.ToLowerInvariant(tag);
        if (tag is "br" or "br/")
        {
            _text.Add('\n');
            return true;
        }
        if (tag is "b")
            _bold++;
        else if (tag is "/b" && _bold > 0)
            _bold--;
        else if (tag is "/color" && _colors.Count > 0)
            _colors.RemoveAt(_colors.Count - 1);
        else if (tag.StartsWith("color=") && TryReadColor(tag[6..].Trim('"'), out var color))
            _colors.Add(color);
        else
            return false;
        var style = new TextStyle(_text.Count, _bold > 0, _colors.Count > 0 ? _colors[^1] : null);
        if (_styles[^1].Start == style.Start)
            _styles[^1] = style;
        else
            _styles.Add(style);
        return true;
    }

    static bool TryReadColor(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (!text.StartsWith("#"))
            return Names.TryGetValue(text.ToString(), out color);
        text = text[1..];
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
            return false;
        color = text.Length == 6 ? Color.Hex((int)value) : Color.Hex((int)(value >> 8), (value & 255) / 255f);
        return true;
    }

    static readonly Dictionary<string, Color> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["black"] = Color.Hex(0x000000),
        ["white"] = Color.Hex(0xFFFFFF),
        ["grey"] = Color.Hex(0x808080),
        ["silver"] = Color.Hex(0xC0C0C0),
        ["red"] = Color.Hex(0xFF0000),
        ["maroon"] = Color.Hex(0x800000),
        ["brown"] = Color.Hex(0xA52A2A),
        ["orange"] = Color.Hex(0xFFA500),
        ["yellow"] = Color.Hex(0xFFFF00),
        ["olive"] = Color.Hex(0x808000),
        ["lime"] = Color.Hex(0x00FF00),
        ["green"] = Color.Hex(0x008000),
        ["cyan"] = Color.Hex(0x00FFFF),
        ["aqua"] = Color.Hex(0x00FFFF),
        ["teal"] = Color.Hex(0x008080),
        ["blue"] = Color.Hex(0x0000FF),
        ["navy"] = Color.Hex(0x000080),
        ["darkblue"] = Color.Hex(0x0000A0),
        ["lightblue"] = Color.Hex(0xADD8E6),
        ["magenta"] = Color.Hex(0xFF00FF),
        ["fuchsia"] = Color.Hex(0xFF00FF),
        ["purple"] = Color.Hex(0x800080),
    };
}

/// <summary>The style of a part of a text.</summary>
/// <param name="Start">The index of the part's first character. The part ends where the next style begins.</param>
/// <param name="Bold">Whether the part is bold.</param>
/// <param name="Color">The colour, or null for that of the label.</param>
internal readonly record struct TextStyle(int Start, bool Bold, Color? Color);
