using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Sends the scooter with each completed order from the order board to the customer and back.</summary>
public sealed class GameSceneDelivery : WorldComponent<GameSceneDelivery>
{
    /// <summary>Half the width of the area in which the scooter enters the street, in world units.</summary>
    const float DrivewayWidth = .5f;

    readonly Driveway _driveway = new();
    readonly Collider?[] _onStreet = new Collider?[1];
    OrderboardEntityBehaviour? _orderboard;
    Vector3 _orderboardPosition, _street;
    bool _isGettingOff;

    /// <summary>The animation that fades out the rider in front of his house, while he appears on the scooter.</summary>
    Tween? _leaving;

    /// <summary>The current or previous trip of the scooter. Completes when the scooter has returned.</summary>
    Task _deliveryCompletionTask = Task.CompletedTask;

    Timestamp _deliveryEndTime = Timestamp.Null;

    /// <summary>The scooter. Null before the scene has loaded.</summary>
    public VespaBehaviour? Vespa { get; private set; }

    public DeliveryState DeliveryState => Vespa?.State ?? DeliveryState.Waiting;

    /// <summary>Whether the scooter is waiting for an order and its rider is at home.</summary>
    public bool IsAtRest => Vespa.Alive() is { State: DeliveryState.Waiting, IsGreeting: false } && !_isGettingOff;

    /// <summary>The position at which the rider gets off, between the scooter and the order board.</summary>
    public Vector3 RiderPosition => Vector3.Lerp(_orderboardPosition, _orderboard!.Object.WorldPosition, .2f);

    /// <summary>Whether the place where the scooter enters the street is free of vehicles.</summary>
    internal bool IsStreetFree =>
        App.Picking.Overlap(_street, new(2 * DrivewayWidth, 1, .6f), Quaternion.Identity, _onStreet, GameSceneTraffic.ColliderMask) == 0;

    /// <summary>The character who rides the scooter. Between the trips, he stands in front of his house.</summary>
    MovableEntityBehaviour? Rider => GameSceneMovables.Get(Scene)!.GetEntity(GlobalConfigs.Instance.characters.ted);

    /// <summary>Returns an obstacle that stops other vehicles while the scooter enters or leaves the street in front of them.</summary>
    /// <param name="vehicle">A vehicle on the street.</param>
    /// <returns>The obstacle, or null if the vehicle may continue.</returns>
    internal ITrafficObstacle? GetDrivewayObstacle(TrafficBehaviour vehicle)
    {
        const float Distance = .5f;
        if (Vespa.Alive() is not { State: DeliveryState.MoveTo or DeliveryState.MoveBack } vespa || vehicle == vespa
            || Vector3.Distance(vespa.Object.WorldPosition, _orderboardPosition) > Vector3.Distance(_street, _orderboardPosition))
            return null;
        var offset = _street - vehicle.Object.WorldPosition;
        bool isBefore = offset.Length() - vehicle.Bounds.Size.Z / 2 - DrivewayWidth is > 0 and < Distance;
        return isBefore && Vector3.Dot(vehicle.Object.Forward, offset) > 0 ? _driveway : null;
    }

    /// <summary>Sends the scooter to a building in the town. Completes when it has returned.</summary>
    /// <param name="entity">The building.</param>
    /// <param name="time">When the scooter must be back. If there isn't enough time for the whole path, it leaves out the middle.</param>
    /// <param name="forceFullPath">Whether the scooter drives along the whole path even if that takes longer.</param>
    public async Task DeliverTo(CitySlotBehaviour entity, Timestamp time, bool forceFullPath = false)
    {
        if (!_deliveryCompletionTask.IsCompleted)
        {
            if (!_deliveryEndTime.Passed)
            {
                Log.Warning("Delivering already in progress");
                return;
            }
            ForceCompleteDelivery();
            await _deliveryCompletionTask;
            // Another delivery may have started in the meantime.
            if (!_deliveryCompletionTask.IsCompleted || IsDestroyed)
                return;
        }
        _deliveryEndTime = time;
        await (_deliveryCompletionTask = Deliver(entity, time, forceFullPath));
    }

    public void ForceCompleteDelivery()
    {
        if (Vespa?.TryForceCompleteDelivery() == true)
            Vespa.Object.WorldPosition = _orderboardPosition;
    }

    /// <summary>Shows the rider waving on the scooter, for the tutorial about the first order.</summary>
    public void Greet()
    {
        if (!IsAtRest)
            return;
        LeaveHome();
        Vespa!.PlayGreeting().Forget();
    }

    /// <summary>Makes the rider get off the scooter after <see cref="Greet"/>, unless he has already left with an order.</summary>
    public void EndGreeting()
    {
        if (Vespa.Alive() is not { IsGreeting: true } vespa)
            return;
        vespa.EndGreeting();
        if (Rider is { } rider)
            ComeHome(rider, vespa).Forget();
    }

