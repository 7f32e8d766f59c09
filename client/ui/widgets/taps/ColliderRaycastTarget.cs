namespace Corvane.Gui;

/// <summary>Receives pointer events only on the colliders of its object and its descendants. Useful for shapes that aren't rectangular.</summary>
public class ColliderRaycastTarget : TouchArea
{
    protected override bool Accepts(Vector2 screenPoint) => MeetsColliders(this, screenPoint);

    internal static bool MeetsColliders(UIComponent owner, Vector2 screenPoint)
    {
        if (owner.Canvas is not { } canvas)
            return false;
        var ray = canvas.ScreenToRay(screenPoint);
        foreach (var collider in owner.Object.AllBelow<Collider>())
            if (collider.Hit(ray, out _))
                return true;
        return false;
    }
}
