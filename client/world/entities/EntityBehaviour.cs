namespace Corvane.World;

/// <summary>An object of the world that can be tapped, such as a building or a ship.</summary>
/// <remarks>This part contains the entity's time in a scene, its clicks and its locks. The others contain its view and what draws attention to it.</remarks>
public abstract partial class EntityBehaviour : Component, IDefaultTapHandler, IChangeEvent, ILockable
{
    readonly List<Action> _untilDespawned = [];
    readonly NestedLock _lock = new();
    readonly EntityTap _tap;

    /// <summary>Whether the entity is still handling a click. Until then, it ignores others.</summary>
    bool _isTapped;

    protected EntityBehaviour()
    {
        ui = new(this);
        _tap = new(this);
    }

    /// <summary>Raised by <see cref="Changed"/>, currently only for the construction of farm buildings.</summary>
    public event Action? OnChange;

    /// <summary>Holds the signs and other UI above the entity.</summary>
    public WorldUIHolder ui { get; }

    /// <summary>Whether the entity is part of a scene: between <see cref="Spawn"/> and <see cref="Despawn"/>.</summary>
    public bool Spawned { get; private set; }

    /// <summary>The scene to which the entity belongs, or belonged last. Null before the first <see cref="Spawn"/>.</summary>
    public GameScene? Scene { get; private set; }

    /// <summary>Whether the entity ignores clicks, for example during an animation.</summary>
    public bool Locked => _lock.Locked;

    public virtual int tapPriority => 0;

    /// <summary>The position on the ground, in farm cells.</summary>
    public virtual Vector2 position
    {
        get => FieldSpace.FromWorld(Object.Position);
        set => Object.Position = FieldSpace.ToWorld(value);
    }

    /// <inheritdoc cref="EntityTap.Clicks"/>
    protected DoubleClicks Clicks => _tap.Clicks;

    public LockInstance Lock() => _lock.Lock();

    void ILockable.Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>Adds the entity to a scene. Does nothing if it is already in one. Completes when it is ready, usually with its model.</summary>
    public async Task Spawn(GameScene scene)
    {
        if (Spawned)
            return;
        Spawned = true;
        Scene = scene;
        ui.Enable();
        await OnSpawn();
    }

    public void Despawn()
    {
        if (!Spawned)
            return;
        Spawned = false;
        OnDespawn();
        _untilDespawned.ForEach(undo => undo());
        _untilDespawned.Clear();
        ui.Disable();
    }

    public virtual void OnTapStarted() { }

    /// <summary>Handles a click on the entity or on a sign above it. An open panel closes first; if it belongs to this entity, nothing else happens.</summary>
    public void Tap() => Tap(OnTap);

    /// <inheritdoc cref="Tap()"/>
    /// <param name="answer">The action to run instead of <see cref="OnTap"/>, for example to open another screen.</param>
    public void Tap(Func<Task> answer)
    {
        if (_tap.HasOpenPanel)
            _tap.ClosePanel();
        else if (_isTapped)
            App.Pointers.Ignore(Object, "it still handles the click before");
        else
            Answer(answer).Forget();
    }

    public void LongTap()
    {
        if (!Locked)
            OnLongTap();
    }

    /// <summary>Returns the name that the player sees.</summary>
    public virtual LString GetName() => (LString)"";

    /// <summary>Updates the view of the entity and raises <see cref="OnChange"/>.</summary>
    public virtual void Changed()
    {
        View.Alive()?.UpdateState();
        OnChange?.Invoke();
    }

    /// <summary>Runs an action when the entity leaves its scene, or immediately if it isn't in one.</summary>
    /// <remarks>The action usually ends a subscription: <c>OwnWhileSpawned(Inventory.Follow(UpdateSign))</c>.</remarks>
    protected void OwnWhileSpawned(Action undo)
    {
        if (Spawned)
            _untilDespawned.Add(undo);
        else
            undo();
    }

    protected virtual Task OnSpawn() => Task.CompletedTask;

    protected virtual void OnDespawn() { }

    /// <summary>Handles a click. Further clicks are ignored until the task completes.</summary>
    protected virtual Task OnTap() => Task.CompletedTask;

    protected virtual void OnLongTap() { }

    protected override void OnDestroy() => Despawn();

    async Task Answer(Func<Task> answer)
    {
        _isTapped = true;
        using var end = new Finally(() => _isTapped = false);
        await _tap.Run(answer);
    }
}
