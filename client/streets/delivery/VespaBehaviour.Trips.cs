using Corvane.Story;

namespace Corvane.Streets;

// Takes an order to a customer, and returns to the order board.
// A trip can be ended early at any moment. The step that is running then throws an OperationCanceledException, so that the remaining steps are left out.
public sealed partial class VespaBehaviour
{
    /// <summary>The time for handing over the goods, in seconds.</summary>
    public const float DropDuration = 2;

    /// <summary>The maximum time for which the rider waits for a free street at the start, in seconds. Each trip includes that much spare time.</summary>
    public const float LongestStay = 1;

    /// <summary>Whether the current or last trip was ended early. The next trip resets it, and so must not start before this one has ended.</summary>
    bool _forceComplete;

    public DeliveryState State { get; private set; }

    /// <summary>Drives to a customer, hands over the goods and returns.</summary>
    /// <returns>False if the trip was ended early.</returns>
    public Task<bool> Deliver(IReadOnlyList<Vector3> pathTo, float durationTo, IReadOnlyList<Vector3> pathBack, float durationBack) =>
        Deliver(() => Drive(pathTo, durationTo), () => Drive(pathBack, durationBack));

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
        EndHiddenTime();
        return true;
    }

    async Task<bool> Deliver(Func<Task> driveTo, Func<Task> driveBack)
    {
        using var busy = Lock();
        _forceComplete = false;
        IsGreeting = false;
        State = DeliveryState.MoveTo;
        await Task.WhenAll(_rider.Add(RiderModel), VespaView?.SetBoxActive(true) ?? Task.CompletedTask);
        PlayAnim(AnimType.Drive);
        await Await.While(() => !_forceComplete && GameSceneDelivery.Get(Scene) is { IsStreetFree: false }, LongestStay);
        try
        {
            await DriveThereAndBack(driveTo, driveBack);
        }
        catch (OperationCanceledException)
        {
            // The rest of the trip is left out.
        }
        if (!IsDestroyed && State != DeliveryState.Waiting)
            await SetStopAnim();
        return !_forceComplete && !IsDestroyed;
    }

    async Task DriveThereAndBack(Func<Task> driveTo, Func<Task> driveBack)
    {
        await WaitForScenario();
        PlayRide();
        await driveTo();

        State = DeliveryState.Delivered;
        PlayAnim(AnimType.Delivered);
        await DropDuration;
        await WaitForScenario();
        PlayPackageAnim();

        PlayAnim(AnimType.Drive);
        State = DeliveryState.MoveBack;
        PlayRide();
        await driveBack();
    }

    /// <summary>Moves along a path in a number of seconds.</summary>
    /// <exception cref="OperationCanceledException">The scooter was stopped before the end of the path.</exception>
    async Task Drive(IReadOnlyList<Vector3> path, float duration, MovePathOptions? options = null)
    {
        bool hasArrived = await MovePath(path, duration, options);
        if (!hasArrived)
            throw new OperationCanceledException();
    }

    /// <summary>Waits while a scenario is running, so that the scooter doesn't drive through it.</summary>
    /// <exception cref="OperationCanceledException">The trip was ended early.</exception>
    async Task WaitForScenario()
    {
        bool IsTripOver() => _forceComplete || !Spawned || IsDestroyed;
        await Await.While(() => !IsTripOver() && Scenario.IsLetterboxActive);
        if (IsTripOver())
            throw new OperationCanceledException();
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

    void PlayPackageAnim() => VespaView?.DropBox(Object).Forget();

    void PlayRide() => SoundConfig.C.scooterRide.PlayEntityInDefault(this, is3D: true);
}
