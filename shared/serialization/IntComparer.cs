namespace Corvane;

/// <summary>An equality comparer for integer keys.</summary>
public sealed class IntComparer : IEqualityComparer<int>
{
    public static readonly IntComparer Default = new();

    public bool Equals(int x, int y) => x == y;

    public int GetHashCode(int value) => value;
}
