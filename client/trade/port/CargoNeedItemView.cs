namespace Corvane.Gui.Trade;

/// <summary>A crate for an item that the ship requires. The crate closes when the item has been loaded.</summary>
public sealed class CargoNeedItemView : UIComponent, IDataView<CargoportItem>
{
    /// <summary>The maximum number of pieces that fall into the crate when it is loaded.</summary>
    const int MostPieces = 5;

    Crate? _crate;
    CargoportItem _item;

    /// <summary>Whether the crate was open at the last update, because it wasn't loaded yet.</summary>
    bool _wasOpen;

    public CargoNeedItemView() => Rect.Size = new(CargoportShipView.CrateWidth);

    public Action<CargoNeedItemView>? Clicked { get; init; }

    /// <summary>Returns how many pieces of the same item the previous crates still need. The player's items are counted for those crates first.</summary>
    public required Func<CargoNeedItemView, int> CountBefore { get; init; }

    /// <summary>Whether the tooltip for loading is open above the crate.</summary>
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

    /// <summary>Destroys the picture of the crate. A new one shows the current state without an animation when the screen opens again.</summary>
    protected override void OnDisable() => Utils.Take(ref _crate).DestroyObject();

    void ShowCount()
    {
        if (!_item.done)
            _crate?.ShowNeed(Math.Max(0, Inventory.InstanceReadonly.Count(_item.item) - CountBefore(this)), _item.item.amount);
    }
}
