namespace Corvane.World;

/// <summary>An object of the world that can be tapped. Its visible model is a separate <see cref="EntityView"/>, which can be replaced.</summary>
public abstract class EntityBehaviour : Component, IDefaultTapHandler, IChangeEvent, ILockable
{
    /// <summary>The width of the outline that marks an entity, in pixels.</summary>
    public const float OutlineWidth = 4;

    /// <summary>How long an entity blinks when it has become available, in seconds.</summary>
    const float UNLOCK_HIGHLIGHT_DURATION = 3;

    readonly NewestLoad _viewProcess = new();
    readonly List<Action> _untilDespawned = [];
    readonly NestedLock _lock = new();

    /// <summary>The name of the current model, or of the one that is being loaded. Null if the view has no name.</summary>
    string? _viewReference;

    /// <summary>The latest loading of a model by <see cref="ReplaceView"/>. It may still be running.</summary>
    Task<bool> _viewLoad = Task.FromResult(false);

    readonly EntityTap _tap;

    /// <summary>Whether the entity is still handling a click. Until then, it ignores others.</summary>
    bool _isTapped;

    bool _isOutlined;

    protected EntityBehaviour()
    {
        ui = new(this);
        _tap = new(this);
    }

    /// <summary>Raised when the entity has changed, so that tooltips about it can update.</summary>
    public event Action? OnChange;

    public EntityView? View { get; private set; }

    /// <summary>Holds the signs and other UI above the entity.</summary>
    public WorldUIHolder ui { get; }

    /// <summary>Whether the entity is part of a scene: between <see cref="Spawn"/> and <see cref="Despawn"/>.</summary>
    public bool Spawned { get; private set; }

    /// <summary>The scene to which the entity belongs, or belonged last.</summary>
    public GameScene? Scene { get; private set; }

    public bool Locked => _lock.Locked;

    public virtual int tapPriority => 0;

    /// <summary>The position on the ground, in farm cells.</summary>
    public virtual Vector2 position
    {
        get => FieldSpace.FromWorld(Object.Position);
        set => Object.Position = FieldSpace.ToWorld(value);
    }

    /// <summary>Whether a click at this moment would be the second click of a double click.</summary>
    protected bool IsSecondClick => _tap.IsSecondClick;

    /// <summary>Whether the last tap was the second click of a double click. Only useful inside <see cref="OnTap"/>.</summary>
    protected bool AnswersSecondClick => _tap.AnswersSecondClick;

    public LockInstance Lock() => _lock.Lock();

    void ILockable.Unlock(LockInstance token) => _lock.Unlock(token);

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
        if (_tap.ClosesOwnPanel())
            return;
        if (_isTapped)
            App.Pointers.Ignore(Object, "it still handles the click before");
        else
            Answer().Forget();

        async Task Answer()
        {
            _isTapped = true;
            using var end = new Finally(() => _isTapped = false);
            await _tap.Run(answer);
        }
    }

    public void LongTap()
    {
        if (!Locked)
            OnLongTap();
    }

    public bool IsCurrentView(string reference) => reference == _viewReference;

    /// <summary>Loads another model and replaces the view. If several loads overlap, only the last requested model is shown.</summary>
    /// <param name="reference">The name of the model. An empty name changes nothing.</param>
    /// <param name="destroy">Whether to destroy the old view. Otherwise it is only hidden.</param>
    /// <returns>Whether the model is shown. False, for example, if another view was requested in the meantime.</returns>
    public virtual Task<bool> ReplaceView(string reference, bool destroy = true)
    {
        if (reference == "")
            return Task.FromResult(false);
        if (reference != _viewReference)
        {
            _viewReference = reference;
            _viewLoad = LoadView(reference, destroy);
        }
        return _viewLoad;
    }

    public void ClearView() => SetView(null, destroy: true);

    /// <summary>Replaces the view with an existing child of the entity, or with none, and cancels all loads.</summary>
    public void SetView(EntityView? view, bool destroy)
    {
        _viewProcess.Cancel();
        _viewReference = null;
        InstallView(view, destroy);
    }

    /// <summary>Shows or hides a white outline. It stays when the view is replaced.</summary>
    public void SetOutline(bool shown)
    {
        if (_isOutlined == shown)
            return;
        _isOutlined = shown;
        ShowOutline();
    }

    public void PlayAnimatorAnim(string name) => View.Alive()?.Model.PlayAnim(name);

    /// <inheritdoc cref="EntityView.PlayTrigger"/>
    public virtual Task<bool> PlayAnimatorAnimAsync(string name) => View.Alive()?.PlayTrigger(name) ?? Task.FromResult(false);

    /// <summary>Makes the view light up repeatedly, or stops that.</summary>
    public void Highlight(bool on) => View.Alive()?.blink = on;

    /// <summary>Makes the view light up repeatedly for some seconds.</summary>
    public async Task Highlight(float duration)
    {
        if (View.Alive() == null)
            return;
        Highlight(true);
        await duration;
        Highlight(false);
    }

    /// <summary>Shows the player that the entity has become available.</summary>
    public virtual Task Unlock() => Highlight(UNLOCK_HIGHLIGHT_DURATION);

    /// <summary>Returns the name that the player sees.</summary>
    public virtual LString GetName() => (LString)"";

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

    /// <summary>Builds the model with this name. Override it to add parts that move or change.</summary>
    protected virtual Task<SceneObject> BuildModel(string reference) => App.Assets.BuildAsync(reference);

    /// <summary>Creates the view for a model. Override it to use a derived class.</summary>
    protected virtual EntityView CreateView(SceneObject model) => new(model);

    /// <param name="width">The width in pixels, or 0 to remove the outline.</param>
    protected virtual void ShowOutline(float width) => View.Alive()?.Outline(Color.White, width);

    protected virtual void OnReplaceView() { }

    /// <summary>Handles a click. Further clicks are ignored until the task completes.</summary>
    protected virtual Task OnTap() => Task.CompletedTask;

    protected virtual void OnLongTap() { }

    protected override void OnDestroy() => Despawn();

    void InstallView(EntityView? view, bool destroy)
    {
        if (View.Alive() is { } old && old != view)
            if (destroy)
                old.DestroyObject();
            else
                old.Object.Active = false;
        View = view;
        if (view == null)
            return;
        view.Object.Active = true;
        view.UpdateState();
        ShowOutline();
        OnReplaceView();
    }

    async Task<bool> LoadView(string reference, bool destroy)
    {
        try
        {
            return await _viewProcess.Show(
                this, BuildModel(reference), model => InstallView(Object.AddChild(CreateView(model)), destroy), model => model.Destroy());
        }
        catch when (IsCurrentView(reference))
        {
            // Forget the name, so that the next call of ReplaceView tries to load this model again.
            _viewReference = null;
            throw;
        }
    }

    void ShowOutline() => ShowOutline(_isOutlined ? OutlineWidth : 0);
}
