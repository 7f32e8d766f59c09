using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>A berth of the port, with the skins of its ship. A ship that the player doesn't have yet is visible only while a skin is tried on.</summary>
public sealed class SkinGroupShipView : SkinGroupView
{
    /// <summary>The models of the cargo. <see cref="Build"/> loads them before the ship, so they are available when the ship has loaded.</summary>
    ShipCargo.Models _cargo;

    /// <param name="berth">The position of the ship, and the paths on which it comes and goes.</param>
    /// <param name="index">The index of the berth, which is also that of its skin group.</param>
    public SkinGroupShipView(LandData.Berth berth, int index)
    {
        skinGroupIndex = index;
        ShipView = new(berth);
        With = [ShipView];
    }

    public PortShipView ShipView { get; }

    /// <summary>Whether the player has the ship.</summary>
    public bool IsAvailbale { get; private set; }

    public void SetAvailable() => IsAvailbale = true;

    /// <summary>Moves the ship to the quay, so that the player can see its skins even during a journey.</summary>
    public override void OnSkinScreenOpen()
    {
        if (IsAvailbale)
            ShipView.ComeToQuay();
    }

    public override async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        bool isReplaced = await base.LoadView(reference);
        if (!isReplaced || View is not { } ship)
            return false;
        // Hides the decorative crates of the model, because the ship shows its real cargo.
        ship.GetBelow<ModelParts>(inactive: true)?.Find("cargo")?.Active = false;
        // With this collider, clicks on the ship count as clicks on the port.
        ship.Add(new BoxCollider { Box = ship.CalculateBounds(local: true) });
        ship.Add(new Afloat());
        ship.GetOrAdd<RenderGroup>().Layer = LayersUtils.LayerReflected;
        ShipView.SetModel(ship, new(_cargo));
        if (!IsAvailbale) // The player is trying on a skin. This ship has no journeys, so nothing else moves it to the quay.
            ShipView.ComeToQuay();
        return true;
    }

    protected override async Task<SceneObject?> Build(string name)
    {
        if (name != "") // Otherwise, the berth becomes empty.
            _cargo = await ShipCargo.LoadModels();
        return await base.Build(name);
    }

    protected override AssetReferenceGameObject GetViewRef() => IsAvailbale ? base.GetViewRef() : new();
}
