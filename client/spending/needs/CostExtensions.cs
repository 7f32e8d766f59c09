namespace Corvane.Gui.Spending;

/// <summary>Shows costs on the buttons that pay for them.</summary>
public static class CostExtensions
{
    /// <summary>Sets the button's colour. It is pale if the player lacks something, but a click still works and offers what is missing.</summary>
    public static void SetToneFor(this BlockButton button, IReadOnlyCollection<ItemStack> cost) =>
        button.Tone = !Inventory.InstanceReadonly.Enough(cost) ? Tone.Milk : cost.Any(stack => stack.IsCurrency(CurrencyType.Cash)) ? Tone.Plum : Tone.Leaf;

    /// <summary>Shows the price in coins or diamonds on the button. The price is red if the player can't afford it.</summary>
    /// <returns>The rest of the cost, which the caller must show beside the button.</returns>
    public static ItemStack[] ShowCost(this BlockButton button, IReadOnlyCollection<ItemStack> cost)
    {
        button.SetToneFor(cost);
        List<ItemStack> others = [.. cost];
        int price = others.FindIndex(stack => stack.IsCurrency(CurrencyType.Money) || stack.IsCurrency(CurrencyType.Cash));
        var paid = price < 0 ? ItemStack.None : others[price];
        button.Icon = price < 0 ? null : paid.GetIcon();
        button.Price = price < 0 ? "" : $"{paid.amount:N0}";
        button.IsTooExpensive = price >= 0 && !Inventory.InstanceReadonly.Enough(paid);
        if (price >= 0)
            others.RemoveAt(price);
        return [.. others];
    }
}
