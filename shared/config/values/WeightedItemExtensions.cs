using Corvane.Modules;

namespace Corvane;

/// <summary>Draws random elements with the random numbers of the player's profile.</summary>
/// <remarks>
/// <para>Client and server must draw the same random numbers in the same order, so never change how many of them a method draws.</para>
/// <para>Use the methods with a sum of the weights only if many draws use the same list, or if the sum is larger than the weights: the difference is
/// then added to the first element, which can stand for "nothing".</para>
/// </remarks>
public static class WeightedItemExtensions
{
    /// <summary>Returns a random element, with probabilities proportional to the weights. Draws one random number, even for an empty list.</summary>
    /// <param name="list">The elements to choose from.</param>
    /// <param name="sumWeight">The sum of all weights, or 0 to calculate and store it here. Callers that change the list or its weights must update it.</param>
    public static T? SelectElement<T>(this IReadOnlyList<T> list, ref int sumWeight) where T : WeightedItem
    {
        if (sumWeight == 0)
            foreach (var element in list)
                sumWeight += element.weight;
        return Select(list, sumWeight, static element => element.weight);
    }

    /// <inheritdoc cref="SelectElement{T}(IReadOnlyList{T}, ref int)"/>
    public static T? SelectElement<T>(this IReadOnlyList<T> list) where T : WeightedItem
    {
        int sumWeight = 0;
        return list.SelectElement(ref sumWeight);
    }

    /// <inheritdoc cref="SelectElement{T}(IReadOnlyList{T}, ref int)"/>
    public static T? SelectElement<T>(this IReadOnlyList<T> list, ref Fix64 sumWeight) where T : FixWeightedItem
    {
        if (sumWeight == Fix64.Zero)
            foreach (var element in list)
                sumWeight += element.weight;
        return Select(list, sumWeight, static element => element.weight);
    }

    /// <summary>Like <see cref="SelectElement{T}(IReadOnlyList{T}, ref int)"/>, but returns the element's item, or the default if the list is empty.</summary>
    public static T? SelectItem<T>(this IReadOnlyList<WeightedItem<T>> list, ref int sumWeight) =>
        list.SelectElement(ref sumWeight) is { } element ? element.item : default;

    /// <inheritdoc cref="SelectItem{T}(IReadOnlyList{WeightedItem{T}}, ref int)"/>
    public static T? SelectItem<T>(this IReadOnlyList<FixWeightedItem<T>> list, ref Fix64 sumWeight) =>
        list.SelectElement(ref sumWeight) is { } element ? element.item : default;

    /// <inheritdoc cref="SelectItem{T}(IReadOnlyList{WeightedItem{T}}, ref int)"/>
    public static T? SelectItem<T>(this IReadOnlyList<WeightedItem<T>> list) => list.SelectElement() is { } element ? element.item : default;

    // These methods don't use weights: all elements are equally likely.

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

    /// <summary>Draws a number up to <paramref name="total"/> and returns the element whose share of the weights contains the number.</summary>
    /// <remarks>Checks elements from last to first. If <paramref name="total"/> exceeds the sum of weights, the first element gets the difference.</remarks>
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
