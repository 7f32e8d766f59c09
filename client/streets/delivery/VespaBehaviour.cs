using Corvane.Gui;
using Corvane.Gui.Trade;

namespace Corvane.Streets;

/// <summary>The scooter that brings orders to those who wrote them. Others make way for it, and a tap on it opens the order board.</summary>
public sealed class VespaBehaviour : TrafficBehaviour
{
    /// <summary>Seconds for handing over the goods.</summary>
    public const float DropDuration = 2;

    static readonly Quaternion IdleRotation = Rotation.FromDegrees(0, -135, 0);

    bool _forceComplete;
    TimeAwaitable? _shortPathDelay;

    public DeliveryState State { get; private set; }

    public override int tapPriority => 0;

    protected override bool CanWait => false;

    protected override bool PulseEnabled => false;

    protected override bool SkipTrafficJams => true;

    /// <summary>All the way there and back.</summary>
    public Task Deliver(IReadOnlyList<Vector3> pathTo, float durationTo, IReadOnlyList<Vector3> pathBack, float durationBack) =>
        Deliver(() => MovePath(pathTo, durationTo), () => MovePath(pathBack, durationBack));

    public Task Deliver(ShortPath pathTo, ShortPath pathBack) => Deliver(() => MovePath(pathTo), () => MovePath(pathBack));

    /// <summary>Ends the trip at once. Who asks puts it back to its place.</summary>
    /// <returns>False when it is at home.</returns>
    public bool TryForceCompleteDelivery()
    {
        if (State == DeliveryState.Waiting)
            return false;
        _forceComplete = true;
        if (State == DeliveryState.Delivered)
            Park();
        InterruptMove();
        _shortPathDelay?.ForceComplete();
        return true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.WorldRotation = IdleRotation;
    }

    protected override void OnDespawn()
    {
        base.OnDespawn();
        _shortPathDelay?.ForceComplete();
    }

    protected override Task OnTap()
    {
        ScreenController.Screen<OrderBoardScreen>().Show().Forget();
        return base.OnTap();
    }

    /// <summary>It vanishes before the jam and comes back where the way ends.</summary>
    protected override void SkipJam()
    {
        if (state != MoveState.Stopped && MoveSequence is { } move)
            Skip(move).Forget();

        async Task Skip(Tween move)
        {
            state = MoveState.Stopped;
            move.Pause();
            await PlayFadeAnim(fadeOut: true).Ended;
            await Await.While(() => move.IsRunning, move.Duration - move.Elapsed - 2 * FADE_DURATION);
            move.Complete();
            if (!IsDestroyed)
                PlayFadeAnim(fadeOut: false);
        }
    }

    async Task Deliver(Func<Task<bool>> to, Func<Task<bool>> back)
    {
        using var busy = Lock();
        _forceComplete = false;
        await SeatRider("ted");
        State = DeliveryState.MoveTo;
        if (await to())
        {
            State = DeliveryState.Delivered;
            PlayRider("greeting");
            await DropDuration;
            if (!_forceComplete && Spawned && !IsDestroyed)
            {
                PlayRider("ride");
                State = DeliveryState.MoveBack;
                await back();
            }
        }
        if (!IsDestroyed && State != DeliveryState.Waiting)
            Park();
    }

    async Task<bool> MovePath(ShortPath path)
    {
        if (!await MovePath(path.StartPath, path.StartDuration, new(PlayFadeAnim(fadeOut: true, MathF.Max(.01f, path.StartDuration - FADE_DURATION)))))
            return false;
        _shortPathDelay = path.Delay.GetAwaiter();
        await _shortPathDelay;
        _shortPathDelay = null;
        if (!Spawned || IsDestroyed)
            return false;
        PlayFadeAnim(fadeOut: false);
        return !_forceComplete && await MovePath(path.EndPath, path.EndDuration);
    }

    /// <summary>Whole again, whatever the trip was doing to it.</summary>
    void Park()
    {
        State = DeliveryState.Waiting;
        PlayFadeAnim(fadeOut: false).Complete();
        RemoveRider();
        Object.TurnTo(IdleRotation, .5f);
    }
}
