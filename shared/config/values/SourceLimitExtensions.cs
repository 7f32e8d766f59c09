namespace Corvane;

public static class SourceLimitExtensions
{
    /// <summary>The most that a request may ask for of an item: so many for each building (or plane) that the player may own.</summary>
    public static int GetLimit(this IEnumerable<SourceLimit> limits, ItemData item)
    {
        var source = ItemsMap.Instance.GetSource(item.itemId);
        if (limits.FirstOrDefault(limit => limit.source == source) is not { } found)
            return int.MaxValue;
        float sources = source == ItemSource.Hydroplane
            ? HydroplaneData.Instance.planesCountByLevel.Current
            : item.GetProductionBuildingLimit();
        return (int)MathF.Round(found.limit * sources);
    }
}
