namespace Corvane.Gui;

/// <summary>Shows something of the world in a screen: the thing itself, not a picture of it. It takes pointers where they meet the thing's colliders.</summary>
/// <remarks>Things are drawn between the graphics of the screen, in the order of the tree, and masks cut them like everything else.</remarks>
public abstract class WorldObjectView : ColliderRaycastTarget
{
    readonly NewestLoad _things = new();
    bool _isFitted;

    protected WorldObjectView() => Object.AddChild(container);

    /// <summary>What is shown. Null while it is being loaded.</summary>
    public SceneObject? view { get => field.Alive(); private set; }

    /// <summary>The thing keeps its size when that of the rectangle changes.</summary>
    public bool ignoreLayout { get; init; }

    /// <summary>Holds the thing, turned as screens show it.</summary>
    protected SceneObject container { get; } = new("c") { Rotation = ScreenPose.Rotation };

    /// <summary>Shows nothing, also when something is on its way.</summary>
    public void Clear()
    {
        _things.Cancel();
        view?.Destroy();
        view = null;
    }

    /// <summary>Takes place and size of another one.</summary>
    public virtual void PlaceTo(WorldObjectView other)
    {
        Object.WorldPosition = other.Object.WorldPosition;
        Rect.Size = other.Rect.Local.Size;
    }

    /// <summary>Shows what the loader gives, unless something else is asked for meanwhile.</summary>
    protected async Task Load(Func<Task<SceneObject>> loader, Action<SceneObject>? callback)
    {
        Clear();
        await _things.Show(this, loader(), instance =>
        {
            SetView(instance);
            callback?.Invoke(instance);
        }, instance => instance.Destroy());
    }

    /// <summary>Shows the thing in the place of the last one.</summary>
    /// <param name="instance">Belongs to the view from now on.</param>
    public virtual void SetView(SceneObject instance)
    {
        Clear();
        instance.Detach();
        (instance.Position, instance.Rotation, instance.Scale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        instance.Active = true;
        // What stands on a screen would else be hit by rays through the world.
        foreach (var collider in instance.AllBelow<Collider>(inactive: true))
            collider.Enabled = false;
        // Players look closer here than in the world, where all is as small.
        foreach (var part in instance.AllBelow<MeshRenderer>(inactive: true))
            part.FarMesh = null;
        Measure(instance);
        if (instance.GetBelow<FBXAnimationController>(inactive: true) == null)
            FBXAnimationController.AddTo(instance);
        container.AddChild(instance);
        view = instance;
        _isFitted = false;
        MarkDirty(Dirty.Mesh);
    }

    /// <summary>Finds out how large it is.</summary>
    /// <param name="instance">Still a loose tree.</param>
    protected abstract void Measure(SceneObject instance);

    /// <summary>Gives the thing its size and its place in the rectangle.</summary>
    protected abstract void Fit();

    /// <summary>There is nothing to draw here, but this is when the rectangle has its size.</summary>
    protected override void BuildMesh(UIMesh mesh)
    {
        if (view == null || _isFitted && ignoreLayout)
            return;
        _isFitted = true;
        Fit();
    }
}
