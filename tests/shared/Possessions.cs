using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Reads what the current player owns. Tests compare it before and after an action.</summary>
static class Possessions
{
    /// <summary>Returns everything in the wallet, chests to open, population and prosperity.</summary>
    public static ItemStack[] Read()
    {
        var (inventory, city) = (Inventory.InstanceReadonly, PlayerCity.InstanceReadonly);
        return
        [
            ItemStack.Experience(inventory.experience), ItemStack.Population(city.population), ItemStack.Prosperity(city.prosperity),
            .. Enum.GetValues<CurrencyType>().Where(type => type != CurrencyType.None).Select(type => ItemStack.Currency(type, inventory.currency[type].Count)),
            .. inventory.items.Select(pair => new ItemStack(ItemStackExtensions.GetStackType(pair.Key), pair.Value, pair.Key.itemId)),
            .. inventory.eventCostItems.Select(pair => ItemStack.EventCostItem(pair.Key, pair.Value.Count)),
            .. inventory.avatars.Select(id => new ItemStack(StackType.AvatarItem, 1, id)),
            .. inventory.pendingChests.Where(pending => pending.chest != null).Select(pending => ItemStack.Chest(pending.chest!, 1)),
        ];
    }

    /// <summary>Returns what was taken and added, such as "Money -20, wheat +3", in alphabetical order.</summary>
    public static string DescribeChanges(IEnumerable<ItemStack> taken, IEnumerable<ItemStack> added) => string.Join(", ",
        from change in taken.Select(stack => (stack, amount: -stack.amount)).Concat(added.Select(stack => (stack, stack.amount)))
        group change.amount by GetName(change.stack) into changes
        where changes.Sum() != 0
        orderby changes.Key
        select $"{changes.Key} {changes.Sum():+#;-#}");

    static string GetName(ItemStack stack) => stack switch
    {
        { stackType: StackType.Currency } => $"{(CurrencyType)stack.index}",
        { itemId: not ItemId.None } => GameData.Get<GameItem>(stack.itemId)!.name,
        _ => $"{stack.stackType}",
    };
}
