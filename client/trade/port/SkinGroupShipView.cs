using Corvane.Town;

namespace Corvane.Trade;

/// <summary>A berth of the port, with the looks of its ship. Until the player has that ship, it lies there only while they look at what it can wear.</summary>
public sealed class SkinGroupShipView : SkinGroupView
{
    ShipCargo.Models _cargo;

    /// <param name="berth">Where the ship lies, and how it comes and goes.</param>
    /// <param name="index">Its place in the port. Each has looks of its own.</param>
    public SkinGroupShipView(LandData.Berth berth, int index)
    {
        skinGroupIndex = index;
        ShipView = new(berth);
        With = [ShipView];
    }

    public PortShipView ShipView { get; }

    public bool IsAvailbale { get; private set; }

    public void SetAvailable() => IsAvailbale = true;

    /// <summary>It may be away for hours.</summary>
    public override void OnSkinScreenOpen()
    {
        if (IsAvailbale)
            ShipView.ComeToQuay();
    }

    public override async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        if (!await base.LoadView(reference) || View is not { } ship)
            return false;
        ShipView.SetModel(ship, new(_cargo));
        if (!IsAvailbale)
            ShipView.ComeToQuay();
        return true;
    }

    protected override async Task<SceneObject?> Build(string name)
    {
        if (name != "")
            _cargo = await ShipCargo.LoadModels();
        return await base.Build(name);
    }

    protected override AssetReferenceGameObject GetViewRef() => IsAvailbale ? base.GetViewRef() : new();
}
