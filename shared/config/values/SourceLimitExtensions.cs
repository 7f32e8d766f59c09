namespace Corvane;

/// <summary>Limits the amounts in the random orders of ships and of the architecture bureau.</summary>
public static class SourceLimitExtensions
{
    /// <summary>Returns the maximum amount of the item in one slot of a generated order, or <see cref="int.MaxValue"/> if its source has no limit.</summary>
    /// <param name="limits">The limits for one building or plane. The more of them the player can own, the larger an order can be.</param>
    /// <param name="item">The item that the order would ask for.</param>
    public static int GetLimit(this IEnumerable<SourceLimit> limits, ItemData item)
    {
        var source = ItemsMap.Instance.GetSource(item.itemId);
        if (limits.FirstOrDefault(limit => limit.source == source) is not { } perProducer)
            return int.MaxValue;
        // Planes bring their items from islands, so no building produces them. The table with the number of planes contains floats.
        float producers = source == ItemSource.Hydroplane
            ? HydroplaneData.Instance.planesCountByLevel.Current
            : item.GetProductionBuildingLimit();
        // A limit can be a fraction, such as 1.5 for each field. Halves are rounded to the even number.
        return (int)MathF.Round(perProducer.limit * producers);
    }
}
