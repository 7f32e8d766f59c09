namespace Corvane.World;

// The entity's view, which contains its model. Another one can replace it at any time, for example when a building is finished.
public abstract partial class EntityBehaviour
{
    /// <summary>The width of the outline that marks an entity, in pixels.</summary>
    public const float OutlineWidth = 4;

    /// <summary>How long an entity blinks when it has become available, in seconds.</summary>
    const float UNLOCK_HIGHLIGHT_DURATION = 3;

    readonly NewestLoad _viewProcess = new();

    /// <summary>The name of the current model, or of the one that is being loaded. Null if there is none, or if <see cref="SetView"/> was used.</summary>
    string? _viewReference;

    /// <summary>The latest loading of a model by <see cref="ReplaceView"/>. It may still be running.</summary>
    Task<bool> _viewLoad = Task.FromResult(false);

    bool _isOutlined;

    /// <summary>The current view, or null if there is none.</summary>
    public EntityView? View { get; private set; }

    /// <summary>Returns whether the model with this name is shown or being loaded.</summary>
    public bool IsCurrentView(string reference) => reference == _viewReference;

    /// <summary>Loads another model and replaces the view. If several loads overlap, only the last requested model is shown.</summary>
    /// <param name="reference">The name of the model. An empty name changes nothing.</param>
    /// <param name="destroy">Whether to destroy the old view. Otherwise it is only hidden.</param>
    /// <returns>Whether the model is shown. False, for example, if another view was requested in the meantime.</returns>
    public virtual Task<bool> ReplaceView(string reference, bool destroy = true)
    {
        if (reference == "")
            return Task.FromResult(false);
        if (!IsCurrentView(reference))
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
        UpdateOutline();
    }

    public void PlayAnimatorAnim(string name) => View.Alive()?.Model.PlayAnim(name);

    /// <inheritdoc cref="EntityView.PlayTrigger"/>
    public virtual Task<bool> PlayAnimatorAnimAsync(string name) => View.Alive()?.PlayTrigger(name) ?? Task.FromResult(false);

    /// <summary>Makes the view light up repeatedly, or stops that.</summary>
    public void Highlight(bool on) => View.Alive()?.blink = on;

    /// <summary>Makes the view light up repeatedly for some seconds. A second call in the meantime doesn't prolong that.</summary>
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

    /// <summary>Builds the model with this name. Override it to add parts that move or change.</summary>
    protected virtual Task<SceneObject> BuildModel(string reference) => App.Assets.BuildAsync(reference);

    /// <summary>Creates the view for a model. Override it to use a derived class.</summary>
    protected virtual EntityView CreateView(SceneObject model) => new(model);

    /// <summary>Called when the entity has another view. Not called when the view was only removed.</summary>
    protected virtual void OnReplaceView() { }

    /// <param name="width">The width in pixels, or 0 to remove the outline.</param>
    protected virtual void ShowOutline(float width) => View.Alive()?.Outline(Color.White, width);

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

    void InstallView(EntityView? view, bool destroy)
    {
        var old = View == view ? null : View.Alive();
        if (destroy)
            old.DestroyObject();
        else
            old?.Object.Active = false;
        View = view;
        if (view == null)
            return;
        view.Object.Active = true;
        view.UpdateState();
        UpdateOutline();
        OnReplaceView();
    }

    void UpdateOutline() => ShowOutline(_isOutlined ? OutlineWidth : 0);
}
