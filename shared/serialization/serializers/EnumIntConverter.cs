using System.ComponentModel;
using System.Globalization;

namespace Corvane;

/// <summary>Converts the values of an enumeration to decimal numbers and back. Unsigned 64-bit values can become negative.</summary>
public sealed class EnumIntConverter(Type enumType) : StringConverter
{
    public override object? ConvertFrom(ITypeDescriptorContext? context, CultureInfo? culture, object value) =>
        Enum.ToObject(enumType, long.Parse(value.ToString()!, NumberStyles.Integer, CultureInfo.InvariantCulture));

    public override object? ConvertTo(ITypeDescriptorContext? context, CultureInfo? culture, object? value, Type destinationType)
    {
        long number = Enum.GetUnderlyingType(enumType) == typeof(ulong)
            ? (long)Convert.ToUInt64(value, CultureInfo.InvariantCulture)
            : Convert.ToInt64(value, CultureInfo.InvariantCulture);
        return number.ToString(CultureInfo.InvariantCulture);
    }
}
