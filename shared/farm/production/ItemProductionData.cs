using Corvane.Modules;

namespace Corvane;

/// <summary>Estimates how fast the player can make an item, using all buildings, animals and planes that are available at present.</summary>
public sealed class ItemProductionData
{
    /// <summary>The duration of one recipe that makes the item, or of one flight that brings it. Zero for items from other sources.</summary>
    public Duration duration { get; private set; }

    /// <summary>The number of items that one recipe or flight yields. For flights, this is an estimate, because some don't bring the item.</summary>
    public int amount { get; private set; } = 1;

    /// <summary>The maximum number of animals in one pen, which all produce at the same time. 1 for items that don't come from animals.</summary>
    public int queue { get; private set; } = 1;

    /// <summary>The number of buildings that the player can own at present to produce the item. For items from islands, the number of planes.</summary>
    public int count { get; private set; } = 1;

    public ItemProductionData(ItemData item)
    {
        switch (ItemsMap.Instance.GetSource(item.itemId))
        {
            case ItemSource.Factory or ItemSource.Field or ItemSource.Tree or ItemSource.Animals:
                EstimateBuildings(item);
                break;
            case ItemSource.Hydroplane:
                EstimatePlanes(item);
                break;
        }
    }

    /// <summary>Returns how long it takes to make an amount of the item, or <see cref="Duration.Maximum"/> if the player can't own its building yet.</summary>
    /// <remarks>Returns zero for items that come neither from a recipe nor from an island, such as feed, because their production isn't estimated.</remarks>
    public Duration GetDuration(int itemAmount)
    {
        if (duration.IsZero)
            return Duration.Zero;
        // In one round, all buildings or planes work once at the same time.
        int perRound = queue * count * amount;
        if (perRound < 1)
            return Duration.Maximum;
        long rounds = (long)MathF.Ceiling((float)itemAmount / perRound);
        return Duration.Seconds((int)Math.Min(duration.value * rounds, int.MaxValue));
    }

    void EstimateBuildings(ItemData item)
    {
        if (ItemsMap.Instance.GetProductionBuilding(item.itemId, out var recipe) is not { } building)
            return;
        duration = Recipes.InstanceReadonly.GetDuration(recipe!, Timestamp.Null);
        amount = recipe!.rewards.Where(stack => stack.itemId == item.itemId).Sum(stack => stack.amount);
        queue = recipe.owner is AnimalsRecipesData house ? house.MaxSlotCount : 1;
        // The architecture bureau only asks for what the player's buildings can make. So there is at least one, even if the shop doesn't offer it.
        count = building.GetShopLimit() ?? 1;
    }

    void EstimatePlanes(ItemData item)
    {
        if (HydroplaneData.Instance.GetIsland(item, out int delivered) is not { } island)
            return;
        duration = island.deliveryTime;
        amount = delivered;
        count = (int)HydroplaneData.Instance.planesCountByLevel.GetAtLevel(Inventory.InstanceReadonly.level);
    }
}

public static class ItemDataExtensions
{
    /// <summary>Returns how long the player would take to make an amount of the item with everything that is available at present.</summary>
    /// <remarks>The architecture bureau uses this to avoid orders that take the player too long.</remarks>
    public static Duration GetCurrentDuration(this ItemData item, int amount) => new ItemProductionData(item).GetDuration(amount);

    /// <summary>Returns how many buildings the player can own at present that produce the item. 0 if the shop offers none.</summary>
    public static int GetProductionBuildingLimit(this ItemData item) =>
        ItemsMap.Instance.GetProductionBuilding(item.itemId, out _)?.GetShopLimit() ?? 0;

    /// <summary>Returns how many buildings of this kind the player can own at present, or null if the shop doesn't offer them.</summary>
    internal static int? GetShopLimit(this ProductionBuildingData building) => (ShopData.Instance.GetAvailableItem(building) as IShopItem)?.CurrentLimit;
}
