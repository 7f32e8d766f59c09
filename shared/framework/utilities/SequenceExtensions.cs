namespace Corvane;

/// <summary>Access to arrays and lists that forgives a wrong index.</summary>
public static class SequenceExtensions
{
    /// <summary>The element, or the default value for an index outside the list.</summary>
    public static T? At<T>(this IReadOnlyList<T> list, int index) => index >= 0 && index < list.Count ? list[index] : default;

    /// <summary>The element at the nearest index there is. The array must not be empty.</summary>
    public static T Clamp<T>(this T[] array, int index) => array[Math.Clamp(index, 0, array.Length - 1)];

    /// <summary>The element, or null for an index outside the array.</summary>
    public static T? Safe<T>(this T[] array, int index) where T : class? => array.At(index);

    public static int IndexOf<T>(this IEnumerable<T> source, Func<T, bool> predicate)
    {
        int index = 0;
        foreach (var element in source)
        {
            if (predicate(element))
                return index;
            index++;
        }
        return -1;
    }

    public static int IndexOf<T>(this T[] array, T item) => Array.IndexOf(array, item);

    /// <summary>
    /// Walks the list and then its last <paramref name="period"/> elements again and again; with 0 the whole list
    /// repeats, with a negative period nothing does. The walk ends where the predicate says so, which also gets the number of
    /// elements before this one.
    /// </summary>
    public static IEnumerable<T> EnumerateWithPeriod<T>(this IReadOnlyList<T> list, int period, Func<T, int, bool>? predicate = null)
    {
        int last = list.Count - 1;
        int index = 0;
        for (int ordinal = 0; index <= last; ordinal++)
        {
            var element = list[index];
            if (predicate?.Invoke(element, ordinal) == false)
                yield break;
            yield return element;

            if (index < last)
                index++;
            else if (period < 0)
                yield break;
            else
                index = period == 0 ? 0 : Math.Max(last - period, 0) + 1;
        }
    }
}
