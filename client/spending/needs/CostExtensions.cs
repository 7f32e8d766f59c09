namespace Corvane.Gui.Spending;

/// <summary>Shows costs on the buttons that pay for them.</summary>
public static class CostExtensions
{
    /// <summary>Colours the button: purple for diamonds, otherwise green. If the player can't pay, it is cream.</summary>
    public static void SetToneFor(this BlockButton button, IReadOnlyCollection<ItemStack> cost)
    {
        var usualTone = cost.Any(stack => stack.IsCurrency(CurrencyType.Cash)) ? Tone.Plum : Tone.Leaf;
        button.Tone = Inventory.InstanceReadonly.Enough(cost) ? usualTone : Tone.Milk;
    }

    /// <summary>Shows the price in coins or diamonds on the button. The price is red if the player can't afford it.</summary>
    /// <returns>The rest of the cost, which the caller must show beside the button.</returns>
    public static ItemStack[] ShowCost(this BlockButton button, IReadOnlyCollection<ItemStack> cost)
    {
        button.SetToneFor(cost);
        ItemStack[] stacks = [.. cost];
        int priceIndex = Array.FindIndex(stacks, stack => stack.IsCurrency(CurrencyType.Money) || stack.IsCurrency(CurrencyType.Cash));
        ItemStack? price = priceIndex < 0 ? null : stacks[priceIndex];
        button.Icon = price?.GetIcon();
        button.Price = price is { amount: var amount } ? $"{amount:N0}" : "";
        button.IsTooExpensive = price is { } needed && !Inventory.InstanceReadonly.Enough(needed);
        return [.. stacks.Where((_, index) => index != priceIndex)];
    }
}
