using Corvane.Story;

namespace Corvane.Streets;

// The trips of the scooter. Each one takes an order to a customer, and leads back to the order board.
public sealed partial class VespaBehaviour
{
    /// <summary>The time for handing over the goods, in seconds.</summary>
    public const float DropDuration = 2;

    /// <summary>The maximum time for which the rider waits for a free street at the start, in seconds. Each trip includes that much spare time.</summary>
    public const float LongestStay = 1;

    /// <summary>Whether <see cref="TryForceCompleteDelivery"/> has ended the current or last trip.</summary>
    bool _forceComplete;

    public DeliveryState State { get; private set; }

    /// <summary>Drives to a customer, hands over the goods and returns. The task of the previous trip must have completed.</summary>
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
        // The hand-over can't be interrupted. So the trip already ends here, and Deliver only returns when the hand-over is over.
        if (State == DeliveryState.Delivered)
            EndTrip().Forget();
        // Stops the other steps, so that Deliver ends the trip.
        InterruptMove();
        EndHiddenTime();
        return true;
    }

    /// <summary>Makes a trip. If it is ended early, the current step must throw, so that the remaining ones are left out.</summary>
    async Task<bool> Deliver(Func<Task> driveTo, Func<Task> driveBack)
    {
        using var busy = Lock();
        await GetReady();
        try
        {
            await WaitForScenario();
            PlayRide();
            await driveTo();
            await HandOver();
            PlayRide();
            await driveBack();
        }
        catch (OperationCanceledException) { }
        await EndTrip();
        return !_forceComplete && !IsDestroyed;
    }

    /// <summary>Puts rider and package on the scooter, and then waits for a free street, but at most for <see cref="LongestStay"/>.</summary>
    async Task GetReady()
    {
        _forceComplete = false;
        IsGreeting = false;
        State = DeliveryState.MoveTo;
        await Task.WhenAll(_rider.Add(RiderModel), VespaView?.SetBoxActive(true) ?? Task.CompletedTask);
        PlayAnim(AnimType.Drive);
        await Await.While(() => !_forceComplete && GameSceneDelivery.Get(Scene) is { IsStreetFree: false }, LongestStay);
    }

    /// <summary>Moves along a path in a number of seconds. Throws if the movement is interrupted. Only jumps over other vehicles need options.</summary>
    async Task Drive(IReadOnlyList<Vector3> path, float duration, MovePathOptions? options = null)
    {
        bool hasArrived = await MovePath(path, duration, options);
        if (!hasArrived)
            throw new OperationCanceledException();
    }

    async Task HandOver()
    {
        State = DeliveryState.Delivered;
        PlayAnim(AnimType.Delivered);
        await DropDuration; // Awaiting a number waits for that many seconds.
        await WaitForScenario();
        PlayPackageAnim();
        PlayAnim(AnimType.Drive);
        State = DeliveryState.MoveBack;
    }

    /// <summary>Waits while a scenario is running, so that the scooter doesn't drive into it. Throws if the trip is over or the scene has closed.</summary>
    async Task WaitForScenario()
    {
        bool IsTripOver() => _forceComplete || !Spawned || IsDestroyed;
        await Await.While(() => !IsTripOver() && Scenario.IsLetterboxActive);
        if (IsTripOver())
            throw new OperationCanceledException();
    }

    /// <summary>Ends the trip, unless that has already happened. The scooter then looks as it does while it waits for an order.</summary>
    async Task EndTrip()
    {
        if (State == DeliveryState.Waiting || IsDestroyed)
            return;
        State = DeliveryState.Waiting;
        // If the trip was ended early, the scooter may be hidden.
        PlayFadeAnim(fadeOut: false).Complete();
        await SetStopAnim();
    }

    void PlayRide() => SoundConfig.C.scooterRide.PlayEntityInDefault(this, is3D: true);
}
