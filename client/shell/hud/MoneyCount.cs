namespace Corvane.Gui.Shell;

public sealed class MoneyCount() : ResourceCount(ItemStack.Money(1), 222)
{
    protected override int Amount => FakeInventory.Money;
}
