namespace Corvane.Gui;

/// <summary>Finds the objects under the pointer, and converts positions. The other part of this class scrolls to items of a list.</summary>
/// <remarks>Positions on the screen are in pixels from the bottom left. If a method is called without one, it uses that of the mouse.</remarks>
public static partial class GUIUtils
{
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

    /// <summary>Returns the components that a pointer crosses between two positions, in this order. The same one can be returned several times.</summary>
    /// <param name="interval">The distance between two points that are checked, in pixels. Smaller components can be missed. At least 50.</param>
    /// <param name="canvas">The canvas whose components are returned. Null includes all canvases.</param>
    public static IEnumerable<T> GetElementsInSegment<T>(Vector2 startPos, Vector2 endPos, float interval, Canvas? canvas = null) where T : class
    {
        const float smallestInterval = 50;
        T? last = null;
        foreach (var point in GetPoints(startPos, endPos, MathF.Max(interval, smallestInterval)))
            foreach (var thing in GetUnderMouseElements(point))
            {
                bool isIncluded = canvas == null || thing.IsBelow(canvas.Object);
                if (!isIncluded || thing.GetAbove<T>() is not { } element || element == last)
                    continue;
                last = element;
                yield return element;
            }
    }

    /// <summary>Returns points on a line, at equal distances. Very long lines have only 51 points, which don't reach the end.</summary>
    static IEnumerable<Vector2> GetPoints(Vector2 start, Vector2 end, float interval)
    {
        const int mostSteps = 50;
        float distance = Vector2.Distance(start, end);
        // Slow drags consist of many short lines, and the start of each is the end of the one before.
        if (distance < interval)
            return [end];
        var step = (end - start) / distance * interval;
        // Rounded up, so that the end is checked, too. The last point can be up to one interval behind it.
        int steps = Math.Min(mostSteps, (int)MathF.Ceiling(distance / interval));
        return Enumerable.Range(0, steps + 1).Select(i => start + i * step);
    }

    /// <summary>Returns where a point of the world appears on a canvas, in its UI units instead of pixels. Returns (0, 0) if no world is loaded.</summary>
    public static Vector2 WorldToScreen(Vector3 worldPos, Canvas canvas)
    {
        // A canvas without a camera of its own lies above the world, which the terrain camera shows.
        var camera = canvas.Camera.Alive() ?? Cameras.Instance?.TerrainCamera;
        return camera == null ? default : camera.WorldToScreen(worldPos).AsVector2() / canvas.ScaleFactor;
    }
}
