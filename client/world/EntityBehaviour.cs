namespace Corvane;

/// <summary>Something that stands in the world and can be tapped. Its look is an <see cref="EntityView"/> of its own.</summary>
public abstract class EntityBehaviour : Component, IDefaultTapHandler, ILockable
{
    string? _viewAsset;
    int _locks;
    bool _isOutlined;

    public EntityView? View { get; private set; }

    public bool Locked => _locks > 0;

    public virtual int TapPriority => 0;

    /// <summary>In cells of the farm.</summary>
    public Vector2 Position
    {
        get => FieldSpace.FromWorld(Object.Position);
        set => Object.Position = FieldSpace.ToWorld(value);
    }

    public LockInstance Lock()
    {
        _locks++;
        return new(this);
    }

    void ILockable.Unlock(LockInstance token) => _locks--;

    public void Tap()
    {
        if (Locked)
            return;
        View.Alive()?.PlayClickAnim();
        OnTap();
    }

    /// <summary>Loads another look. If several loads overlap, the last one asked for stays.</summary>
    public async Task ReplaceView(string asset)
    {
        if (asset == _viewAsset)
            return;
        _viewAsset = asset;
        var model = await App.Assets.BuildAsync(asset);
        if (asset != _viewAsset || IsDestroyed)
        {
            model.Destroy();
            return;
        }
        View.DestroyObject();
        View = Object.AddChild(new EntityView(model));
        View.Outline(_isOutlined);
    }

    /// <summary>A white line that marks it, whatever it looks like meanwhile.</summary>
    public void SetOutline(bool shown)
    {
        if (_isOutlined == shown)
            return;
        _isOutlined = shown;
        View.Alive()?.Outline(shown);
    }

    protected virtual void OnTap() { }
}
