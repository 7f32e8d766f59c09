namespace Corvane.World;

// The entity's view, which contains its model. Another one can replace it at any time, for example when a building is finished.
public abstract partial class EntityBehaviour
{
    /// <summary>Discards a model if another view was requested while it was loading.</summary>
    readonly NewestLoad _viewProcess = new();

    /// <summary>The name of the current model, or of the one that is being loaded. Null if there is none, or if <see cref="SetView"/> was used.</summary>
    string? _viewReference;

    /// <summary>The latest loading of a model by <see cref="ReplaceView"/>. It may still be running.</summary>
    Task<bool> _viewLoad = Task.FromResult(false);

    public EntityView? View { get; private set; }

    /// <summary>Returns whether the last requested model has this name. It may still be loading. False after <see cref="SetView"/>.</summary>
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

    /// <summary>Builds the model with this name. Override it to add parts that move or change. The model may be discarded before it is shown.</summary>
    protected virtual Task<SceneObject> BuildModel(string reference) => App.Assets.BuildAsync(reference);

    /// <summary>Creates the view for a model. Override it to use a derived class.</summary>
    protected virtual EntityView CreateView(SceneObject model) => new(model);

    /// <summary>Called when the entity has another view. Not called when the view was only removed.</summary>
    protected virtual void OnReplaceView() { }

    async Task<bool> LoadView(string reference, bool destroy)
    {
        try
        {
            return await _viewProcess.Show(
                this, BuildModel(reference), show: model => InstallView(Object.AddChild(CreateView(model)), destroy), discard: model => model.Destroy());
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
}
