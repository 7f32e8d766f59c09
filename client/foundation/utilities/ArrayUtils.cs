namespace Corvane;

public static class ArrayUtils
{
    public static bool AddIfNotNull<T>(this ICollection<T> collection, T? element) where T : class
    {
        if (element == null)
            return false;
        collection.Add(element);
        return true;
    }

    /// <summary>One of those that pass the filter, each as likely as the others; null when none passes.</summary>
    /// <remarks>For looks only: the rules draw from the profile's own generator.</remarks>
    public static T? Random<T>(this IEnumerable<T> elements, Func<T, bool>? filter = null)
    {
        T? choice = default;
        int passed = 0;
        foreach (var element in elements)
            if ((filter == null || filter(element)) && System.Random.Shared.Next(++passed) == 0)
                choice = element;
        return choice;
    }

    /// <summary>That many different ones, from the last to the first.</summary>
    public static IEnumerable<T> RandomSublist<T>(this IReadOnlyList<T> list, int count)
    {
        for (int i = list.Count; i > 0 && count > 0; i--)
            if (System.Random.Shared.Next(i) < count)
            {
                count--;
                yield return list[i - 1];
            }
    }

    /// <summary>Of elements with the same key the first one counts.</summary>
    public static Dictionary<TKey, TValue> CreateDictionary<TKey, TValue>(this IReadOnlyList<TValue> list, Func<TValue, TKey> key) where TKey : notnull
    {
        var dictionary = new Dictionary<TKey, TValue>(list.Count);
        foreach (var element in list)
            dictionary.TryAdd(key(element), element);
        return dictionary;
    }

    /// <summary>From the last to the first. The current element may be removed on the way.</summary>
    public static EnumerateListBackwards<T> EnumerateBack<T>(this IReadOnlyList<T> list) => new(list);
}
