namespace Corvane;

/// <summary>Compares enumeration values as integers, without boxing them.</summary>
public sealed class Enum32Comparer<T> : IEqualityComparer<T> where T : struct, Enum
{
    public static readonly Enum32Comparer<T> Default = new();

    public bool Equals(T x, T y) => SerializationUtilities.AsInt(x) == SerializationUtilities.AsInt(y);

    public int GetHashCode(T value) => SerializationUtilities.AsInt(value);
}
