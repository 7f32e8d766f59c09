namespace Corvane.Gui;

/// <summary>Finds the objects under the pointer, scrolls to items of a list, and converts world positions to canvas positions.</summary>
/// <remarks>Screen positions are in pixels from the bottom left. Null means the position of the mouse.</remarks>
public static class GUIUtils
{
    const float ShortestInterval = 50;
    const int MostSteps = 50;

    /// <summary>A list that <see cref="GetElementsInSegment"/> reuses, so that it allocates no memory. Null while it is in use.</summary>
    static List<SceneObject>? s_spare = [];

    /// <summary>Returns whether an object itself receives pointer events at this position. Its descendants don't count.</summary>
    public static bool IsUnderGameObject(SceneObject thing, Vector2? screenPos = null) => GetUnderMouseElements(screenPos).Contains(thing);

    /// <summary>Returns all objects that receive pointer events at this position, from front to back.</summary>
    public static List<SceneObject> GetUnderMouseElements(Vector2? screenPos = null)
    {
        var found = new List<SceneObject>();
        App.Pointers.Find(screenPos ?? App.Input.Mouse, found);
        return found;
    }

    public static SceneObject? GetUnderMouseElement(Vector2? screenPos = null) => GetUnderMouseElements(screenPos).FirstOrDefault();

    /// <summary>Returns the components of type <typeparamref name="T"/> to which the objects at this position belong, from front to back.</summary>
    /// <remarks>The same component can be returned several times.</remarks>
    public static IEnumerable<T> GetUnderMouseElements<T>(Vector2? screenPos = null) where T : class =>
        GetUnderMouseElements(screenPos).Select(thing => thing.GetAbove<T>()).OfType<T>();

    public static T? GetUnderMouseElement<T>(Vector2? screenPos = null) where T : class => GetUnderMouseElements<T>(screenPos).FirstOrDefault();

    /// <summary>Returns the components that a pointer crosses when it moves from one position to another.</summary>
    /// <remarks>Checks at most 51 points, so the end of a very long line is ignored. A component is returned again if the pointer comes back to it.</remarks>
    /// <param name="startPos">The previous position of the pointer.</param>
    /// <param name="endPos">The current position of the pointer.</param>
    /// <param name="interval">The distance between two points that are checked, in pixels. At least 50.</param>
    /// <param name="canvas">The canvas whose components are returned. Null includes all canvases.</param>
    public static IEnumerable<T> GetElementsInSegment<T>(Vector2 startPos, Vector2 endPos, float interval, Canvas? canvas = null) where T : class
    {
        interval = MathF.Max(interval, ShortestInterval);
        float distance = Vector2.Distance(startPos, endPos);
        bool isShort = distance < interval;
        int steps = isShort ? 0 : Math.Min(MostSteps, (int)MathF.Ceiling(distance / interval));
        var (point, step) = isShort ? (endPos, default) : (startPos, (endPos - startPos) / distance * interval);
        var found = s_spare ?? [];
        s_spare = null;
        try
        {
            T? last = null;
            for (int i = 0; i <= steps; i++, point += step)
            {
                App.Pointers.Find(point, found);
                foreach (var thing in found)
                    if ((canvas == null || thing.IsBelow(canvas.Object)) && thing.GetAbove<T>() is { } element && element != last)
                        yield return last = element;
            }
        }
        finally
        {
            found.Clear();
            s_spare = found;
        }
    }

    /// <summary>Scrolls until an item is at the left and the upper edge of the view, or as far as possible.</summary>
    public static void ScrollTo(ScrollView scroll, UIRect item)
    {
        var (rect, content) = GetItemRect(scroll, item);
        scroll.Value = new(
            scroll.Horizontal ? Share(rect.X, content.X - scroll.Rect.Width) : scroll.Value.X,
            scroll.Vertical ? 1 - Share(content.Y - rect.Top, content.Y - scroll.Rect.Height) : scroll.Value.Y);
    }

    /// <summary>Returns the horizontal scroll position at which an item is in the centre of the view, from 0 to 1.</summary>
    public static float GetCenterScrollPosition(ScrollView scroll, UIRect item)
    {
        var (rect, content) = GetItemRect(scroll, item);
        return Share(rect.Center.X - scroll.Rect.Width / 2, content.X - scroll.Rect.Width);
    }

    /// <summary>Scrolls horizontally until an item is in the centre of the view.</summary>
    public static void CenterScrollOn(ScrollView scroll, UIRect item) => SetX(scroll, GetCenterScrollPosition(scroll, item));

    /// <summary>Scrolls horizontally to an item with an animation. Completes when the item is in the centre of the view.</summary>
    public static Task CenterScrollOnAsync(ScrollView scroll, UIRect item, float time = 1, Ease ease = Ease.Linear) =>
        DoScrollTo(scroll, GetCenterScrollPosition(scroll, item), time, ease).Ended;

    /// <summary>Scrolls horizontally with an animation until an item is at the left edge of the view.</summary>
    public static Tween DoScrollTo(ScrollView scroll, UIRect item, float time = 1, Ease ease = Ease.InOutQuad)
    {
        var (rect, content) = GetItemRect(scroll, item);
        return DoScrollTo(scroll, Share(rect.X, content.X - scroll.Rect.Width), time, ease);
    }

    /// <summary>Scrolls horizontally to a relative position with an animation.</summary>
    /// <param name="scroll">The view.</param>
    /// <param name="toPosition">The position, from 0 at the left to 1 at the right.</param>
    /// <param name="time">The duration in seconds.</param>
    /// <param name="ease">The easing curve.</param>
    public static Tween DoScrollTo(ScrollView scroll, float toPosition, float time = 1, Ease ease = Ease.InOutQuad) =>
        scroll.Animate(scroll.Value.X, toPosition, time, x => SetX(scroll, x), ease);

    /// <summary>Returns where a point of the world appears on a canvas, in UI units from the bottom left. Returns (0, 0) if no world is loaded.</summary>
    public static Vector2 WorldToScreen(Vector3 worldPos, Canvas canvas)
    {
        var point = canvas.Camera.Alive() is { } camera
            ? camera.WorldToScreen(worldPos).AsVector2()
            : Cameras.Instance?.TerrainCamera.WorldToScreen(worldPos).AsVector2() ?? default;
        return point / canvas.ScaleFactor;
    }

    /// <summary>Returns the rectangle of an item, measured from the bottom left of the content, and the size of the content.</summary>
    static (RectF Item, Vector2 Content) GetItemRect(ScrollView scroll, UIRect item)
    {
        scroll.Rect.LayoutNow();
        var content = scroll.Content!;
        var rect = item.In(content);
        return (rect with { X = rect.X - content.Local.X, Y = rect.Y - content.Local.Y }, content.Local.Size);
    }

    /// <summary>Converts a scroll distance to a fraction of the scroll range. Returns 0 if the content fits into the view.</summary>
    static float Share(float distance, float range) => range > 0 ? Math.Clamp(distance / range, 0, 1) : 0;

    static void SetX(ScrollView scroll, float x) => scroll.Value = scroll.Value with { X = x };
}
