namespace Corvane;

public static class SourceLimitExtensions
{
    /// <summary>Returns the maximum amount of the item in a generated order, or <see cref="int.MaxValue"/> if the list has no limit for its source.</summary>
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
