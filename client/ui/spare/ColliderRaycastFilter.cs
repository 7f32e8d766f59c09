namespace Corvane.Gui;

/// <summary>Lets pointers meet the graphics of its object, and what lies below, only inside the colliders there.</summary>
public sealed class ColliderRaycastFilter : UIComponent, IPointerFilter
{
    public bool Accepts(Vector2 screenPoint) => ColliderRaycastTarget.MeetsColliders(this, screenPoint);
}
