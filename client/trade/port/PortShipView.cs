using Corvane.World;

namespace Corvane.Trade;

/// <summary>A ship of the port. Loaded, it sails out; it sets out for home early enough to be there in time.</summary>
public sealed class PortShipView(LandData.Berth berth) : Component
{
    /// <summary>Seconds from the quay until it is out of sight, and from there back.</summary>
    const float DepartTime = 30, ArriveTime = 50;

    /// <summary>Seconds in which it comes round at the quay.</summary>
    const float TurnTime = 3.5f;

    /// <summary>Its model looks at the viewer, and has the bow there.</summary>
    static readonly PathOptions Sailing = new() { Kind = PathKind.CatmullRom, Forward = -Vector3.UnitZ }, CastingOff = Sailing with { TurnShare = TurnTime / DepartTime };

    static readonly Quaternion Moored = Rotation.Look(Vector3.UnitX);

    readonly WayHome _wayHome = new(ArriveTime, hurryFrom: 20);

    /// <summary>It draws its wake as soon as it makes way.</summary>
    readonly SceneObject _wake = new("wake")
    {
        Position = new(0, .04f, .7f),
        Active = false,
        Components = [new TrailRenderer { Seconds = 3.5f, Width = .5f, Colors = new Gradient((0, Color.White.Fade(.5f)), (1, Color.White.Fade(0))) }, new DelayedTrail { delay = 1.5f }],
    };

    ShipCargo? _cargo;
    CargoportShip? _ship;
    Timer? _timer;
    Tween? _departure;

    /// <summary>Null until it is first shown: then it is where it is, and no journey begins.</summary>
    bool? _wasAway;

    /// <summary>It has other looks.</summary>
    public void SetModel(SceneObject model, ShipCargo cargo)
    {
        // The crates that others carry for show.
        model.GetBelow<ModelParts>(inactive: true)?.Find("cargo")?.Active = false;
        // A click on it is one on the port.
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

    /// <summary>It lies at the quay, wherever it has been. When it gets its data again, it goes on with its journey.</summary>
    public void ComeToQuay()
    {
        _timer?.Stop();
        _departure?.Kill();
        _wayHome.Stop();
        (Object.Active, _wasAway) = (true, false);
        Moor(0);
    }

    /// <summary>A scene shows how it leaves, wherever it has been. If it is leaving already, that is what one sees.</summary>
    public async Task Leave()
    {
        if (_departure is { IsRunning: true } || !await _wayHome.ComeForScene(this))
            return;
        if (!Object.Active)
            ComeToQuay();
        Depart();
    }

    /// <summary>The scene is over: it comes home, unless it is on a journey.</summary>
    public void Return()
    {
        if (!_wayHome.EndScene())
            return;
        _wasAway = true;
        UpdateView();
    }

    protected override void OnCreate() => Object.AddChild(_wake);

    protected override void OnDestroy() => _timer?.Stop();

    void UpdateView()
    {
        _timer?.Stop();
        _cargo?.Show(_ship);
        var before = _wasAway;
        _wasAway = _ship is { finishTime.IsActive: true };
        if (_wasAway == false)
        {
            if (before == true)
                _wayHome.Hurry(this, SailHome);
            else if (before == null)
                Moor(0);
            return;
        }
        var finish = _ship!.finishTime;
        float left = finish.TimeLeft.value;
        if (before == false && left < DepartTime + ArriveTime)
        {
            // Out and home again takes longer.
            _wasAway = false;
            _timer = Timer.SetTimeout(OnFinish, finish);
            return;
        }
        if (left <= ArriveTime)
        {
            _wayHome.GoOn(left, SailHome);
            _timer = Timer.SetTimeout(OnFinish, finish);
            return;
        }
        if (before == false)
            Depart();
        else if (before == null)
            Object.Active = false;
        _timer = Timer.SetTimeout(UpdateView, finish - Duration.Seconds((int)ArriveTime));
    }

    static Vector3[] ToWorld(Vector2[] line) => Array.ConvertAll(line, FieldSpace.ToWorld);

    void OnFinish()
    {
        SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();
        UpdateView();
    }

    void Depart()
    {
        _wayHome.Stop();
        _wake.Active = true;
        _departure = Object.FollowPath(ToWorld([berth.at, .. berth.exit]), DepartTime, CastingOff, Ease.InSine).OnEnd(isOut => Object.Active &= !isOut);
    }

    Tween SailHome()
    {
        // What it has drawn elsewhere goes.
        _wake.Active = false;
        Object.Active = _wake.Active = true;
        return Object.FollowPath(ToWorld([.. berth.entry, berth.at]), ArriveTime, Sailing, Ease.OutSine).OnEnd(isThere =>
        {
            if (isThere)
                Moor(TurnTime);
        });
    }

    /// <param name="seconds">In which it lies down along the quay.</param>
    void Moor(float seconds)
    {
        _wake.Active = false;
        Object.WorldPosition = FieldSpace.ToWorld(berth.at);
        var before = Object.WorldRotation;
        this.Animate(0, 1, seconds, way => Object.WorldRotation = Quaternion.Slerp(before, Moored, way), Ease.InOutSine);
    }
}
