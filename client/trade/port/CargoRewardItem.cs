using Corvane.Kit;

namespace Corvane.Gui.Trade;

/// <summary>A crate that the ship has brought back. A click or a sweep takes out what is in it.</summary>
public sealed class CargoRewardItem : UIComponent, IDataView<CargoRewardItem.Data>
{
    Crate? _crate;

    public CargoRewardItem() => Rect.Size = new(CargoportShipView.CrateWidth);

    /// <param name="Stack">Nothing once it is taken.</param>
    /// <param name="SlotId">Its place among the rewards.</param>
    /// <param name="Ship">That brought it.</param>
    public readonly record struct Data(ItemStack Stack, int SlotId, CargoportShipView Ship);

    /// <summary>It was given some.</summary>
    public Data Reward { get; private set; }

    public void SetData(Data reward)
    {
        Reward = reward;
        _crate.DestroyObject();
        _crate = Object.AddChild(new Crate(reward.Stack.GetIcon(), CargoportShipView.CrateWidth) { Clicked = () => Reward.Ship.Take(this).Forget() });
        _crate.ShowAmount(reward.Stack.amount);
    }

    /// <summary>What was in it is on its way.</summary>
    public void Hide() => _crate!.ShowAmount(0);
}
