using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Sends the scooter with each completed order from the order board to the customer and back.</summary>
public sealed class GameSceneDelivery : WorldComponent<GameSceneDelivery>
{
    /// <summary>The place of the scooter between the trips. Null before the scene has loaded.</summary>
    Station? _station;

    /// <summary>The current or previous trip of the scooter. Completes when the scooter has returned.</summary>
    Task _deliveryCompletionTask = Task.CompletedTask;

    /// <summary>When the scooter must be back from this trip.</summary>
    Timestamp _deliveryEndTime = Timestamp.Null;

    /// <summary>The order board, the position of the scooter beside it, and what happens between that position and the street.</summary>
    sealed record Station(OrderboardEntityBehaviour Board, Vector3 Position)
    {
        public DeliveryDriveway Driveway { get; } = new(Position);

        public DeliveryRider Rider { get; } = new(Position, Board.Object);
    }

    /// <summary>The scooter. Null before the scene has loaded.</summary>
    public VespaBehaviour? Vespa { get; private set; }

    public DeliveryState DeliveryState => Vespa?.State ?? DeliveryState.Waiting;

    /// <summary>Whether the scooter is waiting for an order and its rider is at home.</summary>
    public bool IsAtRest => Vespa.Alive() is { State: DeliveryState.Waiting, IsGreeting: false } && _station is { Rider.IsGettingOff: false };

    /// <summary>The position at which the rider gets off, between the scooter and the order board.</summary>
    public Vector3 RiderPosition => _station!.Rider.Ground;

    /// <summary>Whether the place where the scooter enters the street is free of vehicles.</summary>
    internal bool IsStreetFree => _station!.Driveway.IsFree;

    /// <summary>The character who rides the scooter. Null before he has appeared in front of his house.</summary>
    MovableEntityBehaviour? Rider => GameSceneMovables.Get(Scene)!.GetEntity(GlobalConfigs.Instance.characters.ted);

    /// <summary>Returns an obstacle that stops other vehicles while the scooter enters or leaves the street in front of them, or null.</summary>
    internal ITrafficObstacle? GetDrivewayObstacle(TrafficBehaviour vehicle)
    {
        if (Vespa.Alive() is not { State: DeliveryState.MoveTo or DeliveryState.MoveBack } vespa || vehicle == vespa)
            return null;
        var driveway = _station!.Driveway;
        return driveway.Stops(vehicle, vespa) ? driveway : null;
    }

    /// <summary>Sends the scooter to a building in the town. Completes when it has returned.</summary>
    /// <remarks>If it can't be back at the given time, it leaves out the middle of the path, unless <paramref name="forceFullPath"/> is true.</remarks>
    public async Task DeliverTo(CitySlotBehaviour entity, Timestamp time, bool forceFullPath = false)
    {
        if (!_deliveryCompletionTask.IsCompleted)
        {
            bool isFree = await TryEndLateTrip();
            if (!isFree)
                return;
        }
        _deliveryEndTime = time;
        _deliveryCompletionTask = Deliver(entity, time, forceFullPath);
        await _deliveryCompletionTask;
    }

    public void ForceCompleteDelivery()
    {
        if (Vespa?.TryForceCompleteDelivery() == true)
            Vespa.Object.WorldPosition = _station!.Position;
    }

    /// <summary>Shows the rider waving on the scooter, for the tutorial about the first order.</summary>
    public void Greet()
    {
        if (!IsAtRest)
            return;
        if (Rider is { } rider)
            _station!.Rider.LeaveHome(rider);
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
        if (movables == null || city?.GetSlot<OrderboardEntityBehaviour>() is not { } board)
            return;
        var data = GlobalConfigs.Instance.movables.vespa;
        Vespa = await movables.SpawnEntity<VespaBehaviour>(data);
        _station = new(board, board.GetEntrancePosition(data.moveType));
        Vespa?.Object.WorldPosition = _station.Position;
    }

    /// <summary>Ends the current trip if the scooter is late, for example because a scenario has stopped it.</summary>
    /// <returns>Whether the scooter can start another trip.</returns>
    async Task<bool> TryEndLateTrip()
    {
        if (!_deliveryEndTime.Passed)
        {
            Log.Warning("Delivering already in progress");
            return false;
        }
        ForceCompleteDelivery();
        await _deliveryCompletionTask;
        // Another delivery may have started in the meantime.
        return _deliveryCompletionTask.IsCompleted && !IsDestroyed;
    }

    /// <summary>Finds the paths to a building and back, and drives along them if there is enough time.</summary>
    async Task Deliver(CitySlotBehaviour entity, Timestamp time, bool forceFullPath)
    {
        // The scooter stays at the order board while the player chooses skins there.
        if (Vespa.Alive() is not { } vespa || _station is not { Board: { state: not SlotState.ChooseSkin } board } station)
            return;
        Vector3[] to = [station.Position, .. await GetVespaPath(vespa, board, entity)];
        Vector3[] back = [.. await GetVespaPath(vespa, entity, board), station.Position];
        if (to.Length < 2 || back.Length < 2)
        {
            Log.Warning($"Can't deliver. No path to {entity.GetName()}");
            return;
        }
        // The first point after the station is on the street.
        station.Driveway.Street = to[1];
        float left = time.TimeLeft.value - VespaBehaviour.DropDuration - VespaBehaviour.LongestStay;
        if (left <= 0 && !forceFullPath)
        {
            Log.Warning("Can't deliver. Not enough time for drop");
            return;
        }
        await DriveWithRider(vespa, to, back, forceFullPath ? float.PositiveInfinity : left);
    }

    /// <summary>Hides the character in front of his house during the trip, because he is on the scooter.</summary>
    /// <inheritdoc cref="Drive"/>
    async Task DriveWithRider(VespaBehaviour vespa, Vector3[] to, Vector3[] back, float time)
    {
        var rider = Rider;
        if (rider != null)
            _station!.Rider.LeaveHome(rider);
        bool isBack = false;
        try
        {
            isBack = await Drive(vespa, to, back, time);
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

    /// <summary>Drives to the customer and back in a given time. If that isn't possible, leaves out the middle of at least one of both paths.</summary>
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
        await _station!.Rider.GetOff(rider, vespa);
        if (!rider.IsDestroyed && _deliveryCompletionTask.IsCompleted)
            rider.PlayFadeAnim(fadeOut: false);
    }

    static Task<IReadOnlyList<Vector3>> GetVespaPath(VespaBehaviour vespa, CitySlotBehaviour from, CitySlotBehaviour to) =>
        GameSceneMovables.GetProvider(vespa.MoveType).GetPath(vespa.MoveType, from, to);
}
