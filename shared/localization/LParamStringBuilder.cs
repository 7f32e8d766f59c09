using System.Globalization;
using System.Numerics;
using System.Text;

namespace Corvane;

/// <summary>The base class of <see cref="LParamStringBuilder{T}"/>, with the members that don't depend on the type of the values.</summary>
public abstract class LParamStringBuilder
{
    /// <summary>Separates the name of a value and its plural forms in a placeholder: "[count|apple|apples]".</summary>
    protected const char TemplateSeparator = '|';

    /// <summary>The buffer that all builders share. While one builder uses it, others create their own.</summary>
    static StringBuilder? s_buffer;

    /// <summary>Parses a text and fills in the values. If <paramref name="markup"/> is true, words between asterisks become bold.</summary>
    public static string Build<T>(string template, T data, bool markup, Vector4 valueColor)
    {
        var builder = new LParamStringBuilder<T>(markup);
        builder.ParseTemplate(template);
        return builder.Build(data, markup, valueColor);
    }

    protected static StringBuilder TakeBuffer() => Interlocked.Exchange(ref s_buffer, null) ?? new();

    protected static string TakeText(StringBuilder buffer)
    {
        string text = buffer.ToString();
        buffer.Clear();
        Volatile.Write(ref s_buffer, buffer);
        return text;
    }
}

/// <summary>
/// Fills in the placeholders of a text: "[level]" with a value, and "[count|apple|apples]" with the plural form for a
/// number.
/// </summary>
/// <remarks>The text is parsed once and kept until the language changes.</remarks>
public sealed class LParamStringBuilder<T>(bool markup) : LParamStringBuilder
{
    readonly char[] _special = markup ? ['[', '*'] : ['['];
    Piece[]? _pieces;
    int _langVersion;

    /// <summary>Whether the text has to be parsed, because it hasn't been parsed yet or the language has changed.</summary>
    public bool TemplateOutOfDate => _pieces == null || _langVersion != Locale.langVersion;

    public void ParseTemplate(string? template)
    {
        _langVersion = Locale.langVersion;
        _pieces = template == null ? null : [.. FindPieces(template)];
    }

    public string Build(T data, bool markup, Vector4 valueColor)
    {
        if (_pieces is not { } pieces)
            return Convert.ToString(data, CultureInfo.InvariantCulture)!;
        var buffer = TakeBuffer();
        BuildPieces(buffer, pieces, data, markup, valueColor);
        return TakeText(buffer);
    }

    IEnumerable<Piece> FindPieces(string template)
    {
        bool bold = false;
        // The text from `position` on still has to be returned. The search for the next placeholder starts at `seen`.
        int position = 0, seen = 0;
        while (position < template.Length)
        {
            int start = template.IndexOfAny(_special, seen);
            if (start < 0)
            {
                yield return new(template[position..]);
                yield break;
            }
            seen = start + 1;
            if (!IsClosed(template, start, bold))
                continue;
            string literal = template[position..start];
            position = start + 1;
            if (template[start] == '[')
            {
                int end = template.IndexOf(']', start);
                yield return Argument(literal, template[position..end]);
                position = seen = end + 1;
            }
            else
            {
                bold = !bold;
                yield return new(literal, Markup: bold ? "<b>" : "</b>");
            }
        }
    }

    /// <summary>Returns whether the bracket or asterisk at <paramref name="start"/> is one of a pair. If not, it is ordinary text.</summary>
    static bool IsClosed(string template, int start, bool bold) =>
        template[start] == '[' ? template.IndexOf(']', start) >= 0 : bold || template.IndexOf('*', start + 1) >= 0;

    Piece Argument(string literal, string text)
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
            object? value = piece.Value(data, markup);
            if (piece.Forms == null)
                buffer.Append(CultureInfo.InvariantCulture, $"{value}");
            else
                BuildPieces(buffer, piece.Forms[ChooseForm(value, piece.Forms.Length)], data, markup, default);
            if (colored)
                buffer.Append("</color>");
        }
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
