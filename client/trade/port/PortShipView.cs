using Corvane.World;

namespace Corvane.Trade;

/// <summary>A ship in the port. It leaves when it is loaded, and arrives again at the end of its journey.</summary>
public sealed class PortShipView(LandData.Berth berth) : Component
{
    /// <summary>The time from the quay until the ship is out of sight, and the time from there back to the quay, in seconds.</summary>
    const float DepartTime = 30, ArriveTime = 50;

    /// <summary>The part of the way home that the player sees after ending a journey early, in seconds.</summary>
    const float LastPart = 20;

    /// <summary>The time in which the ship turns around at the quay, in seconds.</summary>
    const float TurnTime = 3.5f;

    /// <summary>The settings for sailing along a path and for leaving the quay, where the ship turns around first. The models' bow points to -z.</summary>
    static readonly PathOptions Sailing = new() { Kind = PathKind.CatmullRom, Forward = -Vector3.UnitZ },
        CastingOff = Sailing with { TurnShare = TurnTime / DepartTime };

    static readonly Quaternion Moored = Rotation.Look(Vector3.UnitX);

    /// <summary>The trail behind the moving ship.</summary>
    readonly SceneObject _wake = new("wake")
    {
        Position = new(0, .04f, .7f),
        Active = false,
        Components =
        [
            new TrailRenderer { Seconds = 3.5f, Width = .5f, Colors = new Gradient((0, Color.White.Fade(.5f)), (1, Color.White.Fade(0))) },
            new DelayedTrail { delay = 1.5f }
        ],
    };

    ShipCargo? _cargo;
    CargoportShip? _ship;
    Timer? _timer;
    Tween? _departure;

    /// <summary>Where the ship was at the last update. A ship whose journey is too short to be shown counts as at home.</summary>
    LastSeen _lastSeen;

    ArrivalAnimation Arrival => field ??= new(this, SailHome, ArriveTime, LastPart);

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
        Arrival.Stop();
        Object.Active = true;
        _lastSeen = LastSeen.Home;
        Moor(0);
    }

    /// <summary>Shows the ship departing in a scenario. If it is away or arriving, it comes to the quay first. Does nothing if it is already leaving.</summary>
    public async Task Leave()
    {
        if (_departure is { IsRunning: true } || !await Arrival.ArriveForScenario())
            return;
        // The ship is really on a journey, and out of sight.
        if (!Object.Active)
            ComeToQuay();
        Depart();
    }

    /// <summary>Brings the ship back after a scenario in which it left. If the ship is really on a journey, it stays away.</summary>
    public void Return()
    {
        if (!Arrival.EndScenario())
            return;
        // The scenario has sent the ship away, so UpdateView must let it sail home.
        _lastSeen = LastSeen.Away;
        UpdateView();
    }

    protected override void OnCreate() => Object.AddChild(_wake);

    protected override void OnDestroy() => _timer?.Stop();

    void UpdateView()
    {
        _timer?.Stop();
        _cargo?.Show(_ship);
        if (_ship is { finishTime: { IsActive: true } finish })
        {
            ShowJourney(finish);
            return;
        }
        if (_lastSeen == LastSeen.Away)
            Arrival.ArriveSoon();
        else if (_lastSeen == LastSeen.Never)
            Moor(0);
        _lastSeen = LastSeen.Home;
    }

    /// <summary>Shows the ship leaving, being away or coming home, and schedules the next change.</summary>
    void ShowJourney(Timestamp finish)
    {
        float left = finish.TimeLeft.value;
        bool isArriving = left <= ArriveTime, isTooShort = _lastSeen == LastSeen.Home && left < DepartTime + ArriveTime;
        _timer = isArriving || isTooShort
            ? Timer.SetTimeout(OnFinish, finish)
            : Timer.SetTimeout(UpdateView, finish - Duration.Seconds((int)ArriveTime));
        // There isn't enough time to leave and to return, so the ship stays at the quay.
        if (isTooShort)
            return;
        if (isArriving)
            Arrival.Play(left);
        else if (_lastSeen == LastSeen.Home)
            Depart();
        else if (_lastSeen == LastSeen.Never)
            Object.Active = false;
        _lastSeen = LastSeen.Away;
    }

    static Vector3[] ToWorld(Vector2[] line) => Array.ConvertAll(line, FieldSpace.ToWorld);

    void OnFinish()
    {
        SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();
        UpdateView();
    }

    void Depart()
    {
        Arrival.Stop();
        _wake.Active = true;
        _departure = Object.FollowPath(ToWorld([berth.at, .. berth.exit]), DepartTime, CastingOff, Ease.InSine).OnEnd(isOut => Object.Active &= !isOut);
    }

    Tween SailHome()
    {
        // Starts a new trail. The old one would connect the ship with the place where it disappeared.
        _wake.Active = false;
        Object.Active = _wake.Active = true;
        return Object.FollowPath(ToWorld([.. berth.entry, berth.at]), ArriveTime, Sailing, Ease.OutSine).OnEnd(isThere =>
        {
            if (isThere)
                Moor(TurnTime);
        });
    }

    /// <summary>Puts the ship at the quay.</summary>
    /// <param name="seconds">The time in which the ship turns parallel to the quay, in seconds.</param>
    void Moor(float seconds)
    {
        _wake.Active = false;
        Object.WorldPosition = FieldSpace.ToWorld(berth.at);
        var before = Object.WorldRotation;
        this.Animate(0, 1, seconds, progress => Object.WorldRotation = Quaternion.Slerp(before, Moored, progress), Ease.InOutSine);
    }
}
