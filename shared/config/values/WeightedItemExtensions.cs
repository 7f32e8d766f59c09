using Corvane.Modules;

namespace Corvane;

/// <summary>Draws random elements of lists. An element with twice the weight of another is drawn twice as often.</summary>
/// <remarks>
/// The random numbers come from the player's profile. Client and server must draw the same elements, so never change how many numbers a method uses, nor which
/// number stands for which element. Methods with weights use exactly one, even for an empty list.
/// </remarks>
public static partial class WeightedItemExtensions
{
    /// <summary>Draws an element and returns its item, or the default value if the list is empty.</summary>
    public static T? SelectItem<T>(this IReadOnlyList<WeightedItem<T>> list) => list.SelectElement() is { } element ? element.item : default;

    /// <summary>Draws an element. Returns null if the list is empty.</summary>
    public static T? SelectElement<T>(this IReadOnlyList<T> list) where T : WeightedItem
    {
        int sumWeight = 0;
        return list.SelectElement(ref sumWeight);
    }

    // In the following methods, the caller keeps the sum of the weights. This saves time if there are several draws from the same list.

    /// <inheritdoc cref="SelectElement{T}(IReadOnlyList{T})"/>
    /// <param name="list">The elements.</param>
    /// <param name="sumWeight">
    /// The sum of all weights. If it is 0, this method calculates it. Callers that change a weight later must also change the sum. If the sum is larger
    /// than all weights together, the first element gets the difference. <see cref="DropTableBlock"/> uses this for draws that give nothing.
    /// </param>
    public static T? SelectElement<T>(this IReadOnlyList<T> list, ref int sumWeight) where T : WeightedItem
    {
        if (sumWeight == 0)
            foreach (var element in list)
                sumWeight += element.weight;
        return Draw(list, sumWeight, static element => element.weight);
    }

    /// <inheritdoc cref="SelectElement{T}(IReadOnlyList{T}, ref int)"/>
    public static T? SelectElement<T>(this IReadOnlyList<T> list, ref Fix64 sumWeight) where T : FixWeightedItem
    {
        if (sumWeight == Fix64.Zero)
            foreach (var element in list)
                sumWeight += element.weight;
        return Draw(list, sumWeight, static element => element.weight);
    }

    /// <inheritdoc cref="SelectItem{T}(IReadOnlyList{WeightedItem{T}})"/>
    /// <param name="list">The elements.</param>
    /// <param name="sumWeight">The sum of all weights, as in <see cref="SelectElement{T}(IReadOnlyList{T}, ref int)"/>.</param>
    public static T? SelectItem<T>(this IReadOnlyList<WeightedItem<T>> list, ref int sumWeight) =>
        list.SelectElement(ref sumWeight) is { } element ? element.item : default;

    /// <inheritdoc cref="SelectItem{T}(IReadOnlyList{WeightedItem{T}}, ref int)"/>
    public static T? SelectItem<T>(this IReadOnlyList<FixWeightedItem<T>> list, ref Fix64 sumWeight) =>
        list.SelectElement(ref sumWeight) is { } element ? element.item : default;

    /// <summary>Draws a number below the sum of the weights, and returns the element whose share of the sum contains it.</summary>
    /// <remarks>
    /// With the weights 3, 2 and 1, the last element has the numbers from 0 to 1, the second one those up to 3, and the first one the rest. The first element
    /// comes last because it gets all numbers that remain. These are more than its weight if the caller's sum is larger than all weights together.
    /// </remarks>
    static T? Draw<T>(IReadOnlyList<T> list, Fix64 sumWeight, Func<T, Fix64> getWeight) where T : class
    {
        var left = RNG.Instance.To(sumWeight);
        for (int i = list.Count - 1; i > 0; i--)
        {
            left -= getWeight(list[i]);
            if (left <= Fix64.Zero)
                return list[i];
        }
        return list.Count > 0 ? list[0] : null;
    }
}
