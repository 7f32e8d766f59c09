/*
 * Shows the profile's cash in the rolling counter of its base class.
 */
namespace Corvane.Gui;

public sealed class CashCount() : InventoryCountWidget("cash", 176)
{
    protected override int Amount => Module.cash;
}
