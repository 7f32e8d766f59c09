namespace Engine;

/// <summary>Tells when a sphere comes into a camera's view or leaves it, whether or not anything is drawn there.</summary>
public sealed class VisibilityArea : Component
{
    bool _isTold;

    /// <summary>Null: the main camera.</summary>
    public Camera? Camera { get; set; }

    public float Radius { get; set; } = 1;
    public Vector3 Offset { get; set; }
    public bool IsVisible { get; private set; }

    /// <summary>Also called once with the first state, in the frame after enabling.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Looks again; the first time after enabling it tells in any case.</summary>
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
