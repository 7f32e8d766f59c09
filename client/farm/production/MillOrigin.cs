using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Farm;

/// <summary>What mills make of whatever is put into them.</summary>
public sealed class MillOrigin : Origin
{
    public MillOrigin() => Source = ItemSource.Manufacture;

    public override LString? GetName(ItemId item) => ItemsMap.Instance.GetManufactureBuilding(item)?.caption;

    public override Task Show(ItemStack stack, bool needTap) => ItemFinderUtils.ShowPlayerBuilding(
        stack.item is { } item ? ItemsMap.Instance.GetManufactureBuilding(item.itemId) : Manufacture.InstanceReadonly.buildings.Values.Select(mill => mill.Data).Random(), needTap);
}
