namespace Corvane.Gui;

/// <summary>Shows an object of the game world on a screen. It is the object itself, not a picture. It receives pointer events only on its colliders.</summary>
/// <remarks>The object is drawn between the graphics of the screen, in the order of the tree, and is clipped by masks.</remarks>
public abstract class WorldObjectView : ColliderRaycastTarget
{
    readonly NewestLoad _things = new();

    bool _isFitted;

    protected WorldObjectView()
    {
        Object.AddChild(container);
        // Rebuilt is called whenever the object or the size of the rectangle changes.
        Rebuilt = FitIfNeeded;
    }

    /// <summary>The object that is shown, or null if there is none, for example while it is loading.</summary>
    public SceneObject? view { get => field.Alive(); private set; }

    /// <summary>Whether the object keeps its size when the size of the rectangle changes.</summary>
    public bool ignoreLayout { get; init; }

    /// <summary>The parent of the object, which rotates it to the perspective of the icons.</summary>
    protected SceneObject container { get; } = new("c") { Rotation = ScreenPose.Rotation };

    /// <summary>Removes the object. If another one is loading, it won't be shown.</summary>
    public void Clear()
    {
        _things.Cancel();
        view?.Destroy();
        view = null;
    }

    /// <summary>Moves this view to the position of another one, and copies its size.</summary>
    public virtual void PlaceTo(WorldObjectView other)
    {
        Object.WorldPosition = other.Object.WorldPosition;
        Rect.Size = other.Rect.Local.Size;
    }

    /// <summary>Loads an object and shows it, unless another one is requested in the meantime.</summary>
    protected async Task Load(Func<Task<SceneObject>> loader, Action<SceneObject>? callback)
    {
        Clear();
        await _things.Show(this, loader(), instance =>
        {
            SetView(instance);
            callback?.Invoke(instance);
        }, instance => instance.Destroy());
    }

    /// <summary>Shows an object instead of the previous one.</summary>
    /// <param name="instance">The object. This view destroys it when it is no longer needed.</param>
    public virtual void SetView(SceneObject instance)
    {
        // Also cancels the current load. If the object comes from a load, that one has already ended.
        Clear();
        Prepare(instance);
        Measure(instance);
        if (instance.GetBelow<FBXAnimationController>(inactive: true) == null)
            FBXAnimationController.AddTo(instance);
        container.AddChild(instance);
        view = instance;
        _isFitted = false;
        MarkDirty(Dirty.Mesh);
    }

    /// <summary>Determines the size of the object.</summary>
    protected abstract void Measure(SceneObject instance);

    /// <summary>Sets the scale and the position of the object within the rectangle.</summary>
    protected abstract void Fit();

    static void Prepare(SceneObject instance)
    {
        instance.Detach();
        (instance.Position, instance.Rotation, instance.Scale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        instance.Active = true;
        // Otherwise, raycasts through the world would hit the object on the screen. This view also finds disabled colliders.
        foreach (var collider in instance.AllBelow<Collider>(inactive: true))
            collider.Enabled = false;
        // Players look more closely here than in the world, so the simplified mesh isn't detailed enough.
        foreach (var part in instance.AllBelow<MeshRenderer>(inactive: true))
            part.FarMesh = null;
    }

    void FitIfNeeded()
    {
        if (view == null || _isFitted && ignoreLayout)
            return;
        _isFitted = true;
        Fit();
    }
}
