using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Spending;

/// <summary>What something costs, on the button that pays for it.</summary>
public static class CostExtensions
{
    /// <summary>The button is pale while something is missing. It can be pressed all the same, and leads to that.</summary>
    public static void SetToneFor(this BlockButton button, IReadOnlyCollection<ItemStack> cost) =>
        button.Tone = !Inventory.InstanceReadonly.Enough(cost) ? Tone.Milk : cost.Any(stack => stack.IsCurrency(CurrencyType.Cash)) ? Tone.Plum : Tone.Leaf;

    /// <summary>Shows the coins or diamonds, red if the player has fewer.</summary>
    /// <returns>What else it costs, to be shown beside it.</returns>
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
