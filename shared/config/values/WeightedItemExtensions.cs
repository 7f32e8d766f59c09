using Corvane.Modules;

namespace Corvane;

/// <summary>
/// Random picks from the player's own generator. Client and server make the same draws in the same order, so nothing
/// here may draw more or less than it says.
/// </summary>
public static class WeightedItemExtensions
{
    /// <summary>Picks one element, each as often as its weight says. One draw, also from an empty list.</summary>
    /// <param name="list">The elements.</param>
    /// <param name="sumWeight">The total weight, kept by the caller; 0 when it is not known yet. What exceeds the sum belongs to the first element.</param>
    public static T? SelectElement<T>(this IReadOnlyList<T> list, ref int sumWeight) where T : WeightedItem
    {
        if (sumWeight == 0)
            foreach (var element in list)
                sumWeight += element.weight;
        return Select(list, sumWeight, static element => element.weight);
    }

    /// <inheritdoc cref="SelectElement{T}(IReadOnlyList{T}, ref int)"/>
    public static T? SelectElement<T>(this IReadOnlyList<T> list, ref Fix64 sumWeight) where T : FixWeightedItem
    {
        if (sumWeight == Fix64.Zero)
            foreach (var element in list)
                sumWeight += element.weight;
        return Select(list, sumWeight, static element => element.weight);
    }

    /// <summary>Picks one element and gives what it stands for; the type's default for an empty list.</summary>
    public static T? SelectItem<T>(this IReadOnlyList<WeightedItem<T>> list, ref int sumWeight) =>
        list.SelectElement(ref sumWeight) is { } element ? element.item : default;

    /// <inheritdoc cref="SelectItem{T}(IReadOnlyList{WeightedItem{T}}, ref int)"/>
    public static T? SelectItem<T>(this IReadOnlyList<FixWeightedItem<T>> list, ref Fix64 sumWeight) =>
        list.SelectElement(ref sumWeight) is { } element ? element.item : default;

    /// <summary>So many different elements, all equally likely, in the order of the list.</summary>
    public static T[] GetRandomElements<T>(this IReadOnlyList<T> list, int count)
    {
        int left = Math.Min(list.Count, count);
        var chosen = new T[left];
        for (int i = list.Count - 1; i >= 0; i--)
        {
            if (i >= left && RNG.Instance.To(i + 1) >= left)
                continue;
            chosen[--left] = list[i];
            if (left == 0)
                break;
        }
        return chosen;
    }

    /// <summary>Shuffles the list itself.</summary>
    public static IList<T> Shuffle<T>(this IList<T> list)
    {
        for (int n = list.Count; n > 1; n--)
        {
            int j = RNG.Instance.To(n);
            (list[j], list[n - 1]) = (list[n - 1], list[j]);
        }
        return list;
    }

    /// <summary>The last element owns the lowest draws, the first all that is left.</summary>
    static T? Select<T>(IReadOnlyList<T> list, Fix64 total, Func<T, Fix64> weightOf) where T : class
    {
        var draw = RNG.Instance.To(total);
        for (int i = list.Count - 1; i > 0; i--)
        {
            draw -= weightOf(list[i]);
            if (draw <= Fix64.Zero)
                return list[i];
        }
        return list.Count > 0 ? list[0] : null;
    }
}
