using Corvane.Story;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>A vehicle that waits for obstacles ahead. If it has to wait too long, it disappears.</summary>
/// <remarks>
/// This part moves the vehicle, and detects obstacles with a ray that begins inside the vehicle and ends a little in front of it. The other part decides
/// what to do about an obstacle.
/// </remarks>
public partial class TrafficBehaviour : MovableEntityBehaviour, ITrafficObstacle, IUpdate
{
    public enum MoveState
    {
        /// <summary>The vehicle has arrived, or it is disappearing.</summary>
        Stopped,
        Moving,
        Waiting,
    }

    /// <summary>How far the ray reaches beyond the front of the vehicle, in world units.</summary>
    const float RAYCAST_DISTANCE = .25f;

    /// <summary>The height of the ray, in world units.</summary>
    const float RAYCAST_ORIGIN_OFFSET = .25f;

    /// <summary>How far behind the vehicle's centre the ray begins, as a share of the vehicle's length.</summary>
    const float StartBehindCenter = .25f;

    readonly Hit[] _raycastHits = new Hit[10];

    /// <summary>The length of the whole ray, from its start inside the vehicle, in world units.</summary>
    float _raycastDistance;

    /// <summary>Whether the vehicle is hidden and paused because of a scenario. Its <see cref="state"/> stays the same.</summary>
    bool _isPausedForScenario;

    Tween? _pulseTween, _pauseFade;

    public MoveState state { get; protected set; }

    /// <summary>Makes vehicles ignore clicks, so that the player can click what is behind them.</summary>
    public override int tapPriority => IDefaultTapHandler.Untappable;

    /// <summary>The object that determines the position and the direction of the ray.</summary>
    protected virtual SceneObject RaycastTransform => Object;

    /// <summary>Whether the vehicle bounces a little while it moves.</summary>
    protected virtual bool PulseEnabled => true;

    /// <summary>The start of the ray: behind the vehicle's centre, and a quarter of its width to the right.</summary>
    /// <remarks>So the ray also hits what already overlaps the front, but nothing on the opposite lane.</remarks>
    Vector3 RaycastOrigin => RaycastTransform.WorldPosition
        - RaycastTransform.Forward * (Bounds.Size.Z * StartBehindCenter)
        + RaycastTransform.Right * (Bounds.Size.X / 4)
        + RaycastTransform.Up * RAYCAST_ORIGIN_OFFSET;

    /// <summary>Returns what the ray hits, other than the vehicle itself, or null.</summary>
    public ITrafficObstacle? GetObstacleOnPath()
    {
        int count = App.Picking.Raycast(new(RaycastOrigin, RaycastTransform.Forward), _raycastHits, GameSceneTraffic.ColliderMask, _raycastDistance);
        for (int i = 0; i < count; i++)
            if (_raycastHits[i].Object.GetAbove<ITrafficObstacle>() is { } obstacle && obstacle != this)
                return obstacle;
        return null;
    }

    /// <summary>Makes the vehicle disappear in a cloud of dust, and ends its movement.</summary>
    public async Task StopMove()
    {
        if (state == MoveState.Stopped)
            return;
        state = MoveState.Stopped;
        waitingFor = null;
        var move = MoveSequence;
        move?.Pause();
        if (Object.Active && View.Alive() is { } seen)
            Puff.Cover(Object.Parent!, seen).Forget();
        await PlayFadeAnim(fadeOut: true).Ended;
        move?.Kill();
    }

    protected override void OnCreate() =>
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(_ => PauseForScenario(Scenario.IsLetterboxActive)));

    protected override void UpdateBounds()
    {
        base.UpdateBounds();
        float distanceToFront = Bounds.Size.Z * (StartBehindCenter + .5f);
        _raycastDistance = distanceToFront + RAYCAST_DISTANCE;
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
        // A vehicle that was waiting for an obstacle goes on waiting. One whose trip was ended in the meantime only appears again.
        else if (state == MoveState.Moving)
            MoveSequence?.Resume();
        _pauseFade?.Kill();
        _pauseFade = PlayFadeAnim(fadeOut: isRunning);
    }
}
