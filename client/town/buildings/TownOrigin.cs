using Corvane.Spending;

namespace Corvane.Town;

/// <summary>A building of the town that gives something, or where something is done.</summary>
/// <param name="type">Tells players its name.</param>
public sealed class TownOrigin<T>(CityBuildingType? type = null) : Origin where T : CityBuildingBehaviour
{
    /// <summary>Elsewhere nobody can tell; the player sees it at home.</summary>
    public override bool IsOpen => GameScenePlayerCity.Get() is not { } city || city.GetSlot<T>() is { Interactable: true };

    public override LString? GetName(ItemId item) => GameData.All<CityBuildingSlotData>().FirstOrDefault(building => building.buildingType == type)?.caption;

    public override Task Show(ItemStack stack, bool needTap) => ItemFinderUtils.ShowCityBuilding<T>(needTap);
}
