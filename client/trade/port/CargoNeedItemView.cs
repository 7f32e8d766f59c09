using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Trade;

/// <summary>A crate on the quay for a good that the ship wants. Loaded, it is shut.</summary>
public sealed class CargoNeedItemView : UIComponent, IDataView<CargoportItem>
{
    /// <summary>So many pieces fall into the crate at most.</summary>
    const int MostPieces = 5;

    Crate? _crate;
    CargoportItem _item;

    /// <summary>It was empty when the player last saw it.</summary>
    bool _wasOpen;

    public CargoNeedItemView() => Rect.Size = new(CargoportShipView.CrateWidth);

    public Action<CargoNeedItemView>? Clicked { get; init; }

    /// <summary>So many pieces of its good go into the crates before it.</summary>
    public required Func<CargoNeedItemView, int> CountBefore { get; init; }

    /// <summary>The load bubble is open over it.</summary>
    public bool IsChosen { set => _crate?.IsChosen = value; }

    public void SetData(CargoportItem item)
    {
        bool isSame = _crate != null && item.item.Equals(_item.item);
        _item = item;
        if (!isSame)
        {
            _crate.DestroyObject();
            _crate = Object.AddChild(new Crate(item.item.GetIcon(), CargoportShipView.CrateWidth) { Clicked = () => Clicked?.Invoke(this) });
        }
        if (!item.done)
            ShowCount();
        else if (isSame && _wasOpen)
            _crate!.Fill(Math.Min(item.item.amount, MostPieces), () => SoundConfig.C.cargoportFillContainerFinishEvent.PlayOnceInUI());
        else if (!isSame)
            _crate!.Close();
        _wasOpen = !item.done;
    }

    protected override void OnEnable() => OwnWhileEnabled(Inventory.Follow(ShowCount));

    /// <summary>What is loaded before the player's eyes is animated; the rest is as it is.</summary>
    protected override void OnDisable()
    {
        _crate.DestroyObject();
        _crate = null;
    }

    void ShowCount()
    {
        if (!_item.done)
            _crate?.ShowNeed(Math.Max(0, Inventory.InstanceReadonly.Count(_item.item) - CountBefore(this)), _item.item.amount);
    }
}
