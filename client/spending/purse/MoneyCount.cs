using Corvane.Gui.Shell;

namespace Corvane.Gui.Spending;

public sealed class MoneyCount() : BankCount("money", Width, BankType.Money)
{
    public const float Width = 258;

    protected override ItemStack TargetStack => ItemStack.Money(1);

    protected override int Amount => FakeInventory.Money;
}
