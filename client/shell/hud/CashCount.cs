/*
 * Supplies the base counter with the amount of cash, either the real one or the one without flying
 * rewards.
 */
namespace Corvane.Gui.Shell;

public sealed class CashCount : InventoryCountWidget
{
    public CashCount() : base("cash", 236) => Bank = BankType.Cash;

    /// <summary>Counts also what still flies here.</summary>
    public bool ShowReal { get; init; }

    protected override ItemStack TargetStack => ItemStack.Cash(1);

    protected override int Amount => ShowReal ? Module.cash : FakeInventory.Cash;
}
