using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Finds the objects at a screen position, the front one first.</summary>
internal sealed class HitTest
{
    /// <summary>The maximum number of colliders that are found through one camera. Any farther ones are left out.</summary>
    const int MostColliders = 10;

    static readonly Comparison<CanvasRank> FrontFirst = static (a, b) => a.CompareTo(b);

    readonly List<CanvasRank> _canvases = [];
    readonly List<Camera> _cameras = [];
    readonly Hit[] _hits = new Hit[MostColliders];

    /// <summary>Fills a list with all objects at a screen position that receive pointers, the front one first. All UI comes before the colliders.</summary>
    public void Find(Vector2 point, List<SceneObject> found)
    {
        found.Clear();
        SortCanvases();
        foreach (ref readonly var rank in CollectionsMarshal.AsSpan(_canvases))
        {
            int first = found.Count;
            var thing = rank.Canvas.Object;
            if (thing.Parent == null || IsOpen(thing.Parent, point) && IsInMasks(thing.Parent, point))
                Add(thing, point, TakesPointers(thing.Parent), found);
            found.Reverse(first, found.Count - first);
        }
        AddColliders(point, found);
    }

    /// <summary>Returns whether each <see cref="IPointerFilter"/> on an object and its ancestors lets a pointer through at a screen position.</summary>
    public static bool IsOpen(SceneObject from, Vector2 point)
    {
        for (var at = from; at != null; at = at.Parent)
            if (!Accepts(at, point))
                return false;
        return true;
    }

    /// <summary>Returns whether a screen position lies inside the masks of an object and of all its ancestors.</summary>
    public static bool IsInMasks(SceneObject from, Vector2 point)
    {
        for (var at = from; at != null; at = at.Parent)
            if (!IsInMask(at, point))
                return false;
        return true;
    }

    /// <summary>Returns the camera through which the player sees an object. Null for objects that are drawn without a camera.</summary>
    public Camera? CameraOf(SceneObject thing)
    {
        if (thing.HasRect && thing.Rect.Canvas is { } canvas)
            return canvas.Viewer;
        App.Graphics.Cameras.CopyOrdered(_cameras);
        return _cameras.FindLast(camera => camera.TouchableLayers.Contains(thing.Layer));
    }

    /// <summary>Adds an object and its descendants to the list, if they are hit.</summary>
    /// <param name="thing">The object.</param>
    /// <param name="point">The screen position.</param>
    /// <param name="takesPointers">Whether the canvas groups around the object let it receive pointers.</param>
    /// <param name="found">The list.</param>
    /// <param name="closed">
    /// The outermost object around this one whose canvas group is closed, or null. It is added instead of the objects inside it, once for each of them.
    /// </param>
    static void Add(SceneObject thing, Vector2 point, bool takesPointers, List<SceneObject> found, SceneObject? closed = null)
    {
        if (!Accepts(thing, point))
            return;
        for (int i = 0; i < thing.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is CanvasGroup { IsRunning: true } group)
            {
                takesPointers = group.TakesPointers && (takesPointers || group.IgnoresAbove);
                if (group.IsClosed)
                    closed ??= thing;
            }
        if (takesPointers && HasGraphicAt(thing, point))
            found.Add(closed ?? thing);
        if (thing.ChildItems is not { Count: > 0 } children || !IsInMask(thing, point))
            return;
        for (int i = 0; i < children.Count; i++)
            if (children[i].IsLive && !StandsAlone(children[i]))
                Add(children[i], point, takesPointers, found, closed);
    }

    static bool HasGraphicAt(SceneObject thing, Vector2 point)
    {
        for (int i = 0; i < thing.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is Graphic { IsRunning: true, TakesPointers: true } graphic && graphic.Meets(point))
                return true;
        return false;
    }

