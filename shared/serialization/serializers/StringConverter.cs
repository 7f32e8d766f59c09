/*
 * Reduces the TypeConverter interface to two methods, To and From, that subclasses implement for
 * their type. SerializeDictionary reaches them through the converter of its key type. Text is the
 * only format offered, and the culture isn't passed on, so the result can't follow it.
 */
using System.ComponentModel;
using System.Globalization;

namespace Corvane;

/// <summary>Converts values to text and back, for example the keys of stored dictionaries.</summary>
public abstract class StringConverter : TypeConverter
{
    public override bool CanConvertFrom(ITypeDescriptorContext? context, Type sourceType) => sourceType == typeof(string);

    public override bool CanConvertTo(ITypeDescriptorContext? context, Type? destinationType) => destinationType == typeof(string);
}

/// <inheritdoc/>
public abstract class StringConverter<T> : StringConverter
{
    public abstract string To(T value);

    public abstract T From(string? text);

    /// <summary>
    /// A value that is neither a string nor null fails at the cast.
    /// </summary>
    public override object? ConvertFrom(ITypeDescriptorContext? context, CultureInfo? culture, object value) => From((string?)value);

    public override object? ConvertTo(ITypeDescriptorContext? context, CultureInfo? culture, object? value, Type destinationType) => To((T)value!);
}
