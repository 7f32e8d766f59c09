namespace Corvane;

/// <summary>Calculations with positions, directions and areas.</summary>
/// <remarks>
/// Angles are in degrees. A heading of 0 points to +z (in two dimensions to +y), and 90 points to +x. Conversions between
/// two and three dimensions use x and z. With <c>yToY</c>, they use x and y.
/// </remarks>
public static partial class MathUtils
{
    public enum RoundType
    {
        /// <summary>Rounds to the nearest integer. Halves are rounded to the even one.</summary>
        Standard = 0,
        Floor = 1,
        Ceil = 2,
    }

    /// <summary>A value that means "no position".</summary>
    public static readonly Vector3 InvalidVector3 = new(float.PositiveInfinity);

    public static Vector2Int Round(Vector2 value, RoundType roundType = RoundType.Standard) => new(Round(value.X, roundType), Round(value.Y, roundType));

    public static Vector3Int Round(Vector3 value, RoundType roundType = RoundType.Standard) =>
        new(Round(value.X, roundType), Round(value.Y, roundType), Round(value.Z, roundType));

    /// <summary>Converts all values to integers by removing their fractions.</summary>
    public static RectInt Round(RectF rect) => new((int)rect.X, (int)rect.Y, (int)rect.Width, (int)rect.Height);

    public static Vector2 ToVector2(this Vector2Int value) => new(value.x, value.y);

    public static Vector3 ToVector3(this Vector3Int value) => new(value.x, value.y, value.z);

    public static Vector2 ToVector2(this Vector3 value, bool yToY = false) => new(value.X, yToY ? value.Y : value.Z);

    public static Vector2 ToVector2(this Vector3Int value, bool yToY = false) => ToVector3(value).ToVector2(yToY);

    public static Vector3 ToVector3(this Vector2 value, bool yToY = false, float lastValue = 0) =>
        yToY ? new(value.X, value.Y, lastValue) : new(value.X, lastValue, value.Y);

    public static Vector3 ToVector3(this Vector2Int value, bool yToY = false, float lastValue = 0) => value.ToVector2().ToVector3(yToY, lastValue);

    public static Vector3Int ToVector3Int(this Vector2 value, bool yToY = true, int lastValue = 0, RoundType roundType = RoundType.Standard) =>
        Round(value.ToVector3(yToY, lastValue), roundType);

    public static Vector3Int ToVector3Int(this Vector2Int value, bool yToY = true, int lastValue = 0) =>
        yToY ? new(value.x, value.y, lastValue) : new(value.x, lastValue, value.y);

    public static Vector2Int ToVector2Int(this Vector3 value, bool yToY = false, RoundType roundType = RoundType.Standard) =>
        Round(value.ToVector2(yToY), roundType);

    public static Vector2Int ToVector2Int(this Vector3Int value, bool yToY = false) => new(value.x, yToY ? value.y : value.z);

    public static float[] ToArray(this Vector2 value) => [value.X, value.Y];

    public static float[] ToArray(this Vector3 value) => [value.X, value.Y, value.Z];

    public static int[] ToArray(this Vector2Int value) => [value.x, value.y];

    public static Vector2Int Abs(this Vector2Int value) => new(Math.Abs(value.x), Math.Abs(value.y));

    public static Vector3Int Abs(this Vector3Int value) => new(Math.Abs(value.x), Math.Abs(value.y), Math.Abs(value.z));

    /// <summary>Returns the vector with length 1. A zero vector stays zero, whereas <c>Vector3.Normalize</c> returns NaN.</summary>
    public static Vector3 Normalized(this Vector3 value)
    {
        float length = value.Length();
        return length > 1e-5f ? value / length : Vector3.Zero;
    }

    /// <summary>Keeps the larger component and sets the other to 0. If both are equal, keeps x.</summary>
    public static Vector2Int OnlyMaxAxis(this Vector2Int value) => Math.Abs(value.x) >= Math.Abs(value.y) ? new(value.x, 0) : new(0, value.y);

    public static bool InRange(this Vector3 point, Vector3 target, float range) => Vector3.DistanceSquared(point, target) <= range * range;

    /// <summary>Returns a random number from 0 to <paramref name="value"/>. Only for visual effects, because rules need the profile's random numbers.</summary>
    public static float Random(float value) => System.Random.Shared.NextSingle() * value;

    /// <summary>Returns a random number between minus and plus half of <paramref name="value"/>.</summary>
    public static float RandomRange(float value) => (System.Random.Shared.NextSingle() - .5f) * value;

    /// <summary>Returns a random element, chosen by the given generator or, if that is null, by the one that the whole game shares.</summary>
    public static T GetVornRandomElement<T>(this IReadOnlyList<T> list, Random? random = null) => list[(random ?? System.Random.Shared).Next(list.Count)];

    static int Round(float value, RoundType roundType) => (int)(roundType switch
    {
        RoundType.Floor => MathF.Floor(value),
        RoundType.Ceil => MathF.Ceiling(value),
        _ => MathF.Round(value),
    });
}
