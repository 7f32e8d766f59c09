using Corvane.World;

namespace Corvane.Trade;

/// <summary>A ship in the port. It leaves when it is loaded, and arrives again at the end of its journey.</summary>
public sealed class PortShipView : Component
{
    /// <summary>The part of the way home that the player sees after ending a journey early, in seconds.</summary>
    const float LastPart = 20;

    readonly ShipRoute _route;
    readonly ArrivalAnimation _arrival;
    ShipCargo? _cargo;
    CargoportShip? _ship;

    /// <summary>Updates the view when the ship must begin to sail home, and again at the end of the journey.</summary>
    Timer? _timer;
    Tween? _departure;

    /// <summary>Where the ship was at the last update. It never leaves home for a journey that is too short to be shown.</summary>
    LastSeen _lastSeen;

    public PortShipView(LandData.Berth berth)
    {
        _route = new(this, berth);
        _arrival = new(this, _route.Arrive, ShipRoute.ArriveTime, LastPart);
    }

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

    /// <summary>Moves the ship to the quay immediately, even during a journey, such as to show skins. <see cref="SetData"/> continues the journey.</summary>
    public void ComeToQuay()
    {
        _timer?.Stop();
        _departure?.Kill();
        _arrival.Stop();
        Object.Active = true;
        _lastSeen = LastSeen.Home;
        _route.Moor();
    }

    /// <summary>Shows the ship departing in a scenario. If it is away or arriving, it comes to the quay first. Does nothing if it is already leaving.</summary>
    public async Task Leave()
    {
        if (_departure is { IsRunning: true } || !await _arrival.ArriveForScenario())
            return;
        // The ship is really on a journey, and out of sight.
        if (!Object.Active)
            ComeToQuay();
        Depart();
    }

    /// <summary>Brings the ship back after a scenario in which it left. If the ship is really on a journey, it stays away.</summary>
    public void Return()
    {
        if (!_arrival.EndScenario())
            return;
        // The scenario has sent the ship away, so UpdateView must let it sail home.
        _lastSeen = LastSeen.Away;
        UpdateView();
    }

    protected override void OnCreate() => Object.AddChild(_route.Wake);

    protected override void OnDestroy() => _timer?.Stop();

    /// <summary>Shows the ship where it is now. If that has changed since the last update, the player sees it sailing.</summary>
    void UpdateView()
    {
        _timer?.Stop();
        _cargo?.Show(_ship);
        // Zero or negative if the ship isn't on a journey.
        int secondsLeft = _ship?.finishTime.TimeLeft.value ?? 0;
        var before = _lastSeen;
        bool isTooShort = before == LastSeen.Home && secondsLeft < ShipRoute.DepartTime + ShipRoute.ArriveTime;
        _lastSeen = secondsLeft <= 0 || isTooShort ? LastSeen.Home : secondsLeft <= ShipRoute.ArriveTime ? LastSeen.Arriving : LastSeen.Away;
        if (_lastSeen == LastSeen.Away)
            _timer = Timer.SetTimeout(UpdateView, Duration.Seconds(secondsLeft - (int)ShipRoute.ArriveTime));
        else if (secondsLeft > 0)
            _timer = Timer.SetTimeout(OnFinish, Duration.Seconds(secondsLeft));

        if (_lastSeen == LastSeen.Arriving)
            _arrival.Play(secondsLeft);
        else if (_lastSeen == LastSeen.Away && before == LastSeen.Home)
            Depart();
        else if (_lastSeen == LastSeen.Away && before == LastSeen.Never)
            Object.Active = false;
        else if (_lastSeen == LastSeen.Home && before == LastSeen.Never)
            _route.Moor();
        else if (_lastSeen == LastSeen.Home && before != LastSeen.Home)
            _arrival.ArriveSoon();
    }

    void OnFinish()
    {
        SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();
        UpdateView();
    }

    void Depart()
    {
        _arrival.Stop();
        _departure = _route.Depart();
    }
}
