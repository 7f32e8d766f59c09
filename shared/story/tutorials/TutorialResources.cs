using Corvane.Modules;

namespace Corvane;

/// <summary>The items that a tutorial requires or gives as a reward. Rewards consist only of <see cref="items"/>.</summary>
public class TutorialResources
{
    public TutorialId id;

    /// <summary>Whether the player receives all <see cref="items"/>, even those already owned. Otherwise, only missing ones are added.</summary>
    public bool alwaysAdd;

    public ItemStack[] items = [];

    /// <summary>The farm buildings that the player should buy during the tutorial. Their prices are added to <see cref="items"/>.</summary>
    public PlayerEntityData[] entities = [];

    /// <summary>The town buildings to build during the tutorial. The prices of those not yet begun are added to <see cref="items"/>.</summary>
    public CityBuildingSlotData[] buildings = [];

    /// <summary>Returns the prices of the buildings that the player still has to buy.</summary>
    internal IEnumerable<ItemStack> GetPrices() => GetFarmPrices().Concat(GetTownPrices());

    /// <summary>Returns the price of one more building of each kind. The farm can have several, so those that the player already owns don't matter.</summary>
    IEnumerable<ItemStack> GetFarmPrices()
    {
        const int NextInstance = -1; // The building that the player would place next.
        return entities.SelectMany(entity => entity.GetPerInstanceData(NextInstance).shopCost);
    }

    /// <summary>Returns the prices of the town buildings that aren't begun.</summary>
    IEnumerable<ItemStack> GetTownPrices() => buildings.Where(building => !IsBegun(building)).SelectMany(building => building.levels[0].cost);

    static bool IsBegun(CityBuildingSlotData building) =>
        PlayerCity.InstanceReadonly.slots.GetBuilding(building, out _) is { IsBuilt: true } or { BuildInProgress: true };
}
