using Corvane.World;

namespace Corvane.Streets;

/// <summary>Something that walks or drives. It belongs to <see cref="GameSceneMovables"/>, which makes it.</summary>
public class MovableEntityBehaviour : EntityBehaviour
{
    /// <summary>How somebody follows a path.</summary>
    /// <param name="tweens">Run beside the move, from its start.</param>
    public sealed class MovePathOptions(params IEnumerable<Tween> tweens)
    {
        public PathKind pathType { get; init; }

        public Ease Pace { get; init; } = Ease.Linear;

        public List<Tween> joinTweens { get; } = [.. tweens];

        /// <summary>Which of its own axes looks along the path.</summary>
        public Vector3 forwardDirection { get; init; } = Vector3.UnitZ;

        /// <summary>Called with the number of each point as it is passed.</summary>
        public Action<int>? OnWaypointCallback { get; init; }
    }

    /// <summary>Seconds in which it comes or goes.</summary>
    public const float FADE_DURATION = .25f;

    /// <summary>Of whoever has something to say. They come before all that stands behind them.</summary>
    const int SpeakerPriority = 10;

    /// <summary>Whoever looked farther ahead would turn on the lane of others already.</summary>
    const float LookAhead = .15f;

    /// <summary>Models look towards the camera, which is backwards in the world.</summary>
    static readonly Quaternion ModelRotation = Rotation.FromDegrees(0, 180, 0);

    readonly ContactShadow _shadow = new();

    Sequence? _moveSequence;
    Tween? _fadeAnimation;

    public MovableEntityBehaviour() => Children = [_shadow];

    public event Action? OnTapEvent;

    /// <summary>It has left the scene. Told once.</summary>
    public event Action<MovableEntityBehaviour>? OnMovableDestroy;

    public override int tapPriority => OnTapEvent == null ? base.tapPriority : SpeakerPriority;

    public MovableEntityData data { get; private set; } = null!;

    /// <summary>Units of the world a second.</summary>
    public float Speed => data.speed;

    public MovableMoveType MoveType => data.moveType;

    /// <summary>The box around what is seen of it, as if it stood unturned at the origin.</summary>
    public Bounds Bounds { get; private set; }

    /// <summary>The move that is under way; it can be paused.</summary>
    protected Tween? MoveSequence => _moveSequence;

    /// <summary>Tells it what it is. Once.</summary>
    public void Init(MovableEntityData data)
    {
        if (this.data != null)
            throw new InvalidOperationException("Movable already init");
        this.data = data;
        Object.Name = data.name;
    }

    /// <summary>Somebody else plays its part: it goes on with what it does, but isn't seen.</summary>
    public void SetVisible(bool visible)
    {
        View.Alive()?.Object.Active = visible;
        _shadow.Enabled = visible;
    }

    /// <param name="scale">0 and less count as 1.</param>
    public void SetScale(float scale) => Object.Scale = new(scale > 0 ? scale : 1);

    public float GetMoveDuration(IReadOnlyList<Vector3> path) => Utils.GetMoveDuration(path, Speed);

    /// <summary>Follows the points at its own speed.</summary>
    /// <inheritdoc cref="MovePath(IReadOnlyList{Vector3}, float, MovePathOptions?)"/>
    public Task<bool> MovePath(IReadOnlyList<Vector3> path, MovePathOptions? opts = null) => MovePath(path, GetMoveDuration(path), opts);

    /// <param name="path">Points in the world. It begins at the first one.</param>
    /// <param name="duration">In seconds.</param>
    /// <param name="opts">None: straight from point to point.</param>
    /// <returns>False when it didn't reach the end, or there was no path at all.</returns>
    public async Task<bool> MovePath(IReadOnlyList<Vector3> path, float duration, MovePathOptions? opts = null)
    {
        if (path.Count == 0)
            return false;
        opts ??= new();
        OnMoveStart();
        Object.WorldPosition = path[0];
        var sequence = _moveSequence = new Sequence(this);
        sequence.Append(Object.FollowPath(path as Vector3[] ?? [.. path], duration, new() { Kind = opts.pathType, Forward = opts.forwardDirection, LookAhead = LookAhead, Passed = opts.OnWaypointCallback }, opts.Pace));
        foreach (var tween in opts.joinTweens)
            sequence.Join(tween);
        bool arrived = await sequence.Ended;
        OnMoveComplete();
        return arrived;
    }

    /// <summary>The same, and it vanishes at the end.</summary>
    /// <inheritdoc cref="MovePath(IReadOnlyList{Vector3}, float, MovePathOptions?)"/>
    public Task<bool> MovePathFadeOut(IReadOnlyList<Vector3> path, MovePathOptions? opts = null)
    {
        float duration = GetMoveDuration(path);
        opts ??= new();
        opts.joinTweens.Add(PlayFadeAnim(fadeOut: true, duration - FADE_DURATION));
        return MovePath(path, duration, opts);
    }

    /// <summary>Stops where it is. Whoever awaits the move hears that it didn't arrive.</summary>
    public void InterruptMove() => _moveSequence?.Kill();

    /// <summary>It grows from the ground, or shrinks away.</summary>
    /// <param name="fadeOut">It is hidden afterwards.</param>
    /// <param name="delay">Seconds before it begins.</param>
    public Tween PlayFadeAnim(bool fadeOut, float delay = 0)
    {
        if (delay == 0)
            Begin();
        return _fadeAnimation = this.Animate(0, 1, FADE_DURATION, progress => Grow(fadeOut ? 1 - progress : progress), fadeOut ? Ease.InQuad : Ease.OutQuad)
            .After(delay).OnStart(Begin).OnEnd(ended =>
            {
                if (!ended)
                    return;
                Object.Active = !fadeOut;
                Grow(1);
            });

        void Begin()
        {
            Object.Active = true;
            Grow(fadeOut ? 1 : 0);
        }
    }

    /// <summary>It looks different, so it may have another size.</summary>
    protected virtual void UpdateBounds()
    {
        Bounds = Object.CalculateBounds(local: true);
        _shadow.Size = new Vector2(Bounds.Size.X, Bounds.Size.Z) / Object.Scale.X;
    }

    protected virtual void OnMoveStart() { }

    /// <summary>Also when it didn't arrive.</summary>
    protected virtual void OnMoveComplete() { }

    protected override Task OnSpawn() => ReplaceView(data.view.guid);

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        View!.Model.Rotation = ModelRotation;
        View.UpdateState();
        UpdateBounds();
    }

    protected override Task OnTap()
    {
        OnTapEvent?.Invoke();
        return Task.CompletedTask;
    }

    protected override void OnDespawn()
    {
        base.OnDespawn();
        _moveSequence?.Kill();
        _fadeAnimation?.Kill();
        var told = OnMovableDestroy;
        OnMovableDestroy = null;
        told?.Invoke(this);
    }

    void Grow(float growth)
    {
        // Nothing is so small that its matrices can't be turned round.
        var scale = new Vector3(MathF.Max(growth, .01f));
        _shadow.Object.Scale = scale;
        View.Alive()?.Model.Scale = scale;
    }
}
