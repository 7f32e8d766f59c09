namespace Corvane.Gui;

/// <summary>Shows an object of the game world on a screen, as large as its rectangle allows: <c>_view.Set(data.view)</c>.</summary>
public class UIPrefabView : WorldObjectView
{
    static readonly Color ShadowOnWater = Color.Hex(0x1166A6, .5f);

    /// <summary>Whether the object fills the rectangle. Otherwise it keeps its <see cref="Scale"/> when the object or the rectangle changes.</summary>
    bool _autoResize = true;

    /// <summary>The bounding box of the object as seen on the screen, in world units relative to the position of the object.</summary>
    public Bounds bound { get; private set; } = Bounds.Empty;

    /// <summary>Whether the object casts a shadow on the water around it.</summary>
    public bool IsOnWater { get; init; }

    /// <summary>The number of UI units per world unit. Setting it also centres the object in the rectangle.</summary>
    public float Scale
    {
        get => container.Scale.X;
        set => SetScale(value, bound.Center.AsVector2());
    }

    /// <summary>Loads an object and shows it, unless another one is requested in the meantime.</summary>
    /// <param name="autoSize">Whether the object fills the rectangle. Otherwise the current <see cref="Scale"/> stays the same.</param>
    /// <param name="callback">Called with the object as soon as it is shown.</param>
    public void Set(AssetReferenceGameObject reference, bool autoSize = true, Action<SceneObject>? callback = null) =>
        Set(() => App.Assets.BuildAsync(reference.guid), autoSize, callback);

    /// <inheritdoc cref="Set(AssetReferenceGameObject, bool, Action{SceneObject})"/>
    public void Set(Func<Task<SceneObject>> loader, bool autoSize = true, Action<SceneObject>? callback = null)
    {
        _autoResize = autoSize;
        Load(loader, callback).Forget();
    }

    /// <summary>Shows a copy of an object of the world in its current pose.</summary>
    public void Set(SceneObject thing, bool autoSize = true)
    {
        _autoResize = autoSize;
        SetView(ScreenPose.Copy(thing));
    }

    /// <summary>Sets the scale and the position of the object.</summary>
    /// <param name="scale">The number of UI units per world unit. Ignored if it is infinite or NaN, as for an object without a size.</param>
    /// <param name="middle">The point of the object that is in the centre of the rectangle, in world units.</param>
    public void SetScale(float scale, Vector2 middle)
    {
        if (!float.IsFinite(scale))
            return;
        container.Scale = new(scale);
        container.Position = new(Rect.Local.Center - middle * scale, 0);
    }

    /// <summary>Moves this view to the position of another one, and copies its size and scale. The object stays the same.</summary>
    public override void PlaceTo(WorldObjectView other)
    {
        base.PlaceTo(other);
        if (other is UIPrefabView view)
            Scale = view.Scale;
    }

    public override void SetView(SceneObject instance)
    {
        base.SetView(instance);
        ScreenPose.HideShadows(instance);
        // The first child is drawn behind all others.
        if (IsOnWater)
            instance.AddChild(new ThrownShadow(ShadowOnWater)).Object.SiblingIndex = 0;
    }

    protected override void Measure(SceneObject instance) => bound = ScreenPose.Measure(instance);

    protected override void Fit()
    {
        var room = Rect.Local.Size / bound.Size.AsVector2();
        Scale = _autoResize ? MathF.Min(room.X, room.Y) : Scale;
    }
}
