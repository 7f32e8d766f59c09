namespace Engine;

/// <summary>Reports when a sphere around its object enters or leaves the view of a camera. The object itself needn't be drawn.</summary>
public sealed class VisibilityArea : Component
{
    bool _isTold;

    /// <summary>The camera whose view is observed. Null observes the main camera.</summary>
    public Camera? Camera { get; set; }

    public float Radius { get; set; } = 1;
    public Vector3 Offset { get; set; }
    public bool IsVisible { get; private set; }

    /// <summary>Called when <see cref="IsVisible"/> has changed, and once in the first frame after the component was enabled.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Sets <see cref="IsVisible"/>. Calls <see cref="Changed"/> if the value has changed, or if this is the first call after enabling.</summary>
    internal void Update(bool isVisible)
    {
        if (_isTold && IsVisible == isVisible)
            return;
        _isTold = true;
        IsVisible = isVisible;
        Guard.Run(static area => area.Changed?.Invoke(area.IsVisible), this);
    }

    internal override void Enter() => App.Graphics.Visibility.Add(this);

    internal override void Leave()
    {
        App.Graphics.Visibility.Remove(this);
        _isTold = false;
    }
}
