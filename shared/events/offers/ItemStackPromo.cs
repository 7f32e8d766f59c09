namespace Corvane;

/// <summary>A part of an offer.</summary>
public struct ItemStackPromo
{
    public ItemStack item;

    /// <summary>What the price usually buys; 0 when that isn't shown.</summary>
    public int oldAmount;

    public readonly bool Exists => item.exists;
    public readonly int Amount => item.amount;
}

/// <summary>Finds the parts of an offer. Empty ones don't count.</summary>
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
