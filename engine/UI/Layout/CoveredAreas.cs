namespace Engine;

/// <summary>Finds the areas that parts of the UI cover.</summary>
public static class CoveredAreas
{
    /// <summary>Returns the area that all active children of an object cover together, relative to their common anchor. Null if there are none.</summary>
    public static RectF? GetContentArea(this SceneObject parent)
    {
        RectF? all = null;
        foreach (var child in parent.Children)
            if (child is { Active: true, HasRect: true, Rect: var part })
            {
                var area = part.Local.Shift(part.Position);
                all = all?.Union(area) ?? area;
            }
        return all;
    }

    /// <summary>Returns the area that a rectangle covers on the screen, relative to the pivot of a rectangle on another canvas.</summary>
    /// <returns>Null if the rectangle has no size, or if <see cref="UIRect.FromScreen(Vector2, out Vector2)"/> can't convert its corners.</returns>
    public static RectF? GetAreaOn(this UIRect rect, UIRect other)
    {
        bool hasSize = rect is { Width: > 0, Height: > 0 };
        if (!hasSize || !other.FromScreen(rect.ScreenAt(0, 0), out var min) || !other.FromScreen(rect.ScreenAt(1, 1), out var max))
            return null;
        return RectF.FromCorners(min, max);
    }
}
