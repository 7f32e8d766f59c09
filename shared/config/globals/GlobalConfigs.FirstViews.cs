namespace Corvane;

// What the client loads before the login, so that the world appears without delay.
public partial class GlobalConfigs
{
    /// <summary>Returns the names of the models that a new player sees first. Each is listed once.</summary>
    public IEnumerable<string> GetFirstViews()
    {
        var onFarm = homeScene.initialMap.Select(placed => placed.entityData.view);
        var inTown = CityData.Instance.GetSlots(district: 0)
            .Where(slot => slot is { initialLevel: > 0, hideIfAnyDependence: false })
            .Select(slot => slot.SlotData?.mainView);
        // Meylin greets new players, and the scooter delivers their first order.
        AssetReferenceGameObject?[] views = [movables.vespa.view, characters.meylin.view, .. onFarm, .. inTown];
        return views.Where(view => !view.IsNull()).Select(view => view!.guid).Distinct();
    }
}
