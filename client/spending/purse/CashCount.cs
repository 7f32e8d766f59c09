using Corvane.Gui.Shell;

namespace Corvane.Gui.Spending;

public sealed class CashCount() : BankCount("cash", 236, BankType.Cash)
{
    protected override ItemStack TargetStack => ItemStack.Cash(1);

    protected override int Amount => FakeInventory.Cash;
}
