namespace Engine;

/// <summary>The base of components that belong on a canvas and need a rectangle.</summary>
public abstract class UIComponent : Component
{
    public UIRect Rect => Object.Rect;

    /// <summary>The canvas that draws this component: the nearest one on its object or an ancestor. Null if there is none.</summary>
    public Canvas? Canvas => Rect.Canvas;

    internal override void Enter() => Rect.Changed(Dirty.Layout | Dirty.Mesh);

    internal override void Leave() => Rect.Changed(Dirty.Layout | Dirty.Mesh);
}
