using Corvane.Modules;

namespace Corvane;

// Methods without weights: all elements are equally likely. They use the random numbers of the player's profile, too.
public static partial class WeightedItemExtensions
{
    /// <summary>Returns up to <paramref name="count"/> different elements in the order of the list.</summary>
    public static T[] GetRandomElements<T>(this IReadOnlyList<T> list, int count)
    {
        int left = Math.Min(list.Count, count);
        var chosen = new T[left];
        for (int i = list.Count - 1; i >= 0; i--)
        {
            // An element is taken with the probability "left of i + 1". Once all remaining elements are needed, they are taken without a draw.
            bool isSkipped = i >= left && RNG.Instance.To(i + 1) >= left;
            if (isSkipped)
                continue;
            chosen[--left] = list[i];
            if (left == 0)
                break;
        }
        return chosen;
    }

    /// <summary>Shuffles the list in place and returns it.</summary>
    public static IList<T> Shuffle<T>(this IList<T> list)
    {
        for (int n = list.Count; n > 1; n--)
        {
            int j = RNG.Instance.To(n);
            (list[j], list[n - 1]) = (list[n - 1], list[j]);
        }
        return list;
    }
}
