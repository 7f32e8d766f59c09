namespace Corvane;

/// <summary>Stacks that identify a currency, for example to look up its total in an <see cref="ItemStackCollection"/>.</summary>
public static class ItemStackCurrency
{
    public static readonly ItemStack Money = ItemStack.Money(1);
}
