namespace Engine;

/// <summary>Holds all live canvases and prepares them for drawing.</summary>
/// <remarks>
/// <para>Each frame, <see cref="LayoutQueue"/> calls <see cref="FollowCameras"/>, then <see cref="Fill"/>, and last <see cref="UpdateContents"/>.</para>
/// <para>The drawing system draws the canvases that are listed in <see cref="Graphics.Canvases"/>. All others are drawn as a part of their parent
/// canvas.</para>
/// </remarks>
internal sealed class CanvasTable
{
    /// <summary>All live canvases. Loops that call handlers or build graphics go by index, because that code may add canvases.</summary>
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
        if (canvas.IsListed)
            SetListed(canvas, false);
    }

    /// <summary>Marks the canvas that draws the object, and all canvases among its descendants, as changed.</summary>
    public void MarkBelow(SceneObject thing)
    {
        thing.Rect.Canvas?.MarkContent();
        // A canvas without a parent canvas has no UI above it, so only the others need the slower check.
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

    /// <summary>Passes on to the drawing system which canvases it draws, and where.</summary>
    public void UpdateContents()
    {
        foreach (var canvas in _canvases)
        {
            if (canvas.IsListed != canvas.StandsAlone)
            {
                SetListed(canvas, canvas.StandsAlone);
                // The parent canvas must begin or stop drawing this one as a part of itself.
                canvas.Object.Parent?.GetAbove<Canvas>()?.MarkContent();
            }
            CopyPlace(canvas, canvas.Content);
        }
    }

    static void SetListed(Canvas canvas, bool isListed)
    {
        canvas.IsListed = isListed;
        if (isListed)
            App.Graphics.Canvases.Add(canvas.Content);
        else
            App.Graphics.Canvases.Remove(canvas.Content);
    }

    /// <summary>Copies everything that decides where a canvas is drawn, and in which order.</summary>
    static void CopyPlace(Canvas canvas, CanvasContent content)
    {
        content.Space = canvas.Space;
        content.Camera = canvas.Viewer;
        content.Layer = canvas.Object.Layer;
        content.Scene = canvas.Object.Scene;
        content.SortingLayer = canvas.LayerInUse;
        content.SortingOrder = canvas.OrderInUse;
        content.ToWorld = canvas.Object.LocalToWorld;
    }
}
