using System.Numerics;

namespace Corvane;

/// <summary>Small extension methods for the whole game.</summary>
public static class Extensions
{
    /// <summary>Filters and converts a sequence in one step.</summary>
    /// <param name="source">The sequence.</param>
    /// <param name="selector">Returns whether to include an element, and the converted element.</param>
    public static IEnumerable<TResult> SelectWhere<T, TResult>(this IEnumerable<T> source, Func<T, (bool, TResult)> selector) =>
        source.SelectWhere((element, _) => selector(element));

    /// <inheritdoc cref="SelectWhere{T,TResult}(IEnumerable{T}, Func{T, ValueTuple{bool, TResult}})"/>
    /// <param name="source">The sequence.</param>
    /// <param name="selector">Receives an element and its index. Returns whether to include the element, and the converted element.</param>
    public static IEnumerable<TResult> SelectWhere<T, TResult>(this IEnumerable<T> source, Func<T, int, (bool, TResult)> selector)
    {
        int index = 0;
        foreach (var element in source)
        {
            var (wanted, result) = selector(element, index++);
            if (wanted)
                yield return result;
        }
    }

    /// <summary>Returns the element at the nearest valid index, or the default value if there are no elements.</summary>
    public static T? GetClamped<T>(this IReadOnlyList<T>? list, int index) =>
        list is { Count: > 0 } ? list[Math.Clamp(index, 0, list.Count - 1)] : default;

    public static T GetOrDefault<T>(this T[]? array, int index, T fallback) =>
        array != null && index >= 0 && index < array.Length ? array[index] : fallback;

    public static void Update<T>(this T[] array, Func<T, int, T> function)
    {
        for (int i = 0; i < array.Length; i++)
            array[i] = function(array[i], i);
    }

    public static void AddToList<TKey, T>(this IDictionary<TKey, List<T>> lists, TKey key, T value)
    {
        if (!lists.TryGetValue(key, out var list))
            lists[key] = list = [];
        list.Add(value);
    }

    public static bool IsNull(this AssetReference? reference) => string.IsNullOrEmpty(reference?.guid);

    /// <summary>Returns whether <paramref name="actual"/> violates a condition like "less than 5". A <paramref name="target"/> below 1 disables it.</summary>
    /// <param name="inverse">Whether to return the opposite: whether the condition is met. A disabled condition still gives false.</param>
    public static bool CompareResult(CompareType type, int actual, int target, bool inverse = false)
    {
        if (target < 1)
            return false;
        return type switch
        {
            CompareType.Less => actual >= target != inverse,
            CompareType.Equal => actual != target != inverse,
            CompareType.GreaterOrEqual => actual < target != inverse,
            _ => false,
        };
    }

    public static void Deconstruct(this Vector2 vector, out float x, out float y) => (x, y) = (vector.X, vector.Y);

    public static void Deconstruct(this Vector3 vector, out float x, out float y, out float z) =>
        (x, y, z) = (vector.X, vector.Y, vector.Z);

    public static void Deconstruct(this Vector2Int vector, out int x, out int y) => (x, y) = (vector.x, vector.y);

    public static void Deconstruct(this Vector3Int vector, out int x, out int y, out int z) =>
        (x, y, z) = (vector.x, vector.y, vector.z);
}
