using Corvane.Story;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>A vehicle that waits for obstacles ahead. If it has to wait too long, it disappears.</summary>
public class TrafficBehaviour : MovableEntityBehaviour, ITrafficObstacle, IUpdate
{
    public enum MoveState
    {
        Stopped,
        Moving,
        Waiting,
    }

    /// <summary>The distance in front of the vehicle in which it detects obstacles, in world units.</summary>
    const float RAYCAST_DISTANCE = .25f;

    /// <summary>The waiting time after which the vehicle disappears, in seconds.</summary>
    const float MAX_WAITING = 4;

    /// <summary>The waiting time after which the vehicle uses its horn, in seconds.</summary>
    const float UntilHorn = 2.5f;

    /// <summary>The height of the ray that detects obstacles, in world units.</summary>
    const float RAYCAST_ORIGIN_OFFSET = .25f;

    /// <summary>The distance between the vehicle's centre and the start of the ray, as a fraction of the vehicle's length and width.</summary>
    const float RayStart = .25f;

    readonly Hit[] _raycastHits = new Hit[10];
    Tween? _pulseTween, _pauseFade;
    bool _isPausedForScenario;
    float _raycastDistance;

    /// <summary>The time for which the vehicle has been waiting for <see cref="waitingFor"/>, in seconds.</summary>
    float _waitingDuration;

    /// <summary>The vehicle for which <see cref="Push"/> has finished waiting and won't wait again, or null.</summary>
    TrafficBehaviour? _passed;

    public MoveState state { get; protected set; }

    /// <summary>The obstacle for which the vehicle is waiting, or null.</summary>
    public ITrafficObstacle? waitingFor { get; private set; }

    /// <summary>The position in the traffic jam: 1 for the first vehicle that waits. 0 if the vehicle isn't in a jam.</summary>
    public int InJamIndex { get; private set; }

    /// <summary>Whether the vehicle is in a jam that can last any time, such as one in front of a roadblock.</summary>
    public bool IsForceJam { get; private set; }

    /// <summary>Makes vehicles ignore clicks, so that the player can click what is behind them.</summary>
    public override int tapPriority => IDefaultTapHandler.Untappable;

    /// <summary>The object whose position and direction are used to detect obstacles.</summary>
    protected virtual SceneObject RaycastTransform => Object;

    /// <summary>Whether the vehicle waits for other vehicles. Only scooters don't, because they must be on time: they make those ahead disappear.</summary>
    protected virtual bool CanWait => true;

    /// <summary>Whether the vehicle bounces a little while it moves.</summary>
    protected virtual bool PulseEnabled => true;

    /// <summary>Whether the vehicle ignores obstacles with <see cref="ITrafficObstacle.IsForceJam"/>, for which others wait without a time limit.</summary>
    protected virtual bool SkipTrafficJams => false;

    /// <summary>The start of the ray that detects obstacles.</summary>
    /// <remarks>It is behind the vehicle's centre, so that the ray hits what overlaps the front, and to the right, away from the opposite lane.</remarks>
    Vector3 RaycastOrigin
    {
        get
        {
            var from = RaycastTransform;
            return from.WorldPosition
                - from.Forward * (Bounds.Size.Z * RayStart)
                + from.Right * (Bounds.Size.X * RayStart)
                + from.Up * RAYCAST_ORIGIN_OFFSET;
        }
    }

    /// <summary>Returns the obstacle directly ahead, or null.</summary>
    public ITrafficObstacle? GetObstacleOnPath()
    {
        int count = App.Picking.Raycast(new(RaycastOrigin, RaycastTransform.Forward), _raycastHits, GameSceneTraffic.ColliderMask, _raycastDistance);
        for (int i = 0; i < count; i++)
            if (_raycastHits[i].Object.GetAbove<ITrafficObstacle>() is { } obstacle && obstacle != this)
                return obstacle;
        return null;
    }

    public virtual void Update()
    {
        if (state == MoveState.Stopped || _isPausedForScenario)
            return;
        var ahead = GetObstacleOnPath();
        // Two vehicles must never wait for each other.
        if (ahead is TrafficBehaviour first && first.waitingFor == this)
            ahead = null;
        var obstacle = GameSceneTraffic.Get(Scene) is { } traffic ? traffic.RegulateCrossroads(this, ahead) : ahead;
        if (obstacle == null || obstacle.IsForceJam && SkipTrafficJams)
            DriveOn(obstacle);
        else if (obstacle is TrafficBehaviour other && !obstacle.IsForceJam && !CanWait)
            Push(other, isAhead: obstacle == ahead);
        else if (obstacle == ahead && obstacle is TrafficBehaviour { state: MoveState.Stopped })
            // The vehicle ahead has waited too long and is disappearing. Those directly behind it do the same.
            StopMove().Forget();
        else
            WaitFor(obstacle);
    }

    /// <summary>Makes the vehicle disappear in a cloud of dust, and ends its movement.</summary>
    public async Task StopMove()
    {
        if (state == MoveState.Stopped)
            return;
        state = MoveState.Stopped;
        waitingFor = null;
        _waitingDuration = 0;
        var move = MoveSequence;
        move?.Pause();
        if (Object.Active && View.Alive() is { } seen)
            Puff.Cover(Object.Parent!, seen).Forget();
        await PlayFadeAnim(fadeOut: true).Ended;
        move?.Kill();
    }

