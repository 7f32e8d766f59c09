using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>The scooter that brings orders to those who wrote them. Others make way for it, and a tap on it opens the order board.</summary>
public sealed class VespaBehaviour : TrafficBehaviour
{
    /// <summary>Seconds for handing over the goods.</summary>
    public const float DropDuration = 2;

    /// <summary>Seconds for which the rider looks after his load.</summary>
    const float LookBackDuration = 1.2f;

    /// <summary>Seconds for which the rider lets others pass before he sets out. Each trip has one to spare.</summary>
    const float LongestStay = 1;

    static readonly Quaternion IdleRotation = Rotation.FromDegrees(0, -135, 0);

    bool _forceComplete;
    TimeAwaitable? _shortPathDelay;
    EntityView? _package;

    public DeliveryState State { get; private set; }

    public override int tapPriority => 0;

    protected override bool CanWait => false;

    protected override bool PulseEnabled => false;

    protected override bool SkipTrafficJams => true;

    /// <summary>All the way there and back.</summary>
    public Task Deliver(IReadOnlyList<Vector3> pathTo, float durationTo, IReadOnlyList<Vector3> pathBack, float durationBack) =>
        Deliver(() => MovePath(pathTo, durationTo), () => MovePath(pathBack, durationBack));

    public Task Deliver(ShortPath pathTo, ShortPath pathBack) => Deliver(() => MovePath(pathTo), () => MovePath(pathBack));

    /// <summary>The rider sits up and waves.</summary>
    public async Task PlayGreeting()
    {
        await SeatRider("ted");
        PlayRider("greeting");
    }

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

    protected override Task OnSpawn()
    {
        OwnWhileSpawned(EventManager.Instance.AddHandler<Scenario.Changed>(change => OnScenarioChanged(change.scenario)));
        return base.OnSpawn();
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

    /// <summary>Its rider can't play in a scene and be on his way.</summary>
    void OnScenarioChanged(Scenario scene)
    {
        if (scene.HasCharacter(GlobalConfigs.Instance.characters.ted))
            SetVisible(!scene.IsActive);
    }

    async Task Deliver(Func<Task<bool>> to, Func<Task<bool>> back)
    {
        using var busy = Lock();
        _forceComplete = false;
        await Task.WhenAll(SeatRider("ted"), LoadPackage());
        State = DeliveryState.MoveTo;
        await Await.While(() => !_forceComplete && GameSceneDelivery.Get(Scene) is { IsStreetFree: false }, LongestStay);
        if (!_forceComplete && Spawned && await to())
        {
            State = DeliveryState.Delivered;
            PlayRider("greeting");
            await DropDuration;
            if (!_forceComplete && Spawned && !IsDestroyed)
            {
                DropPackage().Forget();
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
        float fade = path.StartDuration - FADE_DURATION;
        if (fade > LookBackDuration && Random.Shared.Next(2) == 0)
            LookBack(fade - LookBackDuration).Forget();
        if (!await MovePath(path.StartPath, path.StartDuration, new(PlayFadeAnim(fadeOut: true, MathF.Max(.01f, fade)))))
            return false;
        _shortPathDelay = path.Delay.GetAwaiter();
        await _shortPathDelay;
        _shortPathDelay = null;
        if (!Spawned || IsDestroyed)
            return false;
        if (path.EndPath.Length > 1)
            GameSceneTraffic.Get(Scene)?.MakeRoom(this, path.EndPath[0], path.EndPath[1] - path.EndPath[0]);
        PlayFadeAnim(fadeOut: false);
        PlayRider("ride");
        return !_forceComplete && await MovePath(path.EndPath, path.EndDuration);
    }

    /// <summary>Whole again, whatever the trip was doing to it.</summary>
    void Park()
    {
        State = DeliveryState.Waiting;
        PlayFadeAnim(fadeOut: false).Complete();
        RemoveRider();
        _package.DestroyObject();
        _package = null;
        Object.TurnTo(IdleRotation, .5f);
    }

    async Task LookBack(float delay)
    {
        await delay;
        if (!_forceComplete && !IsDestroyed && State is DeliveryState.MoveTo or DeliveryState.MoveBack)
            PlayRider("lookBack");
    }

    async Task LoadPackage()
    {
        if (FindPart("rack") is not { } rack)
            return;
        var package = await App.Assets.BuildAsync("package");
        if (rack.IsDestroyed || _package != null)
        {
            package.Destroy();
            return;
        }
        _package = rack.AddChild(new EntityView(package));
        package.PlayAnim("default");
    }

    /// <summary>It hops off the rack, turns once on the ground, and is taken in.</summary>
    async Task DropPackage()
    {
        if (_package.Alive() is not { } package)
            return;
        _package = null;
        var thing = package.Object;
        Object.Parent!.AddChild(thing, keepWorldPlace: true);
        var (from, turn) = (thing.WorldPosition, thing.WorldRotation);
        float height = from.Y - Object.WorldPosition.Y;
        var to = from + Object.Right * height * 1.4f - new Vector3(0, height, 0);
        await package.Animate(0, 1, 1, time =>
        {
            float way = MathF.Min(1, time * 2);
            thing.WorldPosition = Vector3.Lerp(from, to, way) + new Vector3(0, MathF.Sin(way * MathF.PI) * height, 0);
            thing.WorldRotation = turn * Rotation.FromDegrees(0, 360 * MathF.Max(0, time - .4f) / .6f, 0);
        }).Ended;
        if (!package.IsDestroyed)
            await thing.ScaleTo(0, .2f, Ease.InQuad).Ended;
        package.DestroyObject();
    }
}
