using Corvane.World;

namespace Corvane.Trade;

/// <summary>Moves a ship between its berth at the quay and the places where the player no longer sees it.</summary>
sealed class ShipRoute(Component ship, LandData.Berth berth, Action update) : JourneyView(update, DepartTime, ArriveTime, lastPart: 20)
{
    /// <summary>The time from the quay until the ship is out of sight, and the time from there back to the quay, in seconds.</summary>
    const float DepartTime = 30, ArriveTime = 50;

    /// <summary>The time in which the ship turns around at the quay, in seconds. A departure includes this time, an arrival doesn't.</summary>
    const float TurnTime = 3.5f;

    /// <summary>The settings for sailing along a path and for leaving the quay, where the ship turns around first. The models' bow points to -z.</summary>
    static readonly PathOptions Sailing = new() { Kind = PathKind.CatmullRom, Forward = -Vector3.UnitZ },
        CastingOff = Sailing with { TurnShare = TurnTime / DepartTime };

    /// <summary>The rotation of a ship at the quay.</summary>
    static readonly Quaternion Moored = Rotation.Look(Vector3.UnitX);

    /// <summary>The trail behind the moving ship. Must be a child of the ship.</summary>
    public SceneObject Wake { get; } = new("wake")
    {
        Position = new(0, .04f, .7f),
        Active = false,
        Components =
        [
            new TrailRenderer { Seconds = 3.5f, Width = .5f, Colors = new Gradient((0, Color.White.Fade(.5f)), (1, Color.White.Fade(0))) },
            new DelayedTrail { delay = 1.5f }
        ],
    };

    protected override Component Traveller => ship;

    protected override Tween Depart()
    {
        Wake.Active = true;
        // The ship disappears at the end of the path. If something interrupts the departure, it stays visible.
        return ship.Object.FollowPath(ToWorld([berth.at, .. berth.exit]), DepartTime, CastingOff, Ease.InSine).OnEnd(isOut => ship.Object.Active = !isOut);
    }

    protected override Tween Arrive()
    {
        // Starts a new trail. The old one would connect the ship with the place where it disappeared.
        Wake.Active = false;
        ship.Object.Active = Wake.Active = true;
        return ship.Object.FollowPath(ToWorld([.. berth.entry, berth.at]), ArriveTime, Sailing, Ease.OutSine).OnEnd(isThere =>
        {
            if (isThere)
                TurnAtQuay();
        });
    }

    protected override void Moor()
    {
        Wake.Active = false;
        ship.Object.WorldPosition = FieldSpace.ToWorld(berth.at);
        ship.Object.WorldRotation = Moored;
    }

    protected override void OnFinish() => SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();

    void TurnAtQuay()
    {
        Wake.Active = false;
        var before = ship.Object.WorldRotation;
        ship.Animate(0, 1, TurnTime, progress => ship.Object.WorldRotation = Quaternion.Slerp(before, Moored, progress), Ease.InOutSine);
    }

    static Vector3[] ToWorld(Vector2[] line) => Array.ConvertAll(line, FieldSpace.ToWorld);
}
