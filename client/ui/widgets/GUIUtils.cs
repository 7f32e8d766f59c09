namespace Corvane.Gui;

/// <summary>What lies under the pointer, where lists scroll to, and how places of the screen and of the world belong together.</summary>
/// <remarks>Points of the screen are pixels from the bottom left. Without one, the mouse is meant.</remarks>
public static class GUIUtils
{
    const float ShortestInterval = 50;
    const int MostSteps = 50;

    /// <summary>A list that whoever looks along a line can use, so that nothing is allocated. It is null while somebody does.</summary>
    static List<SceneObject>? s_spare = [];

    /// <summary>The object itself takes the pointer there, not only something below it.</summary>
    public static bool IsUnderGameObject(SceneObject thing, Vector2? screenPos = null) => GetUnderMouseElements(screenPos).Contains(thing);

    /// <summary>Front to back.</summary>
    public static List<SceneObject> GetUnderMouseElements(Vector2? screenPos = null)
    {
        var found = new List<SceneObject>();
        App.Pointers.Find(screenPos ?? App.Input.Mouse, found);
        return found;
    }

    public static SceneObject? GetUnderMouseElement(Vector2? screenPos = null) => GetUnderMouseElements(screenPos).FirstOrDefault();

    /// <summary>The T that each of the objects is part of, front to back. One that is met several times comes several times.</summary>
    public static IEnumerable<T> GetUnderMouseElements<T>(Vector2? screenPos = null) where T : class =>
        GetUnderMouseElements(screenPos).Select(thing => thing.GetAbove<T>()).OfType<T>();

    public static T? GetUnderMouseElement<T>(Vector2? screenPos = null) where T : class => GetUnderMouseElements<T>(screenPos).FirstOrDefault();

    /// <summary>What a pointer crosses on its way from one point to another, each time it comes to something else.</summary>
    /// <remarks>Looks at 51 points at most, so the end of a very long way is left out.</remarks>
    /// <param name="startPos">Where it came from.</param>
    /// <param name="endPos">Where it is now.</param>
    /// <param name="interval">Pixels between one look and the next.</param>
    /// <param name="canvas">Only what stands on it counts.</param>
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

    /// <summary>Brings the item's left and upper edges to those of the view, as far as it scrolls.</summary>
    public static void ScrollTo(ScrollView scroll, UIRect item)
    {
        var (place, content) = PlaceOf(scroll, item);
        scroll.Value = new(
            scroll.Horizontal ? Share(place.X, content.X - scroll.Rect.Width) : scroll.Value.X,
            scroll.Vertical ? 1 - Share(content.Y - place.Top, content.Y - scroll.Rect.Height) : scroll.Value.Y);
    }

    /// <summary>Where the view stands, from 0 to 1, when the item is in its middle.</summary>
    public static float GetCenterScrollPosition(ScrollView scroll, UIRect item)
    {
        var (place, content) = PlaceOf(scroll, item);
        return Share(place.Center.X - scroll.Rect.Width / 2, content.X - scroll.Rect.Width);
    }

    /// <summary>Brings the item to the middle, sideways.</summary>
    public static void CenterScrollOn(ScrollView scroll, UIRect item) => SetX(scroll, GetCenterScrollPosition(scroll, item));

    /// <summary>Ends when the item has come to the middle, or something else moves the view.</summary>
    public static Task CenterScrollOnAsync(ScrollView scroll, UIRect item, float time = 1, Ease ease = Ease.Linear) =>
        DoScrollTo(scroll, GetCenterScrollPosition(scroll, item), time, ease).Ended;

    /// <summary>Glides sideways until the item's left edge is that of the view.</summary>
    public static Tween DoScrollTo(ScrollView scroll, UIRect item, float time = 1, Ease ease = Ease.InOutQuad)
    {
        var (place, content) = PlaceOf(scroll, item);
        return DoScrollTo(scroll, Share(place.X, content.X - scroll.Rect.Width), time, ease);
    }

    /// <param name="scroll">The view.</param>
    /// <param name="toPosition">From 0 at the left to 1 at the right.</param>
    /// <param name="time">Seconds.</param>
    /// <param name="ease">How it moves.</param>
    public static Tween DoScrollTo(ScrollView scroll, float toPosition, float time = 1, Ease ease = Ease.InOutQuad) =>
        scroll.Animate(scroll.Value.X, toPosition, time, x => SetX(scroll, x), ease);

    /// <summary>Where a point of the world is seen, in units of the canvas from its bottom left. (0, 0) while there is no world.</summary>
    public static Vector2 WorldToScreen(Vector3 worldPos, Canvas canvas)
    {
        var point = canvas.Camera.Alive() is { } camera ? camera.WorldToScreen(worldPos).AsVector2() : Cameras.Instance?.TerrainCamera.WorldToScreen(worldPos).AsVector2() ?? default;
        return point / canvas.ScaleFactor;
    }

    /// <summary>The item's place in the content, from the bottom left, and the size of the content.</summary>
    static (RectF Place, Vector2 Content) PlaceOf(ScrollView scroll, UIRect item)
    {
        scroll.Rect.LayoutNow();
        var content = scroll.Content!;
        var place = item.In(content);
        return (place with { X = place.X - content.Local.X, Y = place.Y - content.Local.Y }, content.Local.Size);
    }

    /// <summary>0 where there is nothing to scroll.</summary>
    static float Share(float way, float range) => range > 0 ? Math.Clamp(way / range, 0, 1) : 0;

    static void SetX(ScrollView scroll, float x) => scroll.Value = scroll.Value with { X = x };
}
