using Corvane.Modules;

namespace Corvane;

/// <summary>How fast the player can make an item with all that is on sale by now.</summary>
public sealed class ItemProductionData
{
    /// <summary>Time of one run.</summary>
    public Duration duration { get; }

    /// <summary>Units that one run gives.</summary>
    public int amount { get; } = 1;

    /// <summary>Runs that one building does side by side.</summary>
    public int queue { get; } = 1;

    /// <summary>Buildings or planes that work side by side.</summary>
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

    /// <summary>An item of which no building is on sale yet can't be made: that takes for ever.</summary>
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

    /// <summary>How many of the buildings that make the item may be bought by now.</summary>
    public static int GetProductionBuildingLimit(this ItemData item) =>
        ItemsMap.Instance.GetProductionBuilding(item.itemId, out _) is { } building && ShopData.Instance.GetAvailableItem(building) is IShopItem offer
            ? offer.CurrentLimit
            : 0;
}
