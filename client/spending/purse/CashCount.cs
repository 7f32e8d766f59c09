/*
 * Shows the player's diamonds from FakeInventory; a click opens the diamond bank.
 */
using Corvane.Gui.Shell;

namespace Corvane.Gui.Spending;

public sealed class CashCount() : BankCount("cash", Width, BankType.Cash)
{
    /// <summary>
    /// In UI units; PurseScreen includes it in PurseWidth.
    /// </summary>
    public const float Width = 236;

    protected override ItemStack TargetStack => ItemStack.Cash(1);

    protected override int Amount => FakeInventory.Cash;
}
