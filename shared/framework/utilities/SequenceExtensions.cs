namespace Corvane;

/// <summary>Extension methods for arrays and lists, for example to read an element whose index may be out of range.</summary>
public static class SequenceExtensions
{
    /// <summary>Returns the element at this index, or the default value if the index is out of range.</summary>
    public static T? At<T>(this IReadOnlyList<T> list, int index) => index >= 0 && index < list.Count ? list[index] : default;

    /// <summary>Returns the element at the nearest valid index. The array must not be empty.</summary>
    public static T Clamp<T>(this T[] array, int index) => array[Math.Clamp(index, 0, array.Length - 1)];

    /// <summary>Returns the element at this index, or null if the index is out of range.</summary>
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

    /// <summary>Enumerates the list, and then repeats its last elements forever.</summary>
    /// <param name="list">The list to enumerate.</param>
    /// <param name="period">The number of elements to repeat, less than the list's length. 0 repeats the whole list, negative numbers repeat nothing.</param>
    /// <param name="predicate">Ends the enumeration when it returns false. Receives the element and the number of elements before it.</param>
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
