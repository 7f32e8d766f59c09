namespace Corvane;

public static class ArrayUtils
{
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
}
