using Corvane.Modules;

namespace Corvane;

/// <summary>Estimates how fast the player can make an item, using all buildings, animals and planes that are available at present.</summary>
public sealed class ItemProductionData
{
    /// <summary>The duration of one recipe that makes the item, or of one flight that brings it. Zero for items from other sources.</summary>
    public Duration duration { get; }

    /// <summary>The number of items that one recipe or flight yields. For flights, this is only an estimate.</summary>
    public int amount { get; } = 1;

    /// <summary>The maximum number of animals in one pen, which all produce at the same time. 1 for items that don't come from animals.</summary>
    public int queue { get; } = 1;

    /// <summary>The number of buildings that the player can own at present to produce the item. For items from islands, the number of planes.</summary>
    public int count { get; } = 1;

    public ItemProductionData(ItemData item)
    {
        switch (ItemsMap.Instance.GetSource(item.itemId))
        {
            case ItemSource.Factory or ItemSource.Field or ItemSource.Tree or ItemSource.Animals
                when ItemsMap.Instance.GetProductionBuilding(item.itemId, out var recipe) is { } building:
                duration = Recipes.InstanceReadonly.GetDuration(recipe!, Timestamp.Null);
                amount = recipe!.rewards.Where(stack => stack.itemId == item.itemId).Sum(stack => stack.amount);
                queue = recipe.owner is AnimalsRecipesData house ? house.MaxSlotCount : 1;
                count = (ShopData.Instance.GetAvailableItem(building) as IShopItem)?.CurrentLimit ?? 1;
                break;
            case ItemSource.Hydroplane when HydroplaneData.Instance!.GetIsland(item, out int delivered) is { } island:
                duration = island.deliveryTime;
                amount = delivered;
                count = (int)HydroplaneData.Instance.planesCountByLevel.GetAtLevel(Inventory.InstanceReadonly.level);
                break;
        }
    }

    /// <summary>Returns how long it takes to make an amount of the item, or <see cref="Duration.Maximum"/> if the player can't own its building yet.</summary>
    public Duration GetDuration(int itemAmount)
    {
        if (duration.IsZero)
            return Duration.Zero;
        int perRun = queue * count * amount;
        if (perRun < 1)
            return Duration.Maximum;
        long seconds = duration.value * (long)MathF.Ceiling((float)itemAmount / perRun);
        return Duration.Seconds((int)Math.Min(seconds, int.MaxValue));
    }
}

public static class ItemDataExtensions
{
    public static Duration GetCurrentDuration(this ItemData item, int amount) => new ItemProductionData(item).GetDuration(amount);

    /// <summary>Returns how many buildings the player can own at present that produce the item.</summary>
    public static int GetProductionBuildingLimit(this ItemData item) =>
        ItemsMap.Instance.GetProductionBuilding(item.itemId, out _) is { } building && ShopData.Instance.GetAvailableItem(building) is IShopItem offer
            ? offer.CurrentLimit
            : 0;
}
