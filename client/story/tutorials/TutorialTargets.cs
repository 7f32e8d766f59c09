using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Finds out where the targets of a tutorial are on the screen. All results are in pixels from the bottom left.</summary>
static class TutorialTargets
{
    /// <summary>Returns the position of an object's pivot on the screen. The pivot (0, 0) is the object's bottom left corner.</summary>
    public static Vector2 GetPoint(SceneObject target, Pivot pivot)
    {
        // In the world, Pivot.position isn't a corner, but the object's position, plus the CenterOffset if the object is an entity.
        if (pivot.type == Pivot.Type.Position && !target.HasRect)
            return ToScreen(target.WorldPosition + (target.Get<EntityBehaviour>()?.ui.CenterOffset ?? default));
        var area = GetArea(target);
        return area.Min + new Vector2(pivot.x, pivot.y) * area.Size;
    }

    /// <summary>Returns whether an object is mostly transparent, like a panel while the player drags something out of it.</summary>
    public static bool IsFaded(SceneObject target) =>
        target.Get<CanvasGroup>() is { Alpha: < .5f } || target.Parent is { } parent && IsFaded(parent);

    /// <summary>Returns the area that an object covers on the screen. An object in the world without a size has an empty area at its position.</summary>
    public static RectF GetArea(SceneObject target) => RectF.Around(target.HasRect
        ? [target.Rect.ScreenAt(0, 0), target.Rect.ScreenAt(1, 0), target.Rect.ScreenAt(0, 1), target.Rect.ScreenAt(1, 1)]
        : GetCorners(target, stackalloc Vector2[8]));

    /// <summary>Finds what an arrow that points at an object shouldn't hide: the texts and pictures around the object.</summary>
    public static void FindContents(SceneObject target, List<RectF> areas)
    {
        areas.Clear();
        var itself = GetArea(target);
        foreach (var around in FindSurroundings(target))
            foreach (var part in around.AllBelow<Graphic>())
            {
                bool isContent = part is Label { Text.Length: > 0 } or Image { Sprite: not null } or EntityImage;
                if (!isContent || part.Object.IsBelow(target))
                    continue;
                var area = GetArea(part);
                bool isBackground = area.Contains(itself.Min) && area.Contains(itself.Max);
                if (!isBackground)
                    areas.Add(area);
            }
    }

    /// <summary>Returns the eight corners of the box around an entity. If there is no box, all eight points are at the object's position.</summary>
    /// <param name="buffer">Receives the eight points, so that no memory is allocated.</param>
    public static ReadOnlySpan<Vector2> GetCorners(SceneObject target, Span<Vector2> buffer)
    {
        if (target.Get<EntityBehaviour>()?.View.Alive() is { Bounds: { IsEmpty: false } box } view)
            return GetCorners(box, buffer, view.Object);
        buffer.Fill(ToScreen(target.WorldPosition));
        return buffer;
    }

    /// <summary>Returns the eight corners of a box. Its coordinates are relative to <paramref name="space"/>, or to the world if that is null.</summary>
    public static ReadOnlySpan<Vector2> GetCorners(Bounds box, Span<Vector2> buffer, SceneObject? space = null)
    {
        for (int i = 0; i < 8; i++)
            buffer[i] = ToScreen(space == null ? box.GetCorner(i) : space.ToWorld(box.GetCorner(i)));
        return buffer;
    }

    /// <summary>Converts a point of the world to one on the screen. Returns (0, 0) while there is no world, such as during a restart.</summary>
    public static Vector2 ToScreen(Vector3 point) => WorldController.Instance?.WorldToScreenPos(point) ?? default;

    /// <summary>Returns the signs above an entity in the world. For an object of the UI, returns the tooltip or the screen that contains it.</summary>
    static IEnumerable<SceneObject> FindSurroundings(SceneObject target)
    {
        if (target.Get<EntityBehaviour>() is { } entity)
            return entity.ui.Signs;
        // Tooltips come first, because a screen can contain them.
        var panel = target.GetAbove<EntityTooltipBase>()?.Object ?? target.GetAbove<TooltipBase>()?.Object ?? target.GetAbove<UIScreen>()?.Object;
        return panel == null ? [] : [panel];
    }
}
