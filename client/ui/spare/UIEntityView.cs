namespace Corvane.Gui;

/// <summary>Shows something of the world in a screen so that the ground on which it stands fills the rectangle: things side by side keep their sizes to each other.</summary>
public sealed class UIEntityView : WorldObjectView
{
    const float SmallestRadius = .5f;

    /// <summary>The cells that it covers. Zero for a decoration, which has a radius instead.</summary>
    Vector2 _size;

    float? _radius;
    float _viewScale = 1;

    /// <summary>Units of the screen to one of the world. 0 sets no limit.</summary>
    public float MinScale { get; init; }

    /// <inheritdoc cref="MinScale"/>
    public float MaxScale { get; init; }

    /// <summary>The near corner of its ground touches the lower edge. Otherwise the middle does.</summary>
    public bool MoveCenter { get; init; } = true;

    public void Set(PlayerEntityData data, Action<SceneObject>? callback = null) => Set(data.view, data.sizeX, data.sizeY, callback: callback);

    /// <param name="reference">Its template.</param>
    /// <param name="sizeX">In cells.</param>
    /// <param name="sizeY">In cells.</param>
    /// <param name="viewScale">Makes it larger or smaller than its ground asks for.</param>
    /// <param name="callback">Gets the thing when it is there.</param>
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
        // Ground is seen as a lozenge, twice as wide as high.
        float width = _radius is { } radius ? 2 * MathF.Max(radius, SmallestRadius) : _size.Length();
        float scale = MathF.Min(Rect.Width / width, Rect.Height / (width / 2));
        if (MaxScale != 0)
            scale = MathF.Min(MaxScale, scale);
        if (MinScale != 0)
            scale = MathF.Max(MinScale, scale);
        scale *= _viewScale;
        container.Scale = new(scale);
        float lift = MoveCenter && _radius == null ? width * scale / 4 : 0;
        container.Position = new(Rect.Local.Center.X, Rect.Local.Y + lift, 0);
    }
}
