namespace Corvane.Gui;

/// <summary>Shows something of the world in a screen, as large as its rectangle allows: <c>_view.Set(data.view)</c>.</summary>
public class UIPrefabView : WorldObjectView
{
    static readonly Color ShadowOnWater = Color.Hex(0x1166A6, .5f);

    Bounds _bound = Bounds.Empty;
    bool _autoResize = true;

    /// <summary>Size of the picture in units of the world, and where it lies around the point on which the thing stands.</summary>
    public Bounds bound => _bound;

    /// <summary>It throws its shadow on the water around it.</summary>
    public bool Swims { get; init; }

    /// <summary>Units of the screen to one of the world.</summary>
    public float Scale
    {
        get => container.Scale.X;
        set => SetScale(value, _bound.Center.AsVector2());
    }

    /// <param name="reference">Its template.</param>
    /// <param name="autoSize">It fills the rectangle. Otherwise it keeps the <see cref="Scale"/> of the moment.</param>
    /// <param name="callback">Gets the thing when it is there.</param>
    public void Set(AssetReferenceGameObject reference, bool autoSize = true, Action<SceneObject>? callback = null) =>
        Set(() => App.Assets.BuildAsync(reference.guid), autoSize, callback);

    /// <inheritdoc cref="Set(AssetReferenceGameObject, bool, Action{SceneObject})"/>
    /// <param name="loader">Makes the thing, as a loose tree.</param>
    public void Set(Func<Task<SceneObject>> loader, bool autoSize = true, Action<SceneObject>? callback = null)
    {
        _autoResize = autoSize;
        Load(loader, callback).Forget();
    }

    /// <summary>Shows what stands in the world, as it looks at the moment.</summary>
    public void Set(SceneObject thing, bool autoSize = true)
    {
        _autoResize = autoSize;
        SetView(ScreenPose.Copy(thing));
    }

    /// <param name="scale">Units of the screen to one of the world. One that is no number changes nothing.</param>
    /// <param name="middle">The point of the thing that comes to lie in the middle of the rectangle, in units of the world.</param>
    public void SetScale(float scale, Vector2 middle)
    {
        if (!float.IsFinite(scale))
            return;
        container.Scale = new(scale);
        container.Position = new(Rect.Local.Center - middle * scale, 0);
    }

    public override void PlaceTo(WorldObjectView other)
    {
        base.PlaceTo(other);
        if (other is UIPrefabView view)
            SetScale(view.Scale, _bound.Center.AsVector2());
    }

    public override void SetView(SceneObject instance)
    {
        base.SetView(instance);
        ScreenPose.HideShadows(instance);
        if (Swims)
            instance.AddChild(new ThrownShadow(ShadowOnWater)).Object.SiblingIndex = 0;
    }

    protected override void Measure(SceneObject instance) => _bound = ScreenPose.Measure(instance);

    protected override void Fit()
    {
        var room = Rect.Local.Size / _bound.Size.AsVector2();
        SetScale(_autoResize ? MathF.Min(room.X, room.Y) : Scale, _bound.Center.AsVector2());
    }
}
