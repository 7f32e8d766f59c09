using Corvane.Gui.Shell;

namespace Corvane.Gui.Spending;

public sealed class MoneyCount() : BankCount("money", 258, BankType.Money)
{
    protected override ItemStack TargetStack => ItemStack.Money(1);

    protected override int Amount => FakeInventory.Money;
}
