/*
 * Shows FakeInventory.Money directly, bypassing ResourceCount's item lookup and its clamp to zero.
 */
namespace Corvane.Gui.Shell;

public sealed class MoneyCount : ResourceCount
{
    public MoneyCount() : base(ItemStack.Money(1), 258) => Bank = BankType.Money;

    protected override int Amount => FakeInventory.Money;
}
