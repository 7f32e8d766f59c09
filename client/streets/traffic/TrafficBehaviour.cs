using Corvane.Story;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>A vehicle that waits for what is before it, and gives up when that takes too long.</summary>
public class TrafficBehaviour : MovableEntityBehaviour, ITrafficObstacle, IUpdate
{
    public enum MoveState
    {
        Stopped,
        Moving,
        Waiting,
    }

    /// <summary>How far before it the ray reaches.</summary>
    const float RAYCAST_DISTANCE = .25f;

    /// <summary>Seconds.</summary>
    const float MAX_WAITING = 4;

    /// <summary>Seconds after which it makes itself heard.</summary>
    const float UntilHorn = 2.5f;

    const float RAYCAST_ORIGIN_OFFSET = .25f;

    readonly Hit[] _raycastHits = new Hit[10];
    Tween? _pulseTween, _makingWay;
    bool _madeWay;
    float _raycastDistance, _waitingDuration;

    /// <summary>For whom it has waited long enough.</summary>
    TrafficBehaviour? _passed;

    public MoveState state { get; protected set; }

    /// <summary>None while it drives.</summary>
    public ITrafficObstacle? waitingFor { get; private set; }

    public int InJamIndex { get; private set; }

    public bool IsForceJam { get; private set; }

    /// <summary>A tap goes through it to what stands behind.</summary>
    public override int tapPriority => IDefaultTapHandler.Untappable;

    /// <summary>Where the ray begins. A model may swing out in bends.</summary>
    protected virtual SceneObject RaycastTransform => Object;

    /// <summary>One that can't removes what is before it.</summary>
    protected virtual bool CanWait => true;

    /// <summary>It bounces a little while it drives.</summary>
    protected virtual bool PulseEnabled => true;

    /// <summary>It drives through forced jams.</summary>
    protected virtual bool SkipTrafficJams => false;

    /// <summary>Behind the middle, on the right: there one sees what comes out of a side street.</summary>
    Vector3 RaycastOrigin
    {
        get
        {
            var from = RaycastTransform;
            return from.WorldPosition - from.Forward * (Bounds.Size.Z * .25f) + from.Right * (Bounds.Size.X * .25f) + from.Up * RAYCAST_ORIGIN_OFFSET;
        }
    }

