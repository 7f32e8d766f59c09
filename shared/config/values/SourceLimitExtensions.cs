namespace Corvane;

public static class SourceLimitExtensions
{
    /// <summary>Returns the maximum amount of the item in one slot of a generated order, or <see cref="int.MaxValue"/> if its source has no limit.</summary>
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
