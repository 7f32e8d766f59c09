namespace Corvane;

public static class ArrayUtils
{
    /// <summary>Returns a random element that passes the filter, or the type's default value if none does. All have the same chance.</summary>
    /// <remarks>Not for game rules, because they need the random generator of the profile.</remarks>
    public static T? Random<T>(this IEnumerable<T> elements, Func<T, bool>? filter = null)
    {
        T? choice = default;
        int passed = 0;
        foreach (var element in elements)
            if (filter == null || filter(element))
            {
                passed++;
                if (System.Random.Shared.Next(passed) == 0)
                    choice = element;
            }
        return choice;
    }

    /// <summary>Returns <paramref name="count"/> different random elements, in reverse order of the list.</summary>
    public static IEnumerable<T> RandomSublist<T>(this IReadOnlyList<T> list, int count)
    {
        for (int i = list.Count; i > 0 && count > 0; i--)
            if (System.Random.Shared.Next(i) < count)
            {
                count--;
                yield return list[i - 1];
            }
    }
}
