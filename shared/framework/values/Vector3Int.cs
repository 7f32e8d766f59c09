/*
 * Does arithmetic on three axes, component by component, and compares by value through the typed
 * Equals, on which the other equality members rely.
 */
namespace Corvane;

/// <summary>A position or an offset on a three-dimensional grid.</summary>
public struct Vector3Int(int x, int y, int z) : IEquatable<Vector3Int>
{
    /// <summary>
    /// Builds a new value on each read, so changing a variable assigned from it leaves later reads
    /// at (0, 0, 0).
    /// </summary>
    public static Vector3Int zero => default;
    public static Vector3Int one => new(1, 1, 1);

    public int x { readonly get; set; } = x;
    public int y { readonly get; set; } = y;
    public int z { readonly get; set; } = z;

    public readonly bool Equals(Vector3Int other) => x == other.x && y == other.y && z == other.z;

    public override readonly bool Equals(object? other) => other is Vector3Int vector && Equals(vector);

    /// <summary>
    /// The different shifts keep y and z apart: (0, 1, 0) gives 16 and (0, 0, 1) gives 4.
    /// Collisions remain, as (0, 0, 4) also gives 16.
    /// </summary>
    public override readonly int GetHashCode() => x ^ (y << 4) ^ (z << 2);

    public override readonly string ToString() => FormattableString.Invariant($"({x}, {y}, {z})");

    public static bool operator ==(Vector3Int a, Vector3Int b) => a.Equals(b);

    public static bool operator !=(Vector3Int a, Vector3Int b) => !a.Equals(b);

    public static Vector3Int operator +(Vector3Int a, Vector3Int b) => new(a.x + b.x, a.y + b.y, a.z + b.z);

    public static Vector3Int operator -(Vector3Int a, Vector3Int b) => new(a.x - b.x, a.y - b.y, a.z - b.z);

    public static Vector3Int operator -(Vector3Int a) => new(-a.x, -a.y, -a.z);

    public static Vector3Int operator *(Vector3Int a, int factor) => new(a.x * factor, a.y * factor, a.z * factor);
}
