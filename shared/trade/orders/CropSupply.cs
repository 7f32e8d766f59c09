using Corvane.Modules;

namespace Corvane;

/// <summary>What the player's farm can grow and store. The subclasses of <see cref="StorageOrderGenerator"/> choose their crops from it.</summary>
static class CropSupply
{
    /// <summary>The room in the barn, including the player's perks.</summary>
    public static int FreeRoom => Math.Max(0, Inventory.InstanceReadonly.storageLimit - Inventory.InstanceReadonly.storage);

    public static int CountFields() => PlayerMap.InstanceReadonly.objects.CountOf(GlobalConfigs.Instance.entities.field.itemId);

    /// <summary>Returns the crops that the player can sow, sorted by the level at which they become available.</summary>
    public static List<RecipeData> GetCrops() =>
        [.. GlobalConfigs.Instance.entities.field.recipes!.elements.Where(recipe => recipe.CanUse).OrderBy(recipe => recipe.level)];

    /// <summary>Returns the items that the player harvests from crops.</summary>
    public static IEnumerable<ItemData> ItemsOf(IEnumerable<RecipeData> crops) =>
        crops.SelectMany(crop => crop.rewards).Select(reward => reward.item).OfType<ItemData>();

    /// <summary>Returns a stack of each item, all with the same amount.</summary>
    public static ItemStack[] StacksOf(IEnumerable<ItemData> items, int amount) => [.. items.Select(item => ItemStack.Item(item, amount))];
}
