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

    /// <summary>Fills in the placeholders of a text that is needed only once.</summary>
    /// <param name="template">The text.</param>
    /// <param name="data">The value, or an object that contains several values.</param>
    /// <param name="markup">Whether words between asterisks become bold, and values get a colour.</param>
    /// <param name="valueColor">The colour of the values, or the default value for none.</param>
    public static string Build<T>(string template, T data, bool markup, Vector4 valueColor)
    {
        var builder = new LParamStringBuilder<T>(markup);
        builder.ParseTemplate(template);
        return builder.Build(data, markup, valueColor);
    }

    protected static StringBuilder TakeBuffer() => Interlocked.Exchange(ref s_buffer, null) ?? new();

    /// <summary>Returns the text in a buffer from <see cref="TakeBuffer"/>. The buffer can then be taken again.</summary>
    protected static string FinishText(StringBuilder buffer)
    {
        string text = buffer.ToString();
        buffer.Clear();
        Volatile.Write(ref s_buffer, buffer);
        return text;
    }
}
