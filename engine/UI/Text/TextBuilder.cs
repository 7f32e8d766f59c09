using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Builds the text for <see cref="Label.Show"/> from an interpolated string such as <c>$"{amount} left"</c>, without allocating.</summary>
[InterpolatedStringHandler]
public ref struct TextBuilder
{
    // All texts can share one buffer, because labels belong to the main thread and each text is used before the next one is built.
    static char[] s_buffer = new char[256];

    int _length;

    public TextBuilder(int literalLength, int formattedCount)
    {
        _length = 0;
        Reserve(literalLength + formattedCount * 12);
    }

    internal readonly ReadOnlySpan<char> Text => s_buffer.AsSpan(0, _length);

    public void AppendLiteral(string text) => Append(text);

    public void AppendFormatted(string? text) => Append(text);

    public void AppendFormatted(ReadOnlySpan<char> text) => Append(text);

    // Common number types have their own overloads, because the generic one creates a string.

    public void AppendFormatted(int value, string? format = null) => Format(value, format);

    public void AppendFormatted(long value, string? format = null) => Format(value, format);

    public void AppendFormatted(float value, string? format = null) => Format(value, format);

    public void AppendFormatted(double value, string? format = null) => Format(value, format);

    public void AppendFormatted<T>(T value, string? format = null) =>
        Append(value is IFormattable formattable ? formattable.ToString(format, null) : value?.ToString());

    void Format<T>(T value, string? format) where T : ISpanFormattable
    {
        int written;
        while (!value.TryFormat(s_buffer.AsSpan(_length), out written, format, null))
            Reserve(s_buffer.Length);
        _length += written;
    }

    void Append(ReadOnlySpan<char> text)
    {
        Reserve(text.Length);
        text.CopyTo(s_buffer.AsSpan(_length));
        _length += text.Length;
    }

    readonly void Reserve(int more)
    {
        if (s_buffer.Length - _length < more)
            Array.Resize(ref s_buffer, Math.Max(s_buffer.Length * 2, _length + more));
    }
}
