using Corvane.Spending;

namespace Corvane.Town;

/// <summary>A building in the town where the player gets items or does tasks.</summary>
/// <param name="type">The type of building, which determines the name that the player sees. Null for no name.</param>
public sealed class TownOrigin<T>(CityBuildingType? type = null) : Origin where T : CityBuildingBehaviour
{
    /// <summary>Whether the player can use the building. Always true while another scene is open and the town isn't loaded.</summary>
    public override bool IsOpen => GameScenePlayerCity.Get() is not { } city || city.GetSlot<T>() is { Interactable: true };

    public override LString? GetName(ItemId item) => GameData.All<CityBuildingSlotData>().FirstOrDefault(building => building.buildingType == type)?.caption;

    public override Task Show(ItemStack stack, bool needTap) => ItemFinderUtils.ShowCityBuilding<T>(needTap);
}
