using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>What something costs, on the button that pays for it.</summary>
public static class CostExtensions
{
    /// <summary>Shows the coins or diamonds. A pale button has too high a price.</summary>
    /// <returns>What else it costs, to be shown beside it.</returns>
    public static ItemStack[] ShowCost(this BlockButton button, IEnumerable<ItemStack> cost)
    {
        List<ItemStack> others = [.. cost];
        int price = others.FindIndex(stack => stack.IsCurrency(CurrencyType.Money) || stack.IsCurrency(CurrencyType.Cash));
        var paid = price < 0 ? ItemStack.None : others[price];
        button.Icon = price < 0 ? null : paid.GetIcon();
        button.Price = price < 0 ? "" : $"{paid.amount:N0}";
        button.Tone = price >= 0 && !Inventory.InstanceReadonly.Enough(paid) ? Tone.Milk : paid.IsCurrency(CurrencyType.Cash) ? Tone.Plum : Tone.Leaf;
        if (price >= 0)
            others.RemoveAt(price);
        return [.. others];
    }
}
