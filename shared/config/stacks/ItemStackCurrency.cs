namespace Corvane;

/// <summary>Unit stacks under which amounts are summed.</summary>
public static class ItemStackCurrency
{
    public static readonly ItemStack Money = ItemStack.Money(1);
}
