/*
 * Compares sizes by value: both operators and the object overload delegate to the typed Equals, so
 * equality is defined in one place.
 */
namespace Corvane;

/// <summary>A two-dimensional size in whole units.</summary>
public struct SizeVector(int x, int y) : IEquatable<SizeVector>
{
    public static readonly SizeVector zero = new(0, 0);
    public static readonly SizeVector one = new(1, 1);

    public int x = x;
    public int y = y;

    public readonly bool Equals(SizeVector other) => x == other.x && y == other.y;

    public override readonly bool Equals(object? other) => other is SizeVector size && Equals(size);

    /// <summary>
    /// Equal sizes share a hash, but so do (4, 0) and (0, 1), which both give 4.
    /// </summary>
    public override readonly int GetHashCode() => x ^ (y << 2);

    public static bool operator ==(SizeVector a, SizeVector b) => a.Equals(b);

    public static bool operator !=(SizeVector a, SizeVector b) => !a.Equals(b);
}
