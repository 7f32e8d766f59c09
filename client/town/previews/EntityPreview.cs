namespace Corvane.Town;

/// <summary>Shows an object while its scene is edited, although the object itself exists only in the running game.</summary>
public abstract class EntityPreview : Component
{
    readonly NewestLoad _views = new();

    /// <summary>The record or component that the preview shows.</summary>
    public object source { get; set; } = null!;

    /// <summary>The name of the model that is shown or being loaded. Empty for none.</summary>
    public string lastView { get; private set; } = "";

    public SceneObject? viewPreview { get; private set; }

    /// <summary>Whether the object that the preview shows still exists. Otherwise, the preview is removed.</summary>
    public virtual bool IsValid => source is not IDestroyable { IsDestroyed: true };

    public abstract Vector3 Position { get; }

    public abstract AssetReferenceGameObject? ViewRef { get; }

    /// <summary>Updates the position, and the model if it has changed or if that is forced.</summary>
    public virtual void UpdateView(bool force)
    {
        Object.Position = Position;
        string view = ViewRef?.guid ?? "";
        if (view == lastView && !force)
            return;
        lastView = view;
        _views.Show(this, Build(view), SetView, unwanted => unwanted?.Destroy()).Forget();
    }

    protected virtual void OnViewInstantiate(SceneObject view) { }

    static async Task<SceneObject?> Build(string view) => view == "" ? null : await App.Assets.BuildAsync(view);

    void SetView(SceneObject? view)
    {
        viewPreview?.Destroy();
        viewPreview = view;
        if (view != null)
            OnViewInstantiate(Object.AddChild(view));
    }
}

/// <inheritdoc/>
/// <typeparam name="T">The class of the object that the preview shows.</typeparam>
public abstract class EntityPreview<T> : EntityPreview where T : class
{
    public new T source => (T)base.source;
}