    /// <summary>Called in each frame in which the vehicle ignores an obstacle because of <see cref="SkipTrafficJams"/>.</summary>
    protected virtual void SkipJam() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(_ => PauseForScenario(Scenario.IsLetterboxActive)));
    }

    protected override void UpdateBounds()
    {
        base.UpdateBounds();
        float untilFront = Bounds.Size.Z * (RayStart + .5f);
        _raycastDistance = untilFront + RAYCAST_DISTANCE;
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        UpdateCollider();
    }

    protected override void OnMoveStart()
    {
        base.OnMoveStart();
        state = MoveState.Moving;
        View.Alive()?.Model.PlayAnim("drive");
        // The view pulses instead of the entity, because the entity's own scale determines the size of the vehicle.
        if (!PulseEnabled || View.Alive() is not { } view)
            return;
        view.Object.Scale = Vector3.One;
        _pulseTween = view.Object.ScaleTo(new Vector3(1, 1.05f, 1), .2f, Ease.Linear).Repeat(backAndForth: true);
    }

    protected override void OnMoveComplete()
    {
        base.OnMoveComplete();
        state = MoveState.Stopped;
        waitingFor = null;
        _pulseTween?.Kill();
    }

    /// <summary>Sets the collider by which other vehicles detect this one.</summary>
    /// <remarks>It is at least as wide as a lane. Otherwise, others would miss a narrow vehicle and drive through it.</remarks>
    void UpdateCollider()
    {
        const float LaneWidth = .5f;
        var collider = View!.Object.Get<BoxCollider>()!;
        collider.Object.Layer = LayersUtils.TrafficColliderLayer;
        float side = MathF.Max(collider.Box.Size.X, LaneWidth / Object.Scale.X) / 2;
        collider.Box = new(collider.Box.Min with { X = -side }, collider.Box.Max with { X = side });
    }

    /// <summary>Pauses and hides the vehicle while a scenario is running. Afterwards, it continues from the same position.</summary>
    void PauseForScenario(bool isRunning)
    {
        if (isRunning == _isPausedForScenario || isRunning && state == MoveState.Stopped)
            return;
        _isPausedForScenario = isRunning;
        if (isRunning)
            MoveSequence?.Pause();
        else if (state == MoveState.Moving)
            MoveSequence?.Resume();
        _pauseFade?.Kill();
        _pauseFade = PlayFadeAnim(fadeOut: isRunning);
    }

    /// <summary>Replaces <see cref="WaitFor"/> if <see cref="CanWait"/> is false: makes a vehicle disappear if it is directly ahead.</summary>
    /// <remarks>This takes a moment, and so does leaving a crossroads. This vehicle pauses in the meantime, but never for more than a second.</remarks>
    void Push(TrafficBehaviour other, bool isAhead)
    {
        const float Patience = 1;
        if (isAhead)
            other.StopMove().Forget();
        if (other == _passed)
            return;
        if (other != waitingFor)
        {
            SetWaiting(other);
            return;
        }
        _waitingDuration += App.Clock.Delta;
        if (_waitingDuration <= Patience)
            return;
        SetWaiting(null);
        _passed = other;
    }

    /// <summary>Continues if the vehicle was waiting. It can skip an obstacle because of <see cref="SkipTrafficJams"/>.</summary>
    void DriveOn(ITrafficObstacle? skipped)
    {
        IsForceJam = false;
        InJamIndex = 0;
        _passed = null;
        if (state == MoveState.Waiting)
            SetWaiting(null);
        if (skipped != null)
            SkipJam();
    }

    /// <summary>Pauses the vehicle until the obstacle has gone. If that takes too long, the vehicle disappears.</summary>
    void WaitFor(ITrafficObstacle obstacle)
    {
        IsForceJam = obstacle.IsForceJam;
        InJamIndex = obstacle.InJamIndex + 1;
        if (obstacle != waitingFor)
        {
            SetWaiting(obstacle);
            return;
        }
        float before = _waitingDuration;
        _waitingDuration += App.Clock.Delta;
        if (before < UntilHorn && _waitingDuration >= UntilHorn)
        {
            var horn = MoveType == MovableMoveType.Bicycle ? SoundConfig.C.bicycleWaits : SoundConfig.C.carWaits;
            horn.PlayEntityInDefault(this, isSingle: true, is3D: true);
        }
        bool isTooLong = _waitingDuration >= MAX_WAITING && !IsForceJam;
        if (isTooLong || InJamIndex > TrafficData.Instance.maxTrafficJamLenght)
            StopMove().Forget();
    }

    /// <summary>Pauses the movement because of an obstacle, or continues it if the obstacle is null.</summary>
    void SetWaiting(ITrafficObstacle? obstacle)
    {
        if (obstacle == null)
            MoveSequence?.Resume();
        else
            MoveSequence?.Pause();
        state = obstacle == null ? MoveState.Moving : MoveState.Waiting;
        waitingFor = obstacle;
        _waitingDuration = 0;
        _passed = null;
    }
}
