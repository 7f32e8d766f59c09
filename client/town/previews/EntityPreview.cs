namespace Corvane.Town;

/// <summary>Shows something that only exists while the game runs in its place, while the scene is edited.</summary>
public abstract class EntityPreview : Component
{
    readonly NewestLoad _views = new();

    /// <summary>What it stands for: a record, or a component.</summary>
    public object source { get; set; } = null!;

    /// <summary>What is shown or on its way.</summary>
    public string lastView { get; private set; } = "";

    public SceneObject? viewPreview { get; private set; }

    /// <summary>False when it stands for nothing any more.</summary>
    public virtual bool IsValid => source is not IDestroyable { IsDestroyed: true };

    public abstract Vector3 Position { get; }

    /// <summary>None shows nothing.</summary>
    public abstract AssetReferenceGameObject? ViewRef { get; }

    /// <summary>Shows what its source is like by now.</summary>
    /// <param name="force">Loads also a view that hasn't changed.</param>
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
/// <typeparam name="T">What it stands for.</typeparam>
public abstract class EntityPreview<T> : EntityPreview where T : class
{
    public new T source => (T)base.source;
}