    /// <summary>What is before it, if anything is.</summary>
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
        if (state == MoveState.Stopped || _madeWay)
            return;
        var ahead = GetObstacleOnPath();
        // Two never wait for each other.
        if (ahead is TrafficBehaviour before && before.waitingFor == this)
            ahead = null;
        var obstacle = GameSceneTraffic.Get(Scene) is { } traffic ? traffic.RegulateCrossroads(this, ahead) : ahead;
        if (obstacle == null || obstacle.IsForceJam && SkipTrafficJams)
            DriveOn(obstacle);
        else if (obstacle is TrafficBehaviour other && !obstacle.IsForceJam && !CanWait)
            Push(other, isAhead: obstacle == ahead);
        else if (obstacle == ahead && obstacle is TrafficBehaviour { state: MoveState.Stopped })
            StopMove().Forget();
        else
            WaitFor(obstacle);
    }

    /// <summary>Gives up: it vanishes in a cloud of dust, and its move ends.</summary>
    public async Task StopMove()
    {
        if (state == MoveState.Stopped)
            return;
        (state, _waitingDuration, waitingFor) = (MoveState.Stopped, 0, null);
        var move = MoveSequence;
        move?.Pause();
        if (Object.Active && View.Alive() is { } seen)
            Puff.Cover(Object.Parent!, seen).Forget();
        await PlayFadeAnim(fadeOut: true).Ended;
        move?.Kill();
    }

    /// <summary>Puts somebody on the free seat of the model, if it has one.</summary>
    /// <param name="person">Their model.</param>
    protected async Task SeatRider(string person)
    {
        if (FindPart("seat") is not { Children.Count: 0 } seat || await App.Assets.BuildAsync(person, seat) is not { } rider)
            return;
        FBXAnimationController.AddTo(rider);
        PlayRider("ride");
    }

    /// <param name="state">Of the person's model.</param>
    protected void PlayRider(string state) => FindPart("seat")?.PlayAnim(state);

    protected void RemoveRider() => FindPart("seat")?.DestroyChildren();

    /// <summary>Called in each frame in which it drives through a forced jam.</summary>
    protected virtual void SkipJam() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(_ => MakeWay(Scenario.IsBetweenBars)));
    }

    protected override void UpdateBounds()
    {
        base.UpdateBounds();
        _raycastDistance = Bounds.Size.Z * .75f + RAYCAST_DISTANCE;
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
        // The view bounces, not the entity: that keeps its size.
        if (!PulseEnabled || View.Alive() is not { } view)
            return;
        view.Object.Scale = Vector3.One;
        _pulseTween = view.Object.ScaleTo(new Vector3(1, 1.05f, 1), .2f, Ease.Linear).Repeat(backAndForth: true);
    }

    protected override void OnMoveComplete()
    {
        base.OnMoveComplete();
        (state, waitingFor) = (MoveState.Stopped, null);
        _pulseTween?.Kill();
    }

    /// <summary>What the rays of others meet. Bicycles take up the lane, too: else others would try to pass them on it.</summary>
    void UpdateCollider()
    {
        const float LaneWidth = .5f;
        var collider = View!.Object.Get<BoxCollider>()!;
        collider.Object.Layer = LayersUtils.TrafficColliderLayer;
        float side = MathF.Max(collider.Box.Size.X, LaneWidth / Object.Scale.X) / 2;
        collider.Box = new(collider.Box.Min with { X = -side }, collider.Box.Max with { X = side });
    }

    /// <summary>Nobody drives through the picture of a story. When it is told, they go on from where they were.</summary>
    void MakeWay(bool isTold)
    {
        if (isTold == _madeWay || isTold && state == MoveState.Stopped)
            return;
        _madeWay = isTold;
        if (isTold)
            MoveSequence?.Pause();
        else if (state == MoveState.Moving)
            MoveSequence?.Resume();
        _makingWay?.Kill();
        _makingWay = PlayFadeAnim(fadeOut: isTold);
    }

    /// <summary>Who can't wait stands still for a moment only: until somebody before it has vanished, or has left the crossroads.</summary>
    void Push(TrafficBehaviour other, bool isAhead)
    {
        const float Patience = 1;
        if (isAhead)
            other.StopMove().Forget();
        if (other == _passed)
            return;
        if (other != waitingFor)
            SetWaiting(other);
        else if ((_waitingDuration += App.Clock.Delta) > Patience)
        {
            SetWaiting(null);
            _passed = other;
        }
    }

    void DriveOn(ITrafficObstacle? skipped)
    {
        (IsForceJam, InJamIndex, _passed) = (false, 0, null);
        if (state == MoveState.Waiting)
            SetWaiting(null);
        if (skipped != null)
            SkipJam();
    }

    void WaitFor(ITrafficObstacle obstacle)
    {
        (IsForceJam, InJamIndex) = (obstacle.IsForceJam, obstacle.InJamIndex + 1);
        if (obstacle != waitingFor)
        {
            SetWaiting(obstacle);
            return;
        }
        bool wasPatient = _waitingDuration < UntilHorn;
        _waitingDuration += App.Clock.Delta;
        if (wasPatient && _waitingDuration >= UntilHorn)
            (MoveType == MovableMoveType.Bicycle ? SoundConfig.C.bicycleWaits : SoundConfig.C.carWaits).PlayEntityInDefault(this, isSingle: true, is3D: true);
        if (_waitingDuration >= MAX_WAITING && !IsForceJam || InJamIndex > TrafficData.Instance.maxTrafficJamLenght)
            StopMove().Forget();
    }

    void SetWaiting(ITrafficObstacle? obstacle)
    {
        if (obstacle == null)
            MoveSequence?.Resume();
        else
            MoveSequence?.Pause();
        _passed = null;
        (waitingFor, _waitingDuration, state) = (obstacle, 0, obstacle == null ? MoveState.Moving : MoveState.Waiting);
    }

    /// <summary>A place of its model on which something can be put.</summary>
    protected SceneObject? FindPart(string name) => View.Alive()?.FindPart(name);
}
