using Corvane.Gui;

namespace Corvane.World;

/// <summary>Something that stands in the world and can be tapped. Its look is an <see cref="EntityView"/> of its own.</summary>
public abstract class EntityBehaviour : Component, IDefaultTapHandler, IChangeEvent, ILockable
{
    /// <summary>Of the line that marks it, in pixels.</summary>
    public const float OutlineWidth = 4;

    /// <summary>Seconds for which it blinks when it has become available.</summary>
    const float UNLOCK_HIGHLIGHT_DURATION = 3;

    readonly NewestLoad _viewProcess = new();
    Task<bool> _viewLoad = Task.FromResult(false);
    string? _viewReference;
    readonly List<Action> _untilDespawned = [];
    readonly List<LockInstance> _locks = [];
    bool _isTapped, _isOutlined;
    double _answeredAt;

    protected EntityBehaviour() => ui = new(this);

    /// <summary>What others may draw from it has changed.</summary>
    public event Action? OnChange;

    public EntityView? View { get; private set; }

    /// <summary>What stands over it.</summary>
    public WorldUIHolder ui { get; }

    /// <summary>It belongs to a scene, and answers.</summary>
    public bool Spawned { get; private set; }

    /// <summary>The scene that it was put into last.</summary>
    public GameScene? Scene { get; private set; }

    public bool Locked => _locks.Count > 0;

    public virtual int tapPriority => 0;

    /// <summary>In cells of the farm.</summary>
    public virtual Vector2 position
    {
        get => FieldSpace.FromWorld(Object.Position);
        set => Object.Position = FieldSpace.ToWorld(value);
    }

    /// <summary>A click now is the second of two, and means no more than the first.</summary>
    protected bool IsSecondClick => WasJustClicked && !AnswersSecondClick;

    /// <summary>The click that is being answered was the second of two.</summary>
    protected bool AnswersSecondClick { get; private set; }

    bool WasJustClicked => App.Pointers.Now - _answeredAt < ClickDelay.SecondClickTime;

    public LockInstance Lock()
    {
        var token = new LockInstance(this);
        _locks.Add(token);
        return token;
    }

    void ILockable.Unlock(LockInstance token) => _locks.Remove(token);

    public async Task Spawn(GameScene scene)
    {
        if (Spawned)
            return;
        (Spawned, Scene) = (true, scene);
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

    /// <summary>The player has clicked it, or a sign over it. A panel that is about it closes then; any other closes first.</summary>
    public void Tap() => Tap(OnTap);

    /// <inheritdoc cref="Tap()"/>
    /// <param name="answer">For a sign that leads elsewhere.</param>
    public void Tap(Func<Task> answer)
    {
        if (Scene.Alive()?.WorldTool is { } tool && tool.Subject == this)
        {
            // The second click of two that opened the panel doesn't close it.
            if (!WasJustClicked)
                tool.GiveWay().Forget();
        }
        else if (!_isTapped)
            RunTap(answer).Forget();
    }

    public void LongTap()
    {
        if (!Locked)
            OnLongTap();
    }

    public bool IsCurrentView(string reference) => reference == _viewReference;

    /// <summary>Loads another look. If several loads overlap, the last one asked for stays.</summary>
    /// <param name="reference">Name of the model. An empty one changes nothing.</param>
    /// <param name="destroy">Drops the old look; else it is only hidden.</param>
    /// <returns>False when another look took its place meanwhile.</returns>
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

    /// <summary>Gives it a look that somebody has made, in place of all that still load.</summary>
    /// <param name="view">Stands below it already. Null for none.</param>
    /// <param name="destroy">Drops the old look; else it is only hidden.</param>
    public void SetView(EntityView? view, bool destroy)
    {
        _viewProcess.Cancel();
        _viewReference = null;
        InstallView(view, destroy);
    }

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

    /// <summary>A white line that marks it, whatever it looks like meanwhile.</summary>
    public void SetOutline(bool shown)
    {
        if (_isOutlined == shown)
            return;
        _isOutlined = shown;
        ShowOutline();
    }

    /// <summary>Lets its model do something.</summary>
    public void PlayAnimatorAnim(string name) => View.Alive()?.Model.PlayAnim(name);

    /// <inheritdoc cref="EntityView.PlayTrigger"/>
    public virtual Task<bool> PlayAnimatorAnimAsync(string name) => View.Alive()?.PlayTrigger(name) ?? Task.FromResult(false);

    /// <summary>Light runs over it again and again.</summary>
    public void Highlight(bool on) => View.Alive()?.blink = on;

    /// <inheritdoc cref="Highlight(bool)"/>
    /// <param name="duration">In seconds.</param>
    public async Task Highlight(float duration)
    {
        if (View.Alive() == null)
            return;
        Highlight(true);
        await duration;
        Highlight(false);
    }

    /// <summary>Shows that the player may use it from now on.</summary>
    public virtual Task Unlock() => Highlight(UNLOCK_HIGHLIGHT_DURATION);

    /// <summary>What the player calls it.</summary>
    public virtual LString GetName() => (LString)"";

    public virtual void Changed()
    {
        View.Alive()?.UpdateState();
        OnChange?.Invoke();
    }

    /// <summary>For what it follows while it belongs to a scene: <c>OwnWhileSpawned(Inventory.Follow(UpdateSign))</c>.</summary>
    protected void OwnWhileSpawned(Action undo)
    {
        if (Spawned)
            _untilDespawned.Add(undo);
        else
            undo();
    }

    protected virtual Task OnSpawn() => Task.CompletedTask;

    protected virtual void OnDespawn() { }

    /// <summary>Builds a model of its own, with all that moves or changes in it.</summary>
    /// <param name="reference">Name of the model.</param>
    protected virtual Task<SceneObject> BuildModel(string reference) => App.Assets.BuildAsync(reference);

    /// <summary>What it is seen as. Some entities need more of it.</summary>
    protected virtual EntityView CreateView(SceneObject model) => new(model);

    /// <summary>It has another look.</summary>
    protected virtual void OnReplaceView() { }

    /// <summary>Until the task ends, further taps count for nothing.</summary>
    protected virtual Task OnTap() => Task.CompletedTask;

    protected virtual void OnLongTap() { }

    protected override void OnDestroy() => Despawn();

    async Task RunTap(Func<Task> answer)
    {
        _isTapped = true;
        (AnswersSecondClick, _answeredAt) = (IsSecondClick, App.Pointers.Now);
        try
        {
            // A restart takes the player away before it takes the world.
            if (await ClearTheWorld() && !IsDestroyed && !Locked && Profile.current != null)
                await answer();
        }
        finally
        {
            _isTapped = false;
        }
    }

    /// <summary>A panel that still comes or goes doesn't swallow the tap, and an open one gives way.</summary>
    async Task<bool> ClearTheWorld()
    {
        var screens = ScreenController.Instance;
        while (screens.InTransition)
            await 0f;
        return !screens.IsSceneBlocked && (Scene.Alive()?.WorldTool is not { } tool || tool.Subject != this && await tool.GiveWay());
    }

    async Task<bool> LoadView(string reference, bool destroy)
    {
        try
        {
            return await _viewProcess.Show(this, BuildModel(reference), model => InstallView(Object.AddChild(CreateView(model)), destroy), model => model.Destroy());
        }
        catch when (IsCurrentView(reference))
        {
            // The next request shall try again.
            _viewReference = null;
            throw;
        }
    }

    /// <param name="width">0 for none.</param>
    protected virtual void ShowOutline(float width) => View.Alive()?.Outline(Color.White, width);

    void ShowOutline() => ShowOutline(_isOutlined ? OutlineWidth : 0);
}
