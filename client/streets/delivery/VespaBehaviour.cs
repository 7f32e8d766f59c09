using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>The scooter that delivers completed orders. Other vehicles give way to it. A click on it opens the order board.</summary>
/// <remarks>This part contains the trips. The other one drives along a <see cref="ShortPath"/>, if there isn't enough time for the whole path.</remarks>
public sealed partial class VespaBehaviour : TrafficBehaviour
{
    /// <summary>The animations of the rider, and of the balloons on the package.</summary>
    public enum AnimType
    {
        Wave,
        Drive,
        LookBack,

        /// <summary>The rider hands over the goods.</summary>
        Delivered,

        /// <summary>The rider gets off the scooter.</summary>
        Stop,
    }

    /// <summary>The time for handing over the goods, in seconds.</summary>
    public const float DropDuration = 2;

    /// <summary>The time for which the rider looks back at the package, in seconds.</summary>
    const float LookBackDuration = 1.2f;

    /// <summary>The maximum time for which the rider waits for a free street at the start, in seconds. Each trip includes that much spare time.</summary>
    const float LongestStay = 1;

    /// <summary>The model of the rider. It is only visible on the scooter; elsewhere, the rider is an entity of the town.</summary>
    const string RiderModel = "ted";

    static readonly Quaternion IdleRotation = Rotation.FromDegrees(0, -135, 0);

    /// <summary>Whether the current or last trip was ended early. The next trip must not start before this one has ended completely.</summary>
    bool _forceComplete;

    readonly VehicleRider _rider;

    public VespaBehaviour() => _rider = new(this);

    public DeliveryState State { get; private set; }

    /// <summary>Whether the rider is waving on the scooter, without an order to deliver.</summary>
    public bool IsGreeting { get; private set; }

    public override int tapPriority => 0;

    bool IsTripOver => _forceComplete || !Spawned || IsDestroyed;

    VespaEntityView? VespaView => View.Alive() as VespaEntityView;

    protected override bool CanWait => false;

    protected override bool PulseEnabled => false;

    protected override bool SkipTrafficJams => true;

    /// <summary>Drives to a customer, hands over the goods and returns.</summary>
    /// <returns>False if the trip was ended early.</returns>
    public Task<bool> Deliver(IReadOnlyList<Vector3> pathTo, float durationTo, IReadOnlyList<Vector3> pathBack, float durationBack) =>
        Deliver(() => MovePath(pathTo, durationTo), () => MovePath(pathBack, durationBack));

    /// <inheritdoc cref="Deliver(IReadOnlyList{Vector3}, float, IReadOnlyList{Vector3}, float)"/>
    public Task<bool> Deliver(ShortPath pathTo, ShortPath pathBack) => Deliver(() => MovePath(pathTo), () => MovePath(pathBack));

    /// <summary>Shows the rider waving on the scooter, until he leaves with an order or gets off.</summary>
    public async Task PlayGreeting()
    {
        IsGreeting = true;
        await _rider.Add(RiderModel);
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

    /// <summary>Follows the traffic rules, except during <see cref="Rush"/>, when the scooter jumps over the other vehicles.</summary>
    public override void Update()
    {
        if (!_isRushing)
            base.Update();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.WorldRotation = IdleRotation;
    }

    protected override EntityView CreateView(SceneObject model) => new VespaEntityView(model);

    protected override Task OnSpawn()
    {
        OwnWhileSpawned(EventManager.Instance.AddHandler<Scenario.Changed>(change => OnScenarioChanged(change.scenario)));
        return base.OnSpawn();
    }

    protected override void OnDespawn()
    {
        base.OnDespawn();
        _shortPathDelayAwaitable?.ForceComplete();
    }

    protected override Task OnTap()
    {
        ScreenController.Screen<OrderBoardScreen>().Show().Forget();
        return base.OnTap();
    }

    /// <summary>Hides the scooter in front of a blocked road, and shows it again at the end of its path.</summary>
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

    /// <summary>Hides the scooter during scenarios in which its rider appears.</summary>
    void OnScenarioChanged(Scenario scene)
    {
        if (scene.HasCharacter(GlobalConfigs.Instance.characters.ted))
            SetVisible(!scene.IsActive);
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

    /// <summary>Waits while a scenario is running, so that the scooter doesn't drive through it.</summary>
    /// <returns>False if the trip has ended.</returns>
    async Task<bool> CanGoOn()
    {
        while (!IsTripOver && Scenario.IsLetterboxActive)
            await 0f;
        return !IsTripOver;
    }

    void PlayRide() => SoundConfig.C.scooterRide.PlayEntityInDefault(this, is3D: true);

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

    void PlayAnim(AnimType type)
    {
        VespaView?.PlayBalloonsAnim(type);
        if (type == AnimType.Stop)
            _rider.Remove();
        else
            _rider.Play(type switch { AnimType.Drive => "drive", AnimType.LookBack => "lookBack", _ => "greeting" });
    }

    /// <summary>Plays the animation in which the package falls off the rack, turns around once and disappears.</summary>
    async Task PlayPackageAnim()
    {
        if (VespaView?.TakeBox() is not { } package || package.GetBelow<FBXAnimationController>() is not { } balloons)
            return;
        Object.Parent!.AddChild(package, keepWorldTransform: true);
        balloons.Play("default");
        var (from, turn) = (package.WorldPosition, package.WorldRotation);
        float height = from.Y - Object.WorldPosition.Y;
        var to = from + Object.Right * height * 1.4f - new Vector3(0, height, 0);
        await balloons.Animate(0, 1, 1, time =>
        {
            float progress = MathF.Min(1, time * 2);
            package.WorldPosition = Vector3.Lerp(from, to, progress) + new Vector3(0, MathF.Sin(progress * MathF.PI) * height, 0);
            package.WorldRotation = turn * Rotation.FromDegrees(0, 360 * MathF.Max(0, time - .4f) / .6f, 0);
        }).Ended;
        if (package.IsDestroyed)
            return;
        await package.ScaleTo(0, .2f, Ease.InQuad).Ended;
        package.Destroy();
    }
}
