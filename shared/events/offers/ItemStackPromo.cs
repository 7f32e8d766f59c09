namespace Corvane;

/// <summary>An item or currency that an offer contains.</summary>
public struct ItemStackPromo
{
    public ItemStack item;

    /// <summary>The amount that players usually get for the same price. It is shown crossed out, or not at all if it is 0.</summary>
    public int oldAmount;

    public readonly bool Exists => item.exists;
    public readonly int Amount => item.amount;
}

/// <summary>Finds certain items among the contents of an offer. Empty stacks are ignored.</summary>
public static class ItemStackPromoExt
{
    public static ItemStackPromo Get(this IEnumerable<ItemStackPromo> list, StackType type) =>
        list.FirstOrDefault(part => part.Exists && part.item.stackType == type);

    public static ItemStackPromo Get(this IEnumerable<ItemStackPromo> list, CurrencyType type) =>
        list.FirstOrDefault(part => part.Exists && part.item.IsCurrency(type));

    public static ItemStackPromo Get(this IEnumerable<ItemStackPromo> list, ItemId id) =>
        list.FirstOrDefault(part => part.Exists && part.item.stackType == StackType.Item && part.item.itemId == id);

    public static IEnumerable<ItemStackPromo> Items(this IEnumerable<ItemStackPromo> list, IEnumerable<StackType> types) =>
        list.Where(part => part.Exists && types.Contains(part.item.stackType));

    public static IEnumerable<ItemStackPromo> Items(this IEnumerable<ItemStackPromo> list, StackType type) => list.Items([type]);
}
