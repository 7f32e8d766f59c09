using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Finds the objects at a screen position, the front one first.</summary>
/// <remarks>Loops over components and children go by index, because code that they call, such as a filter, may change the tree.</remarks>
internal sealed class HitTest
{
    /// <summary>The maximum number of colliders that are found through one camera. Any farther ones are left out.</summary>
    const int MostColliders = 10;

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
            AddCanvas(rank.Canvas.Object, point, found);
            // The tree is in drawing order, from back to front.
            found.Reverse(first, found.Count - first);
        }
        AddColliders(point, found);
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

    /// <summary>Adds the objects of a canvas that are hit, unless a filter or a mask above the canvas keeps the pointer out.</summary>
    static void AddCanvas(SceneObject canvas, Vector2 point, List<SceneObject> found)
    {
        var parent = canvas.Parent;
        if (parent == null || IsOpen(parent, point) && IsInMasks(parent, point))
            AddTree(canvas, point, GroupState.Above(canvas), found);
    }

    /// <summary>Adds an object and its descendants, if they are hit. Stops at canvases that are searched on their own.</summary>
    static void AddTree(SceneObject thing, Vector2 point, GroupState around, List<SceneObject> found)
    {
        if (!Accepts(thing, point))
            return;
        var groups = around.Inside(thing);
        if (groups.TakesPointers && HasGraphicAt(thing, point))
            found.Add(groups.Closed ?? thing);
        if (thing.ChildItems is not { Count: > 0 } children || !IsInMask(thing, point))
            return;
        for (int i = 0; i < children.Count; i++)
            if (children[i].IsLive && !StandsAlone(children[i]))
                AddTree(children[i], point, groups, found);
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

    /// <summary>Returns whether each <see cref="IPointerFilter"/> on an object and its ancestors lets a pointer through at a screen position.</summary>
    static bool IsOpen(SceneObject from, Vector2 point)
    {
        for (var at = from; at != null; at = at.Parent)
            if (!Accepts(at, point))
                return false;
        return true;
    }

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
        _canvases.Sort();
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

    /// <summary>What the canvas groups on an object and around it mean for pointers.</summary>
    /// <param name="TakesPointers">Whether the groups let the object receive pointers.</param>
    /// <param name="Closed">The outermost object with a closed group, or null. It is found instead of each object inside it that is hit.</param>
    readonly record struct GroupState(bool TakesPointers, SceneObject? Closed)
    {
        /// <summary>Returns the state that a canvas gets from the groups on its ancestors. Closed groups only affect their own canvas.</summary>
        public static GroupState Above(SceneObject canvas)
        {
            for (var at = canvas.Parent; at != null; at = at.Parent)
                if (at.Get<CanvasGroup>() is { IsRunning: true } group)
                {
                    if (!group.TakesPointers)
                        return new(TakesPointers: false, Closed: null);
                    if (group.IgnoresAbove)
                        break;
                }
            return new(TakesPointers: true, Closed: null);
        }

        /// <summary>Returns the state for an object inside these groups, which can have a group of its own.</summary>
        public GroupState Inside(SceneObject thing)
        {
            var state = this;
            for (int i = 0; i < thing.ComponentItems.Count; i++)
                if (thing.ComponentItems[i] is CanvasGroup { IsRunning: true } group)
                    state = new(
                        TakesPointers: group.TakesPointers && (state.TakesPointers || group.IgnoresAbove),
                        Closed: state.Closed ?? (group.IsClosed ? thing : null));
            return state;
        }
    }
}
