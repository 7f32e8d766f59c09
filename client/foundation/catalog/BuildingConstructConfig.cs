namespace Corvane;

/// <summary>What building sites look like, by what is built and how far it is.</summary>
public sealed class BuildingConstructConfig
{
    public ConstructViewData[] constructs2x2 = [], constructs3x3 = [], houseConstructs = [], defaultCityConstructs = [];
    public AssetReferenceGameObject? doghouseConstruct;

    /// <summary>The site of a building of the farm.</summary>
    /// <param name="building">What is built.</param>
    /// <param name="nextUpdate">When it will look otherwise; null when it stays so.</param>
    /// <returns>Null for sizes that have no site of their own.</returns>
    public AssetReferenceGameObject? GetConstruct(PlayerBuilding building, out Timestamp? nextUpdate)
    {
        nextUpdate = null;
        var views = building.data is not { } data || (int)data.sizeX != (int)data.sizeY ? null : (int)data.sizeX switch
        {
            2 => constructs2x2,
            3 => constructs3x3,
            _ => null,
        };
        return views == null ? null : GetConstructView(views, building.stepTime, building.buildDuration, out nextUpdate);
    }

    /// <summary>The site of a building of the town.</summary>
    /// <inheritdoc cref="GetConstruct(PlayerBuilding, out Timestamp?)"/>
    public AssetReferenceGameObject? GetConstruct(PlayerCitySlotBuilding building, out Timestamp? nextUpdate) =>
        GetConstructView(building.data?.buildingType == CityBuildingType.House ? houseConstructs : defaultCityConstructs, building.stepTime, building.buildDuration, out nextUpdate);

    public static AssetReferenceGameObject? GetConstructView(ConstructViewData[] views, Timestamp end, Duration duration, out Timestamp? nextUpdate)
    {
        nextUpdate = null;
        if (end.IsNull)
            return null;
        float worked = end.Passed ? 1 : (duration - end.TimeLeft) / duration;
        ConstructViewData? current = null, next = null;
        foreach (var view in views)
            if (view.progress > worked)
                next = next == null || view.progress < next.progress ? view : next;
            else if (current == null || view.progress > current.progress)
                current = view;
        if (next is { progress: < 1 })
            // Rounded up: a second earlier the next one wouldn't be due yet, and nobody would ask again.
            nextUpdate = end - duration + Duration.Seconds((int)MathF.Ceiling(duration.value * MathF.Max(next.progress, 0)));
        return current?.view;
    }
}

public sealed class ConstructViewData
{
    /// <summary>Shown from this share of the time on.</summary>
    public float progress;

    public AssetReferenceGameObject view = new();
}
