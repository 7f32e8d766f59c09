namespace Corvane;

/// <summary>The models of construction sites, depending on the building and the progress of the construction.</summary>
public sealed class BuildingConstructConfig
{
    /// <summary>The construction sites on the farm, for buildings of 2 × 2 and of 3 × 3 cells.</summary>
    public ConstructViewData[] constructs2x2 = [], constructs3x3 = [];

    /// <summary>The construction sites in the town, for houses and for all other buildings.</summary>
    public ConstructViewData[] houseConstructs = [], defaultCityConstructs = [];

    /// <summary>The construction site that hides a new doghouse until a scenario or a purchase unveils it.</summary>
    public AssetReferenceGameObject? doghouseConstruct;

    /// <summary>Returns the model for the construction site of a building on the farm.</summary>
    /// <param name="nextUpdate">The time at which another model must be shown, or null if the model stays until the construction ends.</param>
    /// <returns>The model, or null if there is none for this building.</returns>
    public AssetReferenceGameObject? GetConstruct(PlayerBuilding building, out Timestamp? nextUpdate)
    {
        nextUpdate = null;
        ConstructViewData[]? views = building.data is not { } data ? null : ((int)data.sizeX, (int)data.sizeY) switch
        {
            (2, 2) => constructs2x2,
            (3, 3) => constructs3x3,
            _ => null,
        };
        return views == null ? null : GetConstructView(views, building.stepTime, building.buildDuration, out nextUpdate);
    }

    /// <summary>Returns the model for the construction site of a building in the town.</summary>
    /// <inheritdoc cref="GetConstruct(PlayerBuilding, out Timestamp?)"/>
    public AssetReferenceGameObject? GetConstruct(PlayerCitySlotBuilding building, out Timestamp? nextUpdate) =>
        GetConstructView(
            building.data?.buildingType == CityBuildingType.House ? houseConstructs : defaultCityConstructs,
            building.stepTime, building.buildDuration, out nextUpdate);

    /// <summary>Returns the model for the current progress of a construction.</summary>
    /// <param name="views">The models from which to choose, in any order.</param>
    /// <param name="end">The end of the construction. Null if none is running.</param>
    /// <param name="nextUpdate">The time at which another model must be shown, or null if the model stays until the construction ends.</param>
    public static AssetReferenceGameObject? GetConstructView(ConstructViewData[] views, Timestamp end, Duration duration, out Timestamp? nextUpdate)
    {
        nextUpdate = null;
        if (end.IsNull)
            return null;
        float worked = end.Passed ? 1 : (duration - end.TimeLeft) / duration;
        var current = views.Where(view => view.progress <= worked).MaxBy(view => view.progress);
        var next = views.Where(view => view.progress > worked).MinBy(view => view.progress);
        // A model with the progress 1 needs no update of its own: the caller updates anyway when the construction ends.
        // The time is rounded up. Otherwise, the caller would update one second too early and still get the old model.
        if (next is { progress: < 1 })
            nextUpdate = end - duration + Duration.Seconds((int)MathF.Ceiling(duration.value * MathF.Max(next.progress, 0)));
        return current?.view;
    }
}

public sealed class ConstructViewData
{
    /// <summary>The progress of the construction from which this model is shown, from 0 to 1.</summary>
    public float progress;

    public AssetReferenceGameObject view = new();
}
