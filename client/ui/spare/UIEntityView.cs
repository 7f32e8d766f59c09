namespace Corvane.Gui;

/// <summary>Shows an object of the game world so that the ground beneath it fills the rectangle. Objects that need the same area have the same scale.</summary>
public sealed class UIEntityView : WorldObjectView
{
    const float SmallestRadius = .5f;

    /// <summary>The size of the area that the object covers on the ground, in cells. Ignored if <see cref="_radius"/> is set.</summary>
    Vector2 _size;

    float? _radius;
    float _viewScale = 1;

    /// <summary>The minimum scale, in UI units per world unit. 0 means no minimum.</summary>
    public float MinScale { get; init; }

    /// <summary>The maximum scale, in UI units per world unit. 0 means no maximum.</summary>
    public float MaxScale { get; init; }

    /// <summary>Whether the object's front corner, instead of its centre, is at the lower edge of the rectangle. Has no effect if the area is round.</summary>
    public bool MoveCenter { get; init; } = true;

    public void Set(PlayerEntityData data, Action<SceneObject>? callback = null) => Set(data.view, data.sizeX, data.sizeY, callback: callback);

    /// <summary>Loads an object and shows it.</summary>
    /// <param name="sizeX">The size of the area that the object covers on the ground, in cells along the first axis.</param>
    /// <param name="viewScale">An additional scale, which is applied after the object was fitted into the rectangle.</param>
    public void Set(AssetReferenceGameObject reference, float sizeX, float sizeY, float viewScale = 1, Action<SceneObject>? callback = null)
    {
        (_size, _viewScale) = (new(sizeX, sizeY), viewScale);
        Load(() => App.Assets.BuildAsync(reference.guid), callback).Forget();
    }

    protected override void Measure(SceneObject instance)
    {
        _radius = instance.GetBelow<PrefabRadius>(inactive: true)?.Radius;
        if (_radius == null && (_size.X <= 0 || _size.Y <= 0))
        {
            var ground = instance.CalculateBounds().Size;
            _radius = MathF.Max(ground.X, ground.Z) / 2;
        }
    }

    protected override void Fit()
    {
        // A square lot appears as wide as its diagonal, a round area as wide as its diameter. Both appear half as high as they are wide.
        float width = _radius is { } radius ? 2 * MathF.Max(radius, SmallestRadius) : _size.Length();
        float height = width / 2;
        float scale = MathF.Min(Rect.Width / width, Rect.Height / height);
        if (MaxScale != 0)
            scale = MathF.Min(MaxScale, scale);
        if (MinScale != 0)
            scale = MathF.Max(MinScale, scale);
        scale *= _viewScale;
        container.Scale = new(scale);
        float lift = MoveCenter && _radius == null ? height * scale / 2 : 0;
        container.Position = new(Rect.Local.Center.X, Rect.Local.Y + lift, 0);
    }
}
