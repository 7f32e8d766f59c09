using Corvane.Story;

namespace Corvane.Streets;

// Takes an order to a customer, and returns to the order board. A trip can be ended early at any moment. Between two trips, the rider can greet the player.
public sealed partial class VespaBehaviour
{
    /// <summary>The animations of the rider, and of the balloons on the package. In Delivered, the rider hands over the goods. In Stop, he gets off.</summary>
    public enum AnimType { Wave, Drive, LookBack, Delivered, Stop }

    /// <summary>The model of the rider. It is only visible on the scooter; elsewhere, the rider is an entity of the town.</summary>
    const string RiderModel = "ted";

    /// <summary>The time for handing over the goods, in seconds.</summary>
    public const float DropDuration = 2;

    /// <summary>The time for which the rider looks back at the package, in seconds.</summary>
    const float LookBackDuration = 1.2f;

    /// <summary>The maximum time for which the rider waits for a free street at the start, in seconds. Each trip includes that much spare time.</summary>
    public const float LongestStay = 1;

    readonly VehicleRider _rider;

    /// <summary>Whether the current or last trip was ended early. The next trip must not start before this one has ended completely.</summary>
    bool _forceComplete;

    public VespaBehaviour() => _rider = new(this);

    public DeliveryState State { get; private set; }

    /// <summary>Whether the rider is waving on the scooter, without an order to deliver.</summary>
    public bool IsGreeting { get; private set; }

    VespaEntityView? VespaView => View.Alive() as VespaEntityView;

    bool IsTripOver => _forceComplete || !Spawned || IsDestroyed;

    /// <summary>Shows the rider waving on the scooter, until he leaves with an order or gets off.</summary>
    public async Task PlayGreeting()
    {
        IsGreeting = true;
        await _rider.Add(RiderModel);
        // While the model was loading, the rider may have got off or left with an order.
        if (IsGreeting)
            PlayAnim(AnimType.Wave);
        else if (State == DeliveryState.Waiting)
            _rider.Remove();
    }

    public void EndGreeting()
    {
        IsGreeting = false;
        PlayAnim(AnimType.Stop);
    }

    /// <summary>Drives to a customer, hands over the goods and returns.</summary>
    /// <returns>False if the trip was ended early.</returns>
    public Task<bool> Deliver(IReadOnlyList<Vector3> pathTo, float durationTo, IReadOnlyList<Vector3> pathBack, float durationBack) =>
        Deliver(() => MovePath(pathTo, durationTo), () => MovePath(pathBack, durationBack));

    /// <inheritdoc cref="Deliver(IReadOnlyList{Vector3}, float, IReadOnlyList{Vector3}, float)"/>
    public Task<bool> Deliver(ShortPath pathTo, ShortPath pathBack) => Deliver(() => MovePath(pathTo), () => MovePath(pathBack));

    /// <summary>Ends the trip immediately. The caller must then move the scooter to the order board.</summary>
    /// <returns>False if the scooter is already at the order board.</returns>
    public bool TryForceCompleteDelivery()
    {
        if (State == DeliveryState.Waiting)
            return false;
        _forceComplete = true;
        // While the rider hands over the goods, there is no movement that could be interrupted.
        if (State == DeliveryState.Delivered)
            SetStopAnim().Forget();
        InterruptMove();
        _shortPathDelayAwaitable?.ForceComplete();
        return true;
    }

    async Task<bool> Deliver(Func<Task<bool>> to, Func<Task<bool>> back)
    {
        using var busy = Lock();
        _forceComplete = false;
        IsGreeting = false;
        State = DeliveryState.MoveTo;
        await Task.WhenAll(_rider.Add(RiderModel), VespaView?.SetBoxActive(true) ?? Task.CompletedTask);
        PlayAnim(AnimType.Drive);
        await Await.While(() => !_forceComplete && GameSceneDelivery.Get(Scene) is { IsStreetFree: false }, LongestStay);
        await DriveThereAndBack(to, back);
        if (!IsDestroyed && State != DeliveryState.Waiting)
            await SetStopAnim();
        return !_forceComplete && !IsDestroyed;
    }

    /// <summary>Drives to the customer, hands over the goods and drives back. Stops at any of these steps if the trip is ended early.</summary>
    async Task DriveThereAndBack(Func<Task<bool>> to, Func<Task<bool>> back)
    {
        bool canLeave = await CanGoOn();
        if (!canLeave)
            return;
        PlayRide();
        bool hasArrived = await to();
        if (!hasArrived)
            return;
        State = DeliveryState.Delivered;
        PlayAnim(AnimType.Delivered);
        await DropDuration;
        bool canReturn = await CanGoOn();
        if (!canReturn)
            return;
        PlayPackageAnim().Forget();
        PlayAnim(AnimType.Drive);
        State = DeliveryState.MoveBack;
        PlayRide();
        await back();
    }

    Task PlayPackageAnim() => VespaView?.DropBox(Object) ?? Task.CompletedTask;

    /// <summary>Waits while a scenario is running, so that the scooter doesn't drive through it.</summary>
    /// <returns>False if the trip has ended.</returns>
    async Task<bool> CanGoOn()
    {
        while (!IsTripOver && Scenario.IsLetterboxActive)
            await 0f;
        return !IsTripOver;
    }

    /// <summary>Ends the trip: turns the scooter to its usual direction, and then removes the rider.</summary>
    async Task SetStopAnim()
    {
        State = DeliveryState.Waiting;
        // If the trip was ended early, the scooter may be hidden.
        PlayFadeAnim(fadeOut: false).Complete();
        VespaView?.SetBoxActive(false).Forget();
        await Object.TurnTo(IdleRotation, _forceComplete ? 0 : .5f).Ended;
        if (!IsDestroyed)
            PlayAnim(AnimType.Stop);
    }

    async Task LookBack(float delay)
    {
        await delay;
        bool isDriving = State is DeliveryState.MoveTo or DeliveryState.MoveBack;
        if (isDriving && !_forceComplete && !IsDestroyed)
            PlayAnim(AnimType.LookBack);
    }

    void PlayRide() => SoundConfig.C.scooterRide.PlayEntityInDefault(this, is3D: true);

    void PlayAnim(AnimType type)
    {
        VespaView?.PlayBalloonsAnim(type);
        if (type == AnimType.Stop)
            _rider.Remove();
        else
            // The rider waves both to greet the player and when he hands over the goods.
            _rider.Play(type switch { AnimType.Drive => "drive", AnimType.LookBack => "lookBack", _ => "greeting" });
    }
}
