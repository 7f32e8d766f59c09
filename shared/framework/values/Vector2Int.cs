/*
 * Does grid arithmetic component by component; the arithmetic operators return a new value and
 * leave their operands unchanged. Equality goes through the typed Equals, and GetHashCode must
 * stay consistent with it.
 */
namespace Corvane;

/// <summary>A position or an offset on a grid.</summary>
public struct Vector2Int(int x, int y) : IEquatable<Vector2Int>
{
    public static Vector2Int zero => default;
    public static Vector2Int one => new(1, 1);

    public int x { readonly get; set; } = x;
    public int y { readonly get; set; } = y;

    public readonly bool Equals(Vector2Int other) => x == other.x && y == other.y;

    public override readonly bool Equals(object? other) => other is Vector2Int vector && Equals(vector);

    /// <summary>
    /// Shifting y keeps swapped coordinates apart: (1, 2) gives 9 and (2, 1) gives 6.
    /// </summary>
    public override readonly int GetHashCode() => x ^ (y << 2);

    /// <summary>
    /// The invariant culture keeps the minus sign in (-1, 2) independent of the machine's settings.
    /// </summary>
    public override readonly string ToString() => FormattableString.Invariant($"({x}, {y})");

    public static bool operator ==(Vector2Int a, Vector2Int b) => a.Equals(b);

    public static bool operator !=(Vector2Int a, Vector2Int b) => !a.Equals(b);

    public static Vector2Int operator +(Vector2Int a, Vector2Int b) => new(a.x + b.x, a.y + b.y);

    public static Vector2Int operator -(Vector2Int a, Vector2Int b) => new(a.x - b.x, a.y - b.y);

    public static Vector2Int operator -(Vector2Int a) => new(-a.x, -a.y);

    public static Vector2Int operator *(Vector2Int a, int factor) => new(a.x * factor, a.y * factor);
}
