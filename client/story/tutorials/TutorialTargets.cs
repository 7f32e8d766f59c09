using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Where the player sees what a tutorial points at: pixels of the screen, from the bottom left.</summary>
static class TutorialTargets
{
    static readonly Vector2[] Corners = new Vector2[8];

    /// <summary>A point of it; (0, 0) is its bottom left.</summary>
    public static Vector2 GetPoint(SceneObject target, Pivot pivot)
    {
        if (pivot.type == Pivot.Type.Position && !target.HasRect)
            return ToScreen(target.WorldPosition + (target.Get<EntityBehaviour>()?.ui.CenterOffset ?? default));
        var area = GetArea(target);
        return area.Min + new Vector2(pivot.x, pivot.y) * area.Size;
    }

    /// <summary>A panel makes room while the player drags something out of it.</summary>
    public static bool IsFaded(SceneObject target)
    {
        for (var at = target; at != null; at = at.Parent)
            if (at.Get<CanvasGroup>() is { Alpha: < .5f })
                return true;
        return false;
    }

    /// <summary>The rectangle around it.</summary>
    public static RectF GetArea(SceneObject target)
    {
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (var corner in target.HasRect ? [target.Rect.ScreenAt(0, 0), target.Rect.ScreenAt(1, 0), target.Rect.ScreenAt(0, 1), target.Rect.ScreenAt(1, 1)] : GetCorners(target))
            (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        return RectF.FromCorners(min, max);
    }

    /// <summary>Finds the words and pictures that tell about it: those of its signs, or of the panel or screen that it is a part of.</summary>
    public static void FindContents(SceneObject target, List<RectF> areas)
    {
        areas.Clear();
        var itself = GetArea(target);
        foreach (var around in target.Get<EntityBehaviour>() is { } entity ? entity.ui.Signs : FindPanel(target) is { } panel ? [panel] : [])
            foreach (var part in around.AllBelow<Graphic>())
                // What lies behind all of it tells nothing.
                if (part is Label { Text.Length: > 0 } or Image { Sprite: not null } or EntityImage && !part.Object.IsBelow(target)
                    && GetArea(part) is var area && !(area.Contains(itself.Min) && area.Contains(itself.Max)))
                    areas.Add(area);
    }

    static SceneObject? FindPanel(SceneObject target) =>
        target.GetAbove<EntityTooltipBase>()?.Object ?? target.GetAbove<TooltipBase>()?.Object ?? target.GetAbove<UIScreen>()?.Object;

    /// <summary>Those of the box around a thing of the world. Valid until the next call.</summary>
    public static ReadOnlySpan<Vector2> GetCorners(SceneObject target)
    {
        if (target.Get<EntityBehaviour>()?.View.Alive() is not { Bounds: { IsEmpty: false } box } view)
        {
            Corners[0] = ToScreen(target.WorldPosition);
            return Corners.AsSpan(0, 1);
        }
        for (int i = 0; i < Corners.Length; i++)
            Corners[i] = ToScreen(view.Object.ToWorld(new((i & 1) == 0 ? box.Min.X : box.Max.X, (i & 2) == 0 ? box.Min.Y : box.Max.Y, (i & 4) == 0 ? box.Min.Z : box.Max.Z)));
        return Corners;
    }

    public static Vector2 ToScreen(Vector3 point) => WorldController.Instance?.WorldToScreenPos(point) ?? default;
}
