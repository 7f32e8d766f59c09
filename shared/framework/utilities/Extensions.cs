namespace Corvane;

/// <summary>Extension methods for sequences, lists and dictionaries. <see cref="SequenceExtensions"/> contains more of them.</summary>
public static partial class Extensions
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

    /// <summary>Returns the element at this index, or <paramref name="fallback"/> if the index is out of range or there is no array.</summary>
    public static T GetOrDefault<T>(this T[]? array, int index, T fallback) =>
        array != null && index >= 0 && index < array.Length ? array[index] : fallback;

    /// <summary>Replaces each element of the array with the result of <paramref name="function"/>, which receives the element and its index.</summary>
    public static void Update<T>(this T[] array, Func<T, int, T> function)
    {
        for (int i = 0; i < array.Length; i++)
            array[i] = function(array[i], i);
    }

    /// <summary>Adds a value to the list with this key. Creates the list if there is none.</summary>
    public static void AddToList<TKey, T>(this IDictionary<TKey, List<T>> lists, TKey key, T value)
    {
        if (!lists.TryGetValue(key, out var list))
            lists[key] = list = [];
        list.Add(value);
    }
}
