using System.Globalization;
using System.Numerics;
using System.Text;

namespace Corvane;

/// <summary>
/// Fills in the placeholders of a text: "[level]" with a value, and "[count|apple|apples]" with the plural form for a
/// number.
/// </summary>
/// <remarks>
/// <para>The text is parsed once for each language: whenever <see cref="TemplateOutOfDate"/> is true, the caller must pass it to <see cref="ParseTemplate"/>.
/// <see cref="Build(T, bool, Vector4)"/> then only inserts the values.</para>
/// <para>Plural forms can contain bold words, but no placeholders, because a placeholder ends at the first "]".</para>
/// </remarks>
/// <param name="markup">Whether words between asterisks become bold. Otherwise, asterisks are ordinary characters.</param>
public sealed class LParamStringBuilder<T>(bool markup) : LParamStringBuilder
{
    /// <summary>The characters with which a placeholder or a change between bold and normal text begins.</summary>
    readonly char[] _special = markup ? ['[', '*'] : ['['];

    /// <summary>The parsed text. Null before the first call of <see cref="ParseTemplate"/>, and if there is no text.</summary>
    Piece[]? _pieces;
    int _langVersion;

    /// <summary>Whether the text has to be parsed, because there is none yet or the language has changed.</summary>
    public bool TemplateOutOfDate => _pieces == null || _langVersion != Locale.langVersion;

    /// <summary>Parses the text. Null removes the parsed text, so that <see cref="TemplateOutOfDate"/> is true again.</summary>
    public void ParseTemplate(string? template)
    {
        _langVersion = Locale.langVersion;
        _pieces = template == null ? null : [.. FindPieces(template)];
    }

    /// <summary>Returns the text with the values in place of the placeholders. Without a text, returns only the value.</summary>
    /// <param name="data">The value, or an object that contains several values.</param>
    /// <param name="markup">Whether the result may contain tags, for bold words and coloured values.</param>
    /// <param name="valueColor">The colour of the values, or the default value for none.</param>
    public string Build(T data, bool markup, Vector4 valueColor)
    {
        if (_pieces is not { } pieces)
            return Convert.ToString(data, CultureInfo.InvariantCulture)!;
        var buffer = TakeBuffer();
        BuildPieces(buffer, pieces, data, markup, valueColor);
        return FinishText(buffer);
    }

    /// <summary>Divides the text at its placeholders and asterisks.</summary>
    IEnumerable<Piece> FindPieces(string template)
    {
        bool bold = false;
        int position = 0;
        int special = FindSpecial(template, position, bold);
        while (special >= 0)
        {
            string literal = template[position..special];
            if (template[special] == '[')
            {
                int end = template.IndexOf(']', special);
                yield return ParsePlaceholder(literal, template[(special + 1)..end]);
                position = end + 1;
            }
            else
            {
                bold = !bold;
                yield return new(literal, Markup: bold ? "<b>" : "</b>");
                position = special + 1;
            }
            special = FindSpecial(template, position, bold);
        }
        if (position < template.Length)
            yield return new(template[position..]);
    }

    /// <summary>Returns the index of the next placeholder or asterisk, or -1. Brackets and asterisks that aren't part of a pair are ordinary text.</summary>
    int FindSpecial(string template, int position, bool bold)
    {
        int index = template.IndexOfAny(_special, position);
        while (index >= 0 && !IsClosed(template, index, bold))
            index = template.IndexOfAny(_special, index + 1);
        return index;
    }

    /// <summary>Returns whether the bracket or asterisk at <paramref name="start"/> is one of a pair.</summary>
    static bool IsClosed(string template, int start, bool bold)
    {
        if (template[start] == '[')
            return template.IndexOf(']', start) >= 0;
        return bold || template.IndexOf('*', start + 1) >= 0;
    }

    /// <param name="literal">The text before the placeholder.</param>
    /// <param name="text">The text between the brackets: the name of the value, and its plural forms.</param>
    Piece ParsePlaceholder(string literal, string text)
    {
        string[] parts = text.Split(TemplateSeparator);
        var forms = parts.Skip(1).Select(form => FindPieces(form).ToArray()).ToArray();
        return new(literal, Value: LocalizationFieldGetters<T>.Find(parts[0]), Forms: forms.Length > 0 ? forms : null);
    }

    static void BuildPieces(StringBuilder buffer, Piece[] pieces, T data, bool markup, Vector4 valueColor)
    {
        foreach (var piece in pieces)
        {
            buffer.Append(piece.Literal);
            if (markup)
                buffer.Append(piece.Markup);
            if (piece.Value == null)
                continue;

            bool colored = markup && valueColor != default;
            if (colored)
                buffer.Append("<color=#").Append(Hex(valueColor)).Append('>');
            BuildValue(buffer, piece.Value(data, markup), piece.Forms, data, markup);
            if (colored)
                buffer.Append("</color>");
        }
    }

    /// <summary>Adds the value of a placeholder or, if there are plural forms, the one that fits the value.</summary>
    static void BuildValue(StringBuilder buffer, object? value, Piece[][]? forms, T data, bool markup)
    {
        if (forms == null)
            buffer.Append(CultureInfo.InvariantCulture, $"{value}");
        else
            BuildPieces(buffer, forms[ChooseForm(value, forms.Length)], data, markup, valueColor: default);
    }

    /// <summary>Returns the index of the plural form that fits the value: "1 apple" or "2 apples". Values that aren't integers use the first form.</summary>
    /// <param name="value">The value in the text.</param>
    /// <param name="count">The number of plural forms that the text contains.</param>
    static int ChooseForm(object? value, int count) => count > 1 && value is int number ? Locale.GetCountableForm(number, count) : 0;

    static string Hex(Vector4 color)
    {
        var bytes = Vector4.Clamp(Vector4.Round(color * 255), Vector4.Zero, new(255));
        return $"{(byte)bytes.X:X2}{(byte)bytes.Y:X2}{(byte)bytes.Z:X2}{(byte)bytes.W:X2}";
    }

    /// <summary>A part of the text: literal text, followed by one tag, one value, a choice of plural forms or nothing.</summary>
    sealed record Piece(string Literal, string? Markup = null, LocalizationFieldGetter<T>? Value = null, Piece[][]? Forms = null);
}
