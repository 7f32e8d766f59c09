namespace Corvane;

/// <summary>Stacks that serve as keys when amounts are added up in an <see cref="ItemStackCollection"/>.</summary>
public static class ItemStackCurrency
{
    public static readonly ItemStack Money = ItemStack.Money(1);
}
