/*
 * Shows the profile's money in the rolling counter of its base class.
 */
namespace Corvane.Gui;

public sealed class MoneyCount() : InventoryCountWidget("money", 222)
{
    protected override int Amount => Module.money;
}
