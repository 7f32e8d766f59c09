namespace Corvane;

/// <summary>How many slots an array needs that an enumeration indexes, and its keys.</summary>
public static class EnumUtils<T> where T : struct, Enum
{
    /// <summary>The largest value and one more; gaps count, negative members don't.</summary>
    public static readonly int Length = Enum.GetValues<T>().Max(SerializationUtilities.AsInt) + 1;

    /// <summary>All keys from 0 on, whether or not the enumeration names them.</summary>
    public static readonly T[] LengthKeys = Enumerable.Range(0, Length).Select(SerializationUtilities.AsEnum<T>).ToArray();
}
