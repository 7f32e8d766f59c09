using Corvane.World;

namespace Corvane.Streets;

/// <summary>A person or a vehicle, which can follow paths and fade in and out. <see cref="GameSceneMovables"/> creates all of them.</summary>
public class MovableEntityBehaviour : EntityBehaviour
{
    /// <summary>How an entity moves along a path. Can be used for only one movement, because its tweens can't run twice.</summary>
    /// <param name="tweens">Animations that start together with the movement, which ends only after all of them.</param>
    public sealed class MovePathOptions(params IEnumerable<Tween> tweens)
    {
        public PathKind pathType { get; init; }

        public Ease Pace { get; init; } = Ease.Linear;

        public List<Tween> joinTweens { get; } = [.. tweens];

        /// <summary>The axis of the entity that points in the direction of the path.</summary>
        public Vector3 forwardDirection { get; init; } = Vector3.UnitZ;

        /// <summary>Called with the index of each point when the entity reaches it.</summary>
        public Action<int>? OnWaypointCallback { get; init; }
    }

    /// <summary>The time in which an entity appears or disappears, in seconds.</summary>
    public const float FADE_DURATION = .25f;

    /// <summary>The click priority of entities that react to clicks (<see cref="OnTapEvent"/>). It is higher than that of the objects behind them.</summary>
    const int ClickablePriority = 10;

    /// <summary>How far ahead on its path the entity looks, in world units. With a higher value, vehicles turn so early that they leave their lane.</summary>
    const float LookAhead = .15f;

    /// <summary>The rotation of a model in its entity. Models face -z, but entities face +z.</summary>
    static readonly Quaternion ModelRotation = Rotation.FromDegrees(0, 180, 0);

    readonly ContactShadow _shadow = new();
    Tween? _fadeAnimation;

    public MovableEntityBehaviour() => Children = [_shadow];

    public event Action? OnTapEvent;

    /// <summary>Raised once, when the entity has left the scene.</summary>
    public event Action<MovableEntityBehaviour>? OnMovableDestroy;

    public override int tapPriority => OnTapEvent == null ? base.tapPriority : ClickablePriority;

    public MovableEntityData data { get; private set; } = null!;

    /// <summary>The usual speed in world units per second.</summary>
    public float Speed => data.speed;

    public MovableMoveType MoveType => data.moveType;

    /// <summary>The box around the model, as if the entity were at the origin without rotation.</summary>
    public Bounds Bounds { get; private set; }

    /// <summary>The animation of the current movement, or of the previous one if the entity isn't moving. Null if it has never moved.</summary>
    protected Sequence? MoveSequence { get; private set; }

    /// <summary>Sets the record of the entity. Must be called exactly once.</summary>
    public void Init(MovableEntityData data)
    {
        if (this.data != null)
            throw new InvalidOperationException("Movable already init");
        this.data = data;
        Object.Name = data.name;
    }

    /// <summary>Shows or hides the entity. A hidden entity continues to move.</summary>
    public void SetVisible(bool visible)
    {
        View.Alive()?.Object.Active = visible;
        _shadow.Enabled = visible;
    }

    /// <param name="scale">The new scale. Values up to 0 count as 1.</param>
    public void SetScale(float scale) => Object.Scale = new(scale > 0 ? scale : 1);

    public float GetMoveDuration(IReadOnlyList<Vector3> path) => Utils.GetMoveDuration(path, Speed);

    /// <summary>Moves along a path at the usual speed.</summary>
    /// <inheritdoc cref="MovePath(IReadOnlyList{Vector3}, float, MovePathOptions?)"/>
    public Task<bool> MovePath(IReadOnlyList<Vector3> path, MovePathOptions? opts = null) => MovePath(path, GetMoveDuration(path), opts);

    /// <summary>Moves along a path in the world in a number of seconds, starting at its first point. Stop an earlier movement first.</summary>
    /// <returns>False if the entity didn't reach the end, or if the path is empty.</returns>
    public async Task<bool> MovePath(IReadOnlyList<Vector3> path, float duration, MovePathOptions? opts = null)
    {
        if (path.Count == 0)
            return false;
        opts ??= new();
        OnMoveStart();
        Object.WorldPosition = path[0];
        var pathOptions = new PathOptions { Kind = opts.pathType, Forward = opts.forwardDirection, LookAhead = LookAhead, Passed = opts.OnWaypointCallback };
        MoveSequence = new Sequence(this).Append(Object.FollowPath(path as Vector3[] ?? [.. path], duration, pathOptions, opts.Pace));
        foreach (var tween in opts.joinTweens)
            MoveSequence.Join(tween);
        bool arrived = await MoveSequence.Ended;
        OnMoveComplete();
        return arrived;
    }

    /// <summary>Moves along a path at the usual speed, and disappears at its end.</summary>
    /// <inheritdoc cref="MovePath(IReadOnlyList{Vector3}, float, MovePathOptions?)"/>
    public Task<bool> MovePathFadeOut(IReadOnlyList<Vector3> path, MovePathOptions? opts = null)
    {
        float duration = GetMoveDuration(path);
        opts ??= new();
        opts.joinTweens.Add(PlayFadeAnim(fadeOut: true, duration - FADE_DURATION));
        return MovePath(path, duration, opts);
    }

    /// <summary>Stops the current movement. The task of <see cref="MovePath(IReadOnlyList{Vector3}, float, MovePathOptions?)"/> then returns false.</summary>
    public void InterruptMove() => MoveSequence?.Kill();

    /// <summary>Shrinks the entity until it is gone, or enlarges it from nothing to its full size, after a delay in seconds.</summary>
    public Tween PlayFadeAnim(bool fadeOut, float delay = 0)
    {
        float from = fadeOut ? 1 : 0, to = 1 - from;
        // The tween begins later in this frame. Without a delay, the entity changes at once, because the caller may go on with it.
        if (delay == 0)
            Begin();
        _fadeAnimation = this.Animate(from, to, FADE_DURATION, Grow, fadeOut ? Ease.InQuad : Ease.OutQuad).After(delay).OnStart(Begin).OnEnd(End);
        return _fadeAnimation;

        void Begin()
        {
            Object.Active = true;
            Grow(from);
        }

        void End(bool completed)
        {
            if (!completed)
                return;
            Object.Active = !fadeOut;
            // A hidden entity can be shown again without an animation.
            Grow(1);
        }
    }

    /// <summary>Measures the entity and adapts its shadow. Called when the model was replaced.</summary>
    protected virtual void UpdateBounds()
    {
        Bounds = Object.CalculateBounds(local: true);
        _shadow.Size = new Vector2(Bounds.Size.X, Bounds.Size.Z) / Object.Scale.X;
    }

    protected virtual void OnMoveStart() { }

    /// <summary>Called when a movement has ended, even if the entity didn't reach the end of its path.</summary>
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
        InterruptMove();
        _fadeAnimation?.Kill();
        Utils.Take(ref OnMovableDestroy)?.Invoke(this);
    }

    void Grow(float growth)
    {
        // A scale of 0 would make matrices that can't be inverted.
        var scale = new Vector3(MathF.Max(growth, .01f));
        _shadow.Object.Scale = scale;
        View.Alive()?.Model.Scale = scale;
    }
}
