namespace Corvane.World;

/// <summary>Lets what stands below it change while nobody looks.</summary>
public abstract class ScreenOffBaseSwitcher : Component
{
    ScreenOffBase? _screenOffAnimator;

    /// <summary>Radius of the sphere that counts as seen.</summary>
    public float cullingSize { get; init; } = 1;

    /// <summary>The sphere's middle. Null: this object.</summary>
    public SceneObject? cullingTransform { get; init; }

    /// <summary>There is nothing to switch.</summary>
    protected abstract bool IsEmpty { get; }

    protected abstract ScreenOffBase CreateController();

    public void SetOffScreenAnimEnabled(bool enabled) => _screenOffAnimator?.SetOffScreenEnabled(enabled);

    protected override void OnCreate()
    {
        if (IsEmpty)
            return;
        _screenOffAnimator = CreateController();
        _screenOffAnimator.SetOffScreenEnabled(true);
        var area = (cullingTransform ?? Object).Add(new VisibilityArea { Camera = Cameras.Instance?.TerrainCamera, Radius = cullingSize });
        _screenOffAnimator.SubscribeToCullingGroup(area);
        Own(area.DestroyComponent);
        _screenOffAnimator.PlayOnAwake();
    }
}
