namespace Engine;

/// <summary>Holds all live canvases and prepares them for drawing.</summary>
/// <remarks>Each frame, <see cref="LayoutQueue"/> calls <see cref="FollowCameras"/>, then <see cref="Fill"/>, and last <see cref="UpdateContents"/>.</remarks>
internal sealed class CanvasTable
{
    readonly List<Canvas> _canvases = [];

    // CanvasFiller overwrites these for each graphic.
    readonly UIMesh _mesh = new();
    readonly List<CanvasVertex> _vertices = [];

    public IReadOnlyList<Canvas> All => _canvases;

    /// <summary>Whether any canvas was rebuilt in the last frame, so that a pointer that hasn't moved may be over a different object.</summary>
    /// <remarks><see cref="LayoutQueue"/> resets this in each frame.</remarks>
    public bool Changed { get; set; }

    public void Add(Canvas canvas) => _canvases.Add(canvas);

    public void Remove(Canvas canvas)
    {
        _canvases.Remove(canvas);
        SetListed(canvas, false);
    }

    /// <summary>Marks the canvas that draws the object, and all canvases among its descendants, as changed.</summary>
    public void MarkBelow(SceneObject thing)
    {
        thing.Rect.Canvas?.MarkContent();
        foreach (var canvas in _canvases)
            if (!canvas.IsOuter && canvas.Object.IsBelow(thing))
                canvas.MarkContent();
    }

    public void MarkAll()
    {
        foreach (var canvas in _canvases)
            canvas.MarkContent();
    }

    /// <summary>Adapts all canvases to the window or to their cameras.</summary>
    public void FollowCameras()
    {
        // By index, because a canvas that changes its size may call handlers that add canvases.
        for (int i = 0; i < _canvases.Count; i++)
            _canvases[i].Follow();
    }

    /// <summary>Rebuilds the content of all changed canvases. Returns false if there were none.</summary>
    public bool Fill()
    {
        bool changed = false;
        for (int i = 0; i < _canvases.Count; i++)
        {
            if (!_canvases[i].NeedsFilling)
                continue;
            CanvasFiller.Fill(_canvases[i], _mesh, _vertices);
            changed = true;
        }
        Changed |= changed;
        return changed;
    }

    /// <summary>Copies the position, camera and sorting order of each canvas into its <see cref="CanvasContent"/>, where drawing reads them.</summary>
    public void UpdateContents()
    {
        foreach (var canvas in _canvases)
        {
            UpdateListing(canvas);
            var content = canvas.Content;
            content.Space = canvas.Space;
            content.Camera = canvas.Viewer;
            content.Layer = canvas.Object.Layer;
            content.Scene = canvas.Object.Scene;
            content.SortingLayer = canvas.LayerInUse;
            content.SortingOrder = canvas.OrderInUse;
            content.ToWorld = canvas.Object.LocalToWorld;
        }
    }

    static void UpdateListing(Canvas canvas)
    {
        // The parent canvas draws only those nested canvases that aren't listed, so its content must be rebuilt.
        if (SetListed(canvas, canvas.StandsAlone))
            canvas.Object.Parent?.GetAbove<Canvas>()?.MarkContent();
    }

    /// <summary>Adds a canvas to those that the drawing system draws on their own, or removes it from them. Returns false if that changes nothing.</summary>
    static bool SetListed(Canvas canvas, bool isListed)
    {
        if (canvas.IsListed == isListed)
            return false;
        canvas.IsListed = isListed;
        if (isListed)
            App.Graphics.Canvases.Add(canvas.Content);
        else
            App.Graphics.Canvases.Remove(canvas.Content);
        return true;
    }
}
