using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Finds out where the targets of a tutorial are on the screen. All results are in pixels from the bottom left.</summary>
static class TutorialTargets
{
    static readonly Vector2[] Corners = new Vector2[8];

    /// <summary>Returns the position of an object's pivot on the screen, in pixels. The pivot (0, 0) is the object's bottom left corner.</summary>
    public static Vector2 GetPoint(SceneObject target, Pivot pivot)
    {
        if (pivot.type == Pivot.Type.Position && !target.HasRect)
            return ToScreen(target.WorldPosition + (target.Get<EntityBehaviour>()?.ui.CenterOffset ?? default));
        var area = GetArea(target);
        return area.Min + new Vector2(pivot.x, pivot.y) * area.Size;
    }

    /// <summary>Returns whether an object is mostly transparent, like a panel while the player drags something out of it.</summary>
    public static bool IsFaded(SceneObject target)
    {
        for (var at = target; at != null; at = at.Parent)
            if (at.Get<CanvasGroup>() is { Alpha: < .5f })
                return true;
        return false;
    }

    public static RectF GetArea(SceneObject target)
    {
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (var corner in target.HasRect
            ? [target.Rect.ScreenAt(0, 0), target.Rect.ScreenAt(1, 0), target.Rect.ScreenAt(0, 1), target.Rect.ScreenAt(1, 1)]
            : GetCorners(target))
            (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        return RectF.FromCorners(min, max);
    }

    /// <summary>Finds what an arrow that points at an object shouldn't hide: texts and pictures on its signs, or on the panel or screen around it.</summary>
    public static void FindContents(SceneObject target, List<RectF> areas)
    {
        areas.Clear();
        var itself = GetArea(target);
        foreach (var around in target.Get<EntityBehaviour>() is { } entity ? entity.ui.Signs : FindPanel(target) is { } panel ? [panel] : [])
            foreach (var part in around.AllBelow<Graphic>())
                // Skip backgrounds: they contain the whole target.
                if (part is Label { Text.Length: > 0 } or Image { Sprite: not null } or EntityImage && !part.Object.IsBelow(target)
                    && GetArea(part) is var area && !(area.Contains(itself.Min) && area.Contains(itself.Max)))
                    areas.Add(area);
    }

    static SceneObject? FindPanel(SceneObject target) =>
        target.GetAbove<EntityTooltipBase>()?.Object ?? target.GetAbove<TooltipBase>()?.Object ?? target.GetAbove<UIScreen>()?.Object;

    /// <summary>Returns the corners of the box around an entity, or the position of another object. The result is valid until the next call.</summary>
    public static ReadOnlySpan<Vector2> GetCorners(SceneObject target)
    {
        if (target.Get<EntityBehaviour>()?.View.Alive() is { Bounds: { IsEmpty: false } box } view)
            return GetCorners(box, view.Object);
        Corners[0] = ToScreen(target.WorldPosition);
        return Corners.AsSpan(0, 1);
    }

    /// <summary>Returns the corners of a box in the space of an object, or in the world if that is null. The result is valid until the next call.</summary>
    public static ReadOnlySpan<Vector2> GetCorners(Bounds box, SceneObject? space = null)
    {
        for (int i = 0; i < Corners.Length; i++)
        {
            var corner = new Vector3(
                (i & 1) == 0 ? box.Min.X : box.Max.X,
                (i & 2) == 0 ? box.Min.Y : box.Max.Y,
                (i & 4) == 0 ? box.Min.Z : box.Max.Z);
            Corners[i] = ToScreen(space?.ToWorld(corner) ?? corner);
        }
        return Corners;
    }

    public static Vector2 ToScreen(Vector3 point) => WorldController.Instance?.WorldToScreenPos(point) ?? default;
}
