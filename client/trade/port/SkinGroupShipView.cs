using Corvane.Town;

namespace Corvane.Trade;

/// <summary>A berth of the port, with the looks of its ship. It stays empty until the player has that ship.</summary>
public sealed class SkinGroupShipView : SkinGroupView
{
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
        if (!IsAvailbale)
            return false;
        var models = await ShipCargo.LoadModels();
        if (IsDestroyed || !await base.LoadView(reference) || View is not { } ship)
            return false;
        ShipView.SetModel(ship, new(models));
        return true;
    }
}
