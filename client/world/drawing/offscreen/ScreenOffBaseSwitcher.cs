namespace Corvane.World;

/// <summary>Changes the appearance of the objects below this one each time they come into view.</summary>
public abstract class ScreenOffBaseSwitcher : Component
{
    ScreenOffBase? _screenOffAnimator;

    /// <summary>The radius of the area that triggers a change when it comes into view, in world units.</summary>
    public float cullingSize { get; init; } = 1;

    /// <summary>The centre of the area whose visibility is checked. Null uses the object of this component.</summary>
    public SceneObject? cullingTransform { get; init; }

    /// <summary>Whether the settings contain nothing to switch between.</summary>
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