    protected override async Task OnLoadScene()
    {
        var movables = await GameSceneMovables.GetAsync(this, Scene);
        var city = await GameScenePlayerCity.GetAsync(this, Scene);
        _orderboard = city?.GetSlot<OrderboardEntityBehaviour>();
        if (movables == null || _orderboard == null)
            return;
        Vespa = await movables.SpawnEntity<VespaBehaviour>(GlobalConfigs.Instance.movables.vespa);
        _orderboardPosition = _orderboard.GetEntrancePosition(GlobalConfigs.Instance.movables.vespa.moveType);
        Vespa?.Object.WorldPosition = _orderboardPosition;
    }

    async Task Deliver(CitySlotBehaviour entity, Timestamp time, bool forceFullPath)
    {
        // The scooter stays at the order board while the player chooses skins there.
        if (Vespa.Alive() is not { } vespa || _orderboard!.state == SlotState.ChooseSkin)
            return;
        Vector3[] to = [_orderboardPosition, .. await GetVespaPath(vespa, _orderboard!, entity)],
            back = [.. await GetVespaPath(vespa, entity, _orderboard!), _orderboardPosition];
        if (to.Length < 2 || back.Length < 2)
        {
            Log.Warning($"Can't deliver. No path to {entity.GetName()}");
            return;
        }
        _street = to[1];
        float left = time.TimeLeft.value - VespaBehaviour.DropDuration - 1;
        if (left <= 0 && !forceFullPath)
        {
            Log.Warning("Can't deliver. Not enough time for drop");
            return;
        }
        float durationTo = vespa.GetMoveDuration(to), durationBack = vespa.GetMoveDuration(back);
        var ted = LeaveHome();
        bool isBack = false;
        try
        {
            if (forceFullPath || left >= durationTo + durationBack)
                isBack = await vespa.Deliver(to, durationTo, back, durationBack);
            else
            {
                // Each direction gets half of the time. If one of them needs less, the other one gets the rest.
                float half = left / 2;
                float timeTo = durationTo <= half ? durationTo : MathF.Max(half, left - durationBack);
                float timeBack = durationBack <= half ? durationBack : MathF.Max(half, left - durationTo);
                isBack = await vespa.Deliver(new(to, vespa.Speed, timeTo), new ShortPath(back, vespa.Speed, timeBack));
            }
        }
        finally
        {
            if (isBack && ted.Alive() is { } rider)
                ComeHome(rider, vespa).Forget();
            else
                ted.Alive()?.PlayFadeAnim(fadeOut: false);
        }
    }

    MovableEntityBehaviour? LeaveHome()
    {
        var rider = Rider;
        if (rider is { Object.Active: true })
            _leaving = rider.PlayFadeAnim(fadeOut: true);
        return rider;
    }

    async Task ComeHome(MovableEntityBehaviour ted, VespaBehaviour vespa)
    {
        _isGettingOff = true;
        try
        {
            await GetOff(ted, vespa);
        }
        finally
        {
            _isGettingOff = false;
        }
    }

    /// <summary>Makes the rider jump off and walk to the order board. After that, he appears in front of his house again.</summary>
    async Task GetOff(MovableEntityBehaviour ted, VespaBehaviour vespa)
    {
        const float SeatHeight = .2f, JumpHeight = .3f;
        _leaving?.Complete();
        Vector3 home = ted.Object.WorldPosition, board = _orderboard!.Object.WorldPosition, size = ted.Object.Scale;
        Vector3 seat = _orderboardPosition + new Vector3(0, SeatHeight, 0), ground = RiderPosition;
        ted.Object.Active = true;
        await ted.Animate(0, 1, .35f, progress =>
        {
            ted.Object.WorldPosition = Vector3.Lerp(seat, ground, progress) + new Vector3(0, JumpHeight * MathF.Sin(progress * MathF.PI), 0);
            // On the scooter, the rider has the scooter's scale, which is smaller.
            ted.Object.Scale = Vector3.Lerp(vespa.Object.Scale, size, progress);
        }, Ease.Linear).Ended;
        if (!ted.IsDestroyed)
            await ted.MovePathFadeOut([ground, Vector3.Lerp(_orderboardPosition, board, .5f)]);
        if (ted.IsDestroyed)
            return;
        ted.Object.WorldPosition = home;
        (ted as CitizenBehaviour)?.LookAtViewer();
        // The rider stays hidden if he is already on the next trip.
        if (_deliveryCompletionTask.IsCompleted)
            ted.PlayFadeAnim(fadeOut: false);
    }

    static Task<IReadOnlyList<Vector3>> GetVespaPath(VespaBehaviour vespa, CitySlotBehaviour from, CitySlotBehaviour to) =>
        GameSceneMovables.GetProvider(vespa.MoveType).GetPath(vespa.MoveType, from, to);

    /// <summary>An obstacle at the point where the scooter enters the street. Other vehicles wait for it while the scooter passes.</summary>
    sealed class Driveway : ITrafficObstacle
    {
        public int InJamIndex => 0;

        public bool IsForceJam => false;
    }
}
