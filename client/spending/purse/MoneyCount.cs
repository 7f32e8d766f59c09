using Corvane.Gui.Shell;

namespace Corvane.Gui.Spending;

/// <summary>The counter of the player's coins, without those that are still flying to it. A click opens the bank.</summary>
public sealed class MoneyCount() : BankCount("money", Width, BankType.Money)
{
    /// <summary>The width in UI units. Screens need it to place other things beside the counter.</summary>
    public const float Width = 258;

    protected override ItemStack TargetStack => ItemStack.Money(1);

    protected override int Amount => FakeInventory.Money;
}
