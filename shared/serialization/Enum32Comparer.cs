namespace Corvane;

/// <summary>Compares enumeration keys by their integer, so that hash maps don't box them.</summary>
public sealed class Enum32Comparer<T> : IEqualityComparer<T> where T : struct, Enum
{
    public static readonly Enum32Comparer<T> Default = new();

    public bool Equals(T x, T y) => SerializationUtilities.AsInt(x) == SerializationUtilities.AsInt(y);

    public int GetHashCode(T value) => SerializationUtilities.AsInt(value);
}