    /// <summary>Returns whether an object has its own canvas that isn't drawn as a part of the canvas around it.</summary>
    static bool StandsAlone(SceneObject thing) => thing.HasRect && thing.Rect.Canvas is { IsRunning: true, StandsAlone: true } canvas && canvas.Object == thing;

    /// <summary>Returns whether the object's own <see cref="IPointerFilter"/>s let a pointer through.</summary>
    static bool Accepts(SceneObject thing, Vector2 point)
    {
        for (int i = 0; i < thing.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is IPointerFilter filter && thing.ComponentItems[i].IsRunning && !filter.Accepts(point))
                return false;
        return true;
    }

    static bool IsInMask(SceneObject thing, Vector2 point)
    {
        for (int i = 0; i < thing.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is IMask && thing.ComponentItems[i].IsRunning)
                return thing.Rect.ContainsScreen(point);
        return true;
    }

    /// <summary>Returns whether the canvas groups on an object and its ancestors let it receive pointers.</summary>
    static bool TakesPointers(SceneObject? from)
    {
        for (var at = from; at != null; at = at.Parent)
            if (at.Get<CanvasGroup>() is { IsRunning: true } group)
            {
                if (!group.TakesPointers)
                    return false;
                if (group.IgnoresAbove)
                    break;
            }
        return true;
    }

    /// <summary>Fills <see cref="_canvases"/> with all visible canvases, the front one first.</summary>
    void SortCanvases()
    {
        _canvases.Clear();
        var all = AppHost.Current.Layout.Canvases.All;
        for (int i = 0; i < all.Count; i++)
        {
            bool isVisible = all[i].Space == CanvasSpace.Screen || all[i].Viewer is { IsRunning: true };
            if (isVisible && all[i].StandsAlone)
                _canvases.Add(CanvasRank.Of(all[i], i));
        }
        _canvases.Sort(FrontFirst);
    }

    /// <summary>Adds the objects whose colliders are at a screen position. Those of later cameras are in front.</summary>
    void AddColliders(Vector2 point, List<SceneObject> found)
    {
        App.Graphics.Cameras.CopyOrdered(_cameras);
        for (int i = _cameras.Count - 1; i >= 0; i--)
        {
            var camera = _cameras[i];
            // The player doesn't see the picture of a camera with a target on the screen.
            if (camera.TouchableLayers == LayerMask.None || camera.Target != null)
                continue;
            // The nearest collider comes first.
            int count = App.Picking.Raycast(camera.ScreenToRay(point), _hits, camera.TouchableLayers);
            for (int k = 0; k < count; k++)
                found.Add(_hits[k].Object);
        }
        // Otherwise, the array would keep destroyed objects in memory.
        Array.Clear(_hits);
    }

    /// <summary>The values that decide which of two canvases is in front.</summary>
    readonly record struct CanvasRank(Canvas Canvas, int Camera, int Layer, int Order, float Distance, int Index)
    {
        public static CanvasRank Of(Canvas canvas, int index)
        {
            var camera = canvas.Viewer;
            float distance = camera != null && canvas.Space == CanvasSpace.World
                ? Vector3.Dot(canvas.Object.WorldPosition - camera.Object.WorldPosition, camera.Object.Forward)
                : 0;
            return new(canvas, camera?.Order ?? int.MaxValue, canvas.LayerInUse.Level, canvas.OrderInUse, distance, index);
        }

        /// <summary>Puts the front canvas first: by the later camera, then the higher layer, the higher order and the smaller distance.</summary>
        /// <remarks>If all of them are equal, the canvas that was created later is in front.</remarks>
        public int CompareTo(in CanvasRank other)
        {
            int order = other.Camera.CompareTo(Camera);
            if (order == 0)
                order = other.Layer.CompareTo(Layer);
            if (order == 0)
                order = other.Order.CompareTo(Order);
            if (order == 0)
                order = Distance.CompareTo(other.Distance);
            return order == 0 ? other.Index.CompareTo(Index) : order;
        }
    }
}
