namespace Engine;

/// <summary>Adds models on canvases to the draw calls of a view.</summary>
/// <remarks>
/// A model covers all items before it on the canvas. Only within the model, nearer parts cover farther ones. So it gets a part of the depth range that
/// is in front of everything before it, which <see cref="CanvasDepth"/> calculates. Or it is drawn as a flat picture, which can have antialiasing.
/// </remarks>
sealed class ModelPainter(GpuDevice device, ShaderValues globals, TargetPool pool, DrawList list) : IDisposable
{
    /// <summary>What the renderers of the current model draw.</summary>
    readonly DrawQueue _queue = new(globals);
    readonly SmoothModelPainter _smooth = new(device, globals, pool);

    /// <summary>Adds a model.</summary>
    /// <param name="model">The renderers of the model. They can also be a single one that belongs to no model.</param>
    /// <param name="settings">The settings of the canvas, with the model's opacity.</param>
    /// <param name="depth">The depth of the previous item. The method changes it to that of the model, unless the model is drawn as a picture.</param>
    /// <param name="view">The view that shows the canvas.</param>
    /// <param name="isSmooth">Whether to draw the model as a picture with antialiasing. Only possible for canvases on the screen.</param>
    public void Add(ReadOnlySpan<CanvasItem> model, in CanvasSettings settings, ref CanvasDepth depth, in View view, bool isSmooth)
    {
        if (settings.Opacity <= 0)
            return;
        _queue.Begin(view);
        var bounds = Bounds.Empty;
        foreach (var part in model)
            if (part.Renderer is { IsRunning: true } renderer)
            {
                renderer.Collect(_queue);
                renderer.MarkDrawn(App.Clock.Frame);
                bounds = bounds.Join(renderer.WorldBounds);
            }
        if (_queue.Count == 0)
            return;
        if (isSmooth)
            _smooth.Draw(_queue, bounds, list, list.AddCanvasSettings(settings with { Depth = depth.ForGraphics }));
        else
            AddInOwnSlice(settings, ref depth);
    }

    /// <summary>Ends the view after it has been drawn, so that the memory for its models can be used again.</summary>
    public void Release()
    {
        _queue.Clear();
        _smooth.Release();
    }

    public void Dispose() => _smooth.Dispose();

    /// <summary>Adds the model in the queue so that it is drawn directly into the view, in a depth slice of its own.</summary>
    void AddInOwnSlice(in CanvasSettings settings, ref CanvasDepth depth)
    {
        var slice = depth.NextForModel(list);
        int index = list.AddCanvasSettings(settings with { Depth = slice });
        // The back of a half-transparent model must not shine through its front, so the depths are drawn first.
        if (settings.Opacity < 1)
            for (int i = 0; i < _queue.Count; i++)
                if (_queue[i].Mesh != null)
                    list.Add(_queue[i] with { OnlyDepth = true }, [], index);
        for (int i = 0; i < _queue.Count; i++)
            list.Add(_queue[i], _queue.FlatVertices(_queue[i]), index);
    }
}
