using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Sends the scooter with each completed order from the order board to the customer and back.</summary>
public sealed class GameSceneDelivery : WorldComponent<GameSceneDelivery>
{
    /// <summary>The current or previous trip of the scooter. Completes when the scooter has returned.</summary>
    Task _deliveryCompletionTask = Task.CompletedTask;

    /// <summary>When the scooter must be back from this trip.</summary>
    Timestamp _deliveryEndTime = Timestamp.Null;

    /// <summary>The scooter, and what belongs to its place beside the order board.</summary>
    /// <param name="Home">The position of the scooter between the trips.</param>
    sealed record Station(VespaBehaviour Scooter, OrderboardEntityBehaviour Board, Vector3 Home, DeliveryRider Rider, DeliveryDriveway Driveway);

    /// <summary>The scooter. Null before the scene has loaded, and when it closes.</summary>
    public VespaBehaviour? Vespa => Loaded?.Scooter;

    public DeliveryState DeliveryState => Vespa?.State ?? DeliveryState.Waiting;

    /// <summary>Whether the scooter is waiting for an order and its rider is at home.</summary>
    public bool IsAtRest => Loaded is { Scooter: { State: DeliveryState.Waiting, IsGreeting: false }, Rider.IsGettingOff: false };

    /// <summary>The position at which the rider gets off, near the scooter. Only available while there is a <see cref="Vespa"/>.</summary>
    public Vector3 RiderPosition => Loaded!.Rider.Ground;

    /// <summary>Whether the place where the scooter enters the street is free of vehicles.</summary>
    internal bool IsStreetFree => Loaded is not { Driveway.IsFree: false };

    /// <summary>Null before the scene has loaded, and when it closes. Orders then have no effect.</summary>
    Station? Loaded { get => field is { Scooter.IsDestroyed: false } ? field : null; set; }

    /// <summary>Returns an obstacle that stops other vehicles while the scooter enters or leaves the street in front of them, or null.</summary>
    internal ITrafficObstacle? GetDrivewayObstacle(TrafficBehaviour vehicle)
    {
        if (Loaded is not { Scooter.State: DeliveryState.MoveTo or DeliveryState.MoveBack } station || vehicle == station.Scooter)
            return null;
        return station.Driveway.Blocks(vehicle, station.Scooter) ? station.Driveway : null;
    }

    /// <summary>Sends the scooter to a building in the town, unless it is busy with another order. Completes when it has returned.</summary>
    /// <remarks>If it can't be back at the given time, it leaves out the middle of the path, unless <paramref name="forceFullPath"/> is true.</remarks>
    public async Task DeliverTo(CitySlotBehaviour entity, Timestamp time, bool forceFullPath = false)
    {
        bool isFree = await TryEndLateTrip();
        if (!isFree)
            return;
        _deliveryEndTime = time;
        _deliveryCompletionTask = Deliver(entity, time, forceFullPath);
        await _deliveryCompletionTask;
    }

    /// <summary>Ends the current trip immediately, with the scooter at the order board.</summary>
    public void ForceCompleteDelivery()
    {
        if (Loaded is { } station && station.Scooter.TryForceCompleteDelivery())
            station.Scooter.Object.WorldPosition = station.Home;
    }

    /// <summary>Shows the rider waving on the scooter, for the tutorial about the first order.</summary>
    public void Greet()
    {
        if (Loaded is not { } station || !IsAtRest)
            return;
        station.Rider.GetOn();
        station.Scooter.PlayGreeting().Forget();
    }

    /// <summary>Makes the rider get off the scooter after <see cref="Greet"/>, unless he has already left with an order.</summary>
    public void EndGreeting()
    {
        if (Loaded is not { Scooter.IsGreeting: true } station)
            return;
        station.Scooter.EndGreeting();
        station.Rider.GetOff(station.Scooter).Forget();
    }

    protected override async Task OnLoadScene()
    {
        var movables = await GameSceneMovables.GetAsync(this, Scene);
        var city = await GameScenePlayerCity.GetAsync(this, Scene);
        if (movables == null || city?.GetSlot<OrderboardEntityBehaviour>() is not { } board)
            return;
        var data = GlobalConfigs.Instance.movables.vespa;
        var scooter = (VespaBehaviour)await movables.SpawnEntity(data);
        var home = board.GetEntrancePosition(data.moveType);
        scooter.Object.WorldPosition = home;
        Loaded = new(scooter, board, home, new(movables, home, board.Object), new(home));
    }

    /// <summary>Ends the current trip if the scooter is late, for example because a scenario has stopped it.</summary>
    /// <returns>Whether the scooter can start another trip.</returns>
    async Task<bool> TryEndLateTrip()
    {
        if (_deliveryCompletionTask.IsCompleted)
            return true;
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
        if (Loaded is not { Board.state: not CitySlotBehaviour.SlotState.ChooseSkin } station)
            return;
        var to = await GetVespaPath(station.Scooter, station.Board, entity);
        var back = await GetVespaPath(station.Scooter, entity, station.Board);
        if (to.Count == 0 || back.Count == 0)
        {
            Log.Warning($"Can't deliver. No path to {entity.GetName()}");
            return;
        }
        float left = forceFullPath ? float.PositiveInfinity : time.TimeLeft.value - VespaBehaviour.DropDuration - VespaBehaviour.LongestStay;
        if (left <= 0)
        {
            Log.Warning("Can't deliver. Not enough time for drop");
            return;
        }
        station.Driveway.Exit = to[0];
        await DriveWithRider(station, [station.Home, .. to], [.. back, station.Home], left);
    }

    /// <summary>Drives to the customer and back within a number of seconds. The rider gets on before the trip and off after it.</summary>
    static async Task DriveWithRider(Station station, Vector3[] to, Vector3[] back, float seconds)
    {
        station.Rider.GetOn();
        bool isBack = false;
        try
        {
            isBack = await station.Scooter.Deliver(to, back, seconds);
        }
        finally
        {
            // If the trip was ended early, the rider reappears at home without getting off.
            if (isBack)
                station.Rider.GetOff(station.Scooter).Forget();
            else
                station.Rider.ReturnHome();
        }
    }

    static Task<IReadOnlyList<Vector3>> GetVespaPath(VespaBehaviour vespa, CitySlotBehaviour from, CitySlotBehaviour to) =>
        GameSceneMovables.GetProvider(vespa.MoveType).GetPath(vespa.MoveType, from, to);
}
