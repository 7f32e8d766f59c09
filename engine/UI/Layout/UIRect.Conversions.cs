namespace Engine;

// Finds the canvas, and converts positions between the rectangle, the world and the screen.
public sealed partial class UIRect
{
    Canvas? _canvas;

    /// <summary>The <see cref="CanvasVersion"/> at which <see cref="_canvas"/> was found.</summary>
    int _canvasKnownAt = -1;

    /// <summary>The nearest canvas on this object or an ancestor, or null.</summary>
    internal Canvas? Canvas
    {
        get
        {
            if (_canvasKnownAt != CanvasVersion)
            {
                _canvas = Object.GetAbove<Canvas>(inactive: true);
                _canvasKnownAt = CanvasVersion;
            }
            return _canvas;
        }
    }

    /// <summary>A number that changes when a canvas may have been added, removed or moved in the tree. Until then, rectangles can cache their canvas.</summary>
    internal static int CanvasVersion { get; private set; }

    internal static void ForgetCanvases() => CanvasVersion++;

    /// <summary>The canvas on this object, if it isn't inside another canvas. Otherwise null. Anchors don't position such an object.</summary>
    Canvas? OuterCanvas => Canvas is { IsOuter: true } canvas && canvas.Object == Object ? canvas : null;

    /// <summary>Returns the area that this rectangle covers, relative to the pivot of another rectangle.</summary>
    public RectF In(UIRect other)
    {
        return RectF.Around([Convert(0, 0), Convert(1, 0), Convert(0, 1), Convert(1, 1)]);

        Vector2 Convert(float x, float y) => other.Object.ToLocal(WorldAt(x, y)).AsVector2();
    }

    /// <summary>Returns the world position of a point in the rectangle: (0, 0) is its bottom left corner, (1, 1) its top right corner.</summary>
    public Vector3 WorldAt(float x, float y) => Object.ToWorld(new((new Vector2(x, y) - _pivot) * _finalSize, 0));

    /// <summary>Returns the screen position in pixels of a point in the rectangle: (0, 0) is its bottom left corner, (1, 1) its top right corner.</summary>
    public Vector2 ScreenAt(float x, float y)
    {
        var world = WorldAt(x, y);
        return Canvas?.Viewer is { } camera ? camera.WorldToScreen(world).AsVector2() : world.AsVector2();
    }

    /// <summary>Converts a screen position to a position relative to the pivot. Returns false if that isn't possible, for example without a canvas.</summary>
    public bool FromScreen(Vector2 screenPoint, out Vector2 local)
    {
        local = default;
        if (Canvas is not { } canvas)
            return false;
        ref readonly var toWorld = ref Object.LocalToWorld;
        if (canvas.Space == CanvasSpace.Screen && toWorld is { M12: 0, M13: 0, M21: 0, M23: 0, M11: not 0, M22: not 0 })
        {
            // The usual case: no rotation and no camera.
            local = (screenPoint - new Vector2(toWorld.M41, toWorld.M42)) / new Vector2(toWorld.M11, toWorld.M22);
            return true;
        }
        if (!Matrix4x4.Invert(toWorld, out var toLocal))
            return false;
        var ray = canvas.ScreenToRay(screenPoint);
        var from = Vector3.Transform(ray.Origin, toLocal);
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        if (MathF.Abs(direction.Z) < 1e-6f * direction.Length())
            return false;
        local = (from - direction * (from.Z / direction.Z)).AsVector2();
        return true;
    }

    /// <summary>Converts a screen position to a position relative to the pivot. Returns (0, 0) if that isn't possible.</summary>
    public Vector2 FromScreen(Vector2 screenPoint) => FromScreen(screenPoint, out var local) ? local : default;

    public bool ContainsScreen(Vector2 screenPoint) => FromScreen(screenPoint, out var local) && Local.Contains(local);
}
