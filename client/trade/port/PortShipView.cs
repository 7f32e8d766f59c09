namespace Corvane.Trade;

/// <summary>A ship in the world, with its cargo. It leaves when it is loaded, and arrives again at the end of its journey.</summary>
public sealed class PortShipView : Component
{
    readonly ShipRoute _route;
    ShipCargo? _cargo;
    CargoportShip? _ship;

    public PortShipView(LandData.Berth berth) => _route = new(this, berth, UpdateView);

    /// <summary>Puts the cargo on the deck of a new model. The previous cargo was destroyed together with its model.</summary>
    public void SetModel(SceneObject model, ShipCargo cargo)
    {
        _cargo = model.AddChild(cargo);
        _cargo.Show(_ship);
    }

    /// <summary>Shows the state of the ship. It is null if no order could be generated. The ship then stays at the quay with an empty deck.</summary>
    public void SetData(CargoportShip? ship)
    {
        _ship = ship;
        UpdateView();
    }

    /// <inheritdoc cref="JourneyView.ComeHome"/>
    public void ComeToQuay() => _route.ComeHome();

    /// <summary>Lets the ship leave in a scenario, even if it has no journey.</summary>
    public Task Leave() => _route.Leave();

    /// <summary>Ends a scenario that has called <see cref="Leave"/>. The ship sails back to the quay, unless it is really on a journey.</summary>
    public void Return() => _route.Return();

    protected override void OnCreate() => Object.AddChild(_route.Wake);

    protected override void OnDestroy() => _route.StopTimer();

    void UpdateView()
    {
        _cargo?.Show(_ship);
        _route.Update(_ship?.finishTime.TimeLeft.value ?? 0);
    }
}
