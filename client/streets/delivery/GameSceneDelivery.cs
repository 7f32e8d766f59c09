using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Sends the scooter with each completed order from the order board to the customer and back.</summary>
public sealed class GameSceneDelivery : WorldComponent<GameSceneDelivery>
{
    OrderboardEntityBehaviour? _orderboard;

    /// <summary>The position of the scooter between the trips.</summary>
    Vector3 _orderboardPosition;

    DeliveryDriveway? _driveway;
    DeliveryRider? _rider;

    /// <summary>The current or previous trip of the scooter. Completes when the scooter has returned.</summary>
    Task _deliveryCompletionTask = Task.CompletedTask;

    /// <summary>When the scooter must be back from this trip.</summary>
    Timestamp _deliveryEndTime = Timestamp.Null;

    /// <summary>The scooter. Null before the scene has loaded.</summary>
    public VespaBehaviour? Vespa { get; private set; }

    public DeliveryState DeliveryState => Vespa?.State ?? DeliveryState.Waiting;

    /// <summary>Whether the scooter is waiting for an order and its rider is at home.</summary>
    public bool IsAtRest => Vespa.Alive() is { State: DeliveryState.Waiting, IsGreeting: false } && _rider is { IsGettingOff: false };

    /// <summary>The position at which the rider gets off, between the scooter and the order board.</summary>
    public Vector3 RiderPosition => _rider!.Ground;

    /// <summary>Whether the place where the scooter enters the street is free of vehicles.</summary>
    internal bool IsStreetFree => _driveway!.IsFree;

    /// <summary>The character who rides the scooter. Null before he has appeared in front of his house.</summary>
    MovableEntityBehaviour? Rider => GameSceneMovables.Get(Scene)!.GetEntity(GlobalConfigs.Instance.characters.ted);

    /// <summary>Returns an obstacle that stops other vehicles while the scooter enters or leaves the street in front of them.</summary>
    /// <param name="vehicle">A vehicle on the street.</param>
    /// <returns>The obstacle, or null if the vehicle may continue.</returns>
    internal ITrafficObstacle? GetDrivewayObstacle(TrafficBehaviour vehicle)
    {
        if (Vespa.Alive() is not { State: DeliveryState.MoveTo or DeliveryState.MoveBack } vespa || vehicle == vespa)
            return null;
        return _driveway!.Stops(vehicle, vespa) ? _driveway : null;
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
        _deliveryCompletionTask = Deliver(entity, time, forceFullPath);
        await _deliveryCompletionTask;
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
        if (Rider is { } rider)
            _rider!.LeaveHome(rider);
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
        _driveway = new(_orderboardPosition);
        _rider = new(_orderboardPosition, _orderboard.Object);
        Vespa?.Object.WorldPosition = _orderboardPosition;
    }

    async Task Deliver(CitySlotBehaviour entity, Timestamp time, bool forceFullPath)
    {
        // The scooter stays at the order board while the player chooses skins there.
        if (Vespa.Alive() is not { } vespa || _orderboard!.state == SlotState.ChooseSkin)
            return;
        Vector3[] to = [_orderboardPosition, .. await GetVespaPath(vespa, _orderboard, entity)];
        Vector3[] back = [.. await GetVespaPath(vespa, entity, _orderboard), _orderboardPosition];
        if (to.Length < 2 || back.Length < 2)
        {
            Log.Warning($"Can't deliver. No path to {entity.GetName()}");
            return;
        }
        _driveway!.Street = to[1];
        float left = time.TimeLeft.value - VespaBehaviour.DropDuration - 1;
        if (left <= 0 && !forceFullPath)
        {
            Log.Warning("Can't deliver. Not enough time for drop");
            return;
        }
        var rider = Rider;
        if (rider != null)
            _rider!.LeaveHome(rider);
        bool isBack = false;
        try
        {
            isBack = await Drive(vespa, to, back, forceFullPath ? float.PositiveInfinity : left);
        }
        finally
        {
            if (rider.Alive() is { } hidden)
            {
                if (isBack)
                    ComeHome(hidden, vespa).Forget();
                else
                    hidden.PlayFadeAnim(fadeOut: false);
            }
        }
    }

    /// <summary>Drives to the customer and back. If the time isn't enough for both whole paths, leaves out the middle of at least one of them.</summary>
    /// <param name="vespa">The scooter.</param>
    /// <param name="to">The path to the customer.</param>
    /// <param name="back">The path back to the order board.</param>
    /// <param name="time">The time for both paths together, in seconds.</param>
    /// <returns>False if the trip was ended early.</returns>
    static Task<bool> Drive(VespaBehaviour vespa, Vector3[] to, Vector3[] back, float time)
    {
        float durationTo = vespa.GetMoveDuration(to), durationBack = vespa.GetMoveDuration(back);
        if (time >= durationTo + durationBack)
            return vespa.Deliver(to, durationTo, back, durationBack);
        // Each direction gets half of the time. If one of them needs less, the other one gets the rest.
        float half = time / 2;
        float timeTo = durationTo <= half ? durationTo : MathF.Max(half, time - durationBack);
        float timeBack = durationBack <= half ? durationBack : MathF.Max(half, time - durationTo);
        return vespa.Deliver(new(to, vespa.Speed, timeTo), new ShortPath(back, vespa.Speed, timeBack));
    }

    /// <summary>Makes the rider get off the scooter. After that, he appears in front of his house again, unless he is already on the next trip.</summary>
    async Task ComeHome(MovableEntityBehaviour rider, VespaBehaviour vespa)
    {
        await _rider!.GetOff(rider, vespa);
        if (!rider.IsDestroyed && _deliveryCompletionTask.IsCompleted)
            rider.PlayFadeAnim(fadeOut: false);
    }

    static Task<IReadOnlyList<Vector3>> GetVespaPath(VespaBehaviour vespa, CitySlotBehaviour from, CitySlotBehaviour to) =>
        GameSceneMovables.GetProvider(vespa.MoveType).GetPath(vespa.MoveType, from, to);
}
