namespace Corvane.Gui;

/// <summary>Makes its object and all descendants receive pointer events only within their colliders.</summary>
public sealed class ColliderRaycastFilter : UIComponent, IPointerFilter
{
    public bool Accepts(Vector2 screenPoint) => ColliderRaycastTarget.MeetsColliders(this, screenPoint);
}
