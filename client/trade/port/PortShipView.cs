using Corvane.World;

namespace Corvane.Trade;

/// <summary>A ship in the port, with its cargo. It leaves when it is loaded, and arrives again at the end of its journey.</summary>
public sealed class PortShipView : Component
{
    readonly ShipRoute _route;
    ShipCargo? _cargo;
    CargoportShip? _ship;

    public PortShipView(LandData.Berth berth) => _route = new(this, berth, UpdateView);

    /// <summary>Sets the model of the ship. Called again when the player chooses another skin.</summary>
    public void SetModel(SceneObject model, ShipCargo cargo)
    {
        // Hides the decorative crates of the model, because this ship shows its real cargo.
        model.GetBelow<ModelParts>(inactive: true)?.Find("cargo")?.Active = false;
        // With this collider, clicks on the ship count as clicks on the port.
        model.Add(new BoxCollider { Box = model.CalculateBounds(local: true) });
        model.Add(new Afloat());
        model.GetOrAdd<RenderGroup>().Layer = LayersUtils.LayerReflected;
        _cargo = model.AddChild(cargo);
        _cargo.Show(_ship);
    }

    /// <summary>Shows the state of the ship. It is null if no order could be generated.</summary>
    public void SetData(CargoportShip? ship)
    {
        _ship = ship;
        UpdateView();
    }

    /// <inheritdoc cref="JourneyView.ComeHome"/>
    public void ComeToQuay() => _route.ComeHome();

    // For scenarios in which the ship leaves.
    public Task Leave() => _route.Leave();
    public void Return() => _route.Return();

    protected override void OnCreate() => Object.AddChild(_route.Wake);

    protected override void OnDestroy() => _route.StopTimer();

    void UpdateView()
    {
        _cargo?.Show(_ship);
        _route.Update(_ship?.finishTime.TimeLeft.value ?? 0);
    }
}
