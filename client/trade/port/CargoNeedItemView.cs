namespace Corvane.Gui.Trade;

/// <summary>A crate for an item that the ship requires. The crate closes when the item has been loaded.</summary>
public sealed class CargoNeedItemView : UIComponent, IDataView<CargoportItem>
{
    /// <summary>The maximum number of pieces that fall into the crate when it is loaded.</summary>
    const int MostPieces = 5;

    /// <summary>The picture of the crate. Null while the crate isn't visible.</summary>
    Crate? _crate;
    CargoportItem _item;

    public CargoNeedItemView() => Rect.Size = new(CargoportShipView.CrateWidth);

    public Action<CargoNeedItemView>? Clicked { get; init; }

    /// <summary>Returns how many pieces of the same item the previous crates still need. The player's items are counted for those crates first.</summary>
    public required Func<CargoNeedItemView, int> CountBefore { get; init; }

    /// <summary>Whether the tooltip for loading is open above the crate.</summary>
    public bool IsChosen { set => _crate?.IsChosen = value; }

    /// <summary>Shows the required item. If it has been loaded since the last call, the player sees it falling into the crate.</summary>
    public void SetData(CargoportItem item)
    {
        var before = _item;
        _item = item;
        if (_crate == null || !item.item.Equals(before.item))
            ReplaceCrate();
        else if (item.done && !before.done)
            _crate.Fill(Math.Min(item.item.amount, MostPieces)).OnEnd(_ => SoundConfig.C.cargoportFillContainerFinishEvent.PlayOnceInUI());
        ShowCount();
    }

    protected override void OnEnable() => OwnWhileEnabled(Inventory.Follow(ShowCount));

    /// <summary>Destroys the picture. When the screen opens again, <see cref="SetData"/> creates a new one, without an animation.</summary>
    protected override void OnDisable() => Utils.Take(ref _crate).DestroyObject();

    void ReplaceCrate()
    {
        _crate.DestroyObject();
        _crate = Object.AddChild(new Crate(_item.item.GetIcon(), CargoportShipView.CrateWidth) { Clicked = () => Clicked?.Invoke(this) });
        if (_item.done)
            _crate.Close();
    }

    /// <summary>Shows how many pieces the player has for this crate, unless it is already loaded.</summary>
    void ShowCount()
    {
        if (!_item.done)
            _crate?.ShowNeed(Math.Max(0, Inventory.InstanceReadonly.Count(_item.item) - CountBefore(this)), _item.item.amount);
    }
}
