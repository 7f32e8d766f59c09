namespace Corvane.Gui.Trade;

/// <summary>A crate with an award that the ship has brought. A click or a drag over the crate collects the award.</summary>
public sealed class CargoRewardItem : UIComponent, IDataView<CargoRewardItem.Data>
{
    Crate? _crate;

    public CargoRewardItem() => Rect.Size = new(CargoportShipView.CrateWidth);

    /// <summary>An award that a ship has brought.</summary>
    /// <param name="Stack">The award. Its amount is 0 when it has been collected.</param>
    public readonly record struct Data(ItemStack Stack, int SlotId, CargoportShipView Ship);

    /// <summary>The award. Only available after <see cref="SetData"/> was called.</summary>
    public Data Reward { get; private set; }

    public void SetData(Data reward)
    {
        Reward = reward;
        _crate.DestroyObject();
        _crate = Object.AddChild(new Crate(reward.Stack.GetIcon(), CargoportShipView.CrateWidth) { Clicked = () => Reward.Ship.TakeIfRoom(this) });
        _crate.ShowAmount(reward.Stack.amount);
    }

    /// <summary>Shows the crate empty, because the award is flying to its counter.</summary>
    public void Hide() => _crate!.ShowAmount(0);
}
