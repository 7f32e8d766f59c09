using Corvane.Spending;

namespace Corvane.Farm;

/// <summary>Leads the player to a feed mill if they need something that feed mills produce.</summary>
public sealed class MillOrigin : Origin
{
    public MillOrigin() => Source = ItemSource.Manufacture;

    public override LString? GetName(ItemId item) => ItemsMap.Instance.GetManufactureBuilding(item)?.caption;

    public override Task Show(ItemStack stack, bool needTap) => ItemFinderUtils.ShowPlayerBuilding(
        stack.item is { } item
            ? ItemsMap.Instance.GetManufactureBuilding(item.itemId)
            : Manufacture.InstanceReadonly.buildings.Values.Select(mill => mill.Data).Random(),
        needTap);
}
