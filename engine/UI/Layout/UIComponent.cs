namespace Engine;

/// <summary>A component of an object on a canvas.</summary>
public abstract class UIComponent : Component
{
    public UIRect Rect => Object.Rect;

    /// <summary>The nearest canvas above.</summary>
    public Canvas? Canvas => Rect.Canvas;

    internal override void Enter() => Rect.Changed(Dirty.Layout | Dirty.Mesh);

    internal override void Leave() => Rect.Changed(Dirty.Layout | Dirty.Mesh);
}
