namespace Corvane;

/// <summary>The size and the keys of arrays whose index is an enumeration.</summary>
public static class EnumUtils<T> where T : struct, Enum
{
    /// <summary>The length that an array needs so that every value of the enumeration is a valid index: the highest value plus one.</summary>
    public static readonly int Length = Enum.GetValues<T>().Max(SerializationUtilities.AsInt) + 1;

    /// <summary>All keys from 0 to the highest value, including numbers without a name.</summary>
    public static readonly T[] LengthKeys = Enumerable.Range(0, Length).Select(SerializationUtilities.AsEnum<T>).ToArray();
}
