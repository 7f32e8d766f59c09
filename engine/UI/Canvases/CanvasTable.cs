namespace Engine;

/// <summary>All live canvases.</summary>
internal sealed class CanvasTable
{
    readonly List<Canvas> _canvases = [];
    readonly CanvasFiller _filler = new();

    public IReadOnlyList<Canvas> All => _canvases;

    /// <summary>Some canvas shows something else than in the frame before: a still pointer may be over another thing.</summary>
    public bool Changed { get; set; }

    public void Add(Canvas canvas) => _canvases.Add(canvas);

    public void Remove(Canvas canvas)
    {
        _canvases.Remove(canvas);
        if (canvas.IsListed)
            App.Graphics.Canvases.Remove(canvas.Content);
        canvas.IsListed = false;
    }

    /// <summary>Marks the canvas that draws the object, and those below it.</summary>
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

    public void FollowCameras()
    {
        // By index: a resized canvas may tell handlers that add others.
        for (int i = 0; i < _canvases.Count; i++)
            _canvases[i].Follow();
    }

    /// <summary>Builds what changed. False when nothing did.</summary>
    public bool Fill()
    {
        bool changed = false;
        for (int i = 0; i < _canvases.Count; i++)
        {
            if (!_canvases[i].NeedsFilling)
                continue;
            changed = Changed = true;
            _filler.Fill(_canvases[i]);
        }
        return changed;
    }

    /// <summary>Tells drawing where each canvas is now.</summary>
    public void Place()
    {
        foreach (var canvas in _canvases)
        {
            List(canvas);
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

    static void List(Canvas canvas)
    {
        if (canvas.IsListed == canvas.StandsAlone)
            return;
        canvas.IsListed = canvas.StandsAlone;
        if (canvas.IsListed)
            App.Graphics.Canvases.Add(canvas.Content);
        else
            App.Graphics.Canvases.Remove(canvas.Content);
        // The canvas above shows it, or no longer does.
        canvas.Object.Parent?.GetAbove<Canvas>()?.MarkContent();
    }
}
