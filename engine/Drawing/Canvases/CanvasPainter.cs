namespace Engine;

/// <summary>Adds the content of canvases to the draw calls of a view: flat graphics, and the models between them.</summary>
/// <remarks>
/// Each item covers the items before it. Only within a model, nearer parts cover farther ones. So each model gets a part of the depth range that is
/// in front of everything before it, which <see cref="CanvasDepth"/> calculates.
/// </remarks>
sealed class CanvasPainter(GpuDevice device, DrawQueue queue, DrawList list, MaskPainter masks, ModelPainter models)
{
    static readonly Material Plain = new(Shader.Sprite) { Name = "Plain graphic" };

    /// <summary>Whether models are drawn with antialiasing although the rest of the view isn't. Only possible for canvases on the screen.</summary>
    public bool SmoothsModels { get; set; }

    public void Add(CanvasContent content)
    {
        var depth = new CanvasDepth(content.ToWorld * queue.View.ViewProjection, content.Space == CanvasSpace.World);
        Add(content, CanvasSettings.Open, ref depth);
    }

    /// <summary>Adds the draw calls for a canvas and all canvases nested in it.</summary>
    /// <param name="content">The canvas.</param>
    /// <param name="around">The settings of the outer canvas, such as its mask, whose rectangle is already in the space of <paramref name="content"/>.</param>
    /// <param name="depth">The depth for the next item. Nested canvases share it with the outer one, so that later items are in front of earlier ones.</param>
    void Add(CanvasContent content, CanvasSettings around, ref CanvasDepth depth)
    {
        around = around with { FromScreen = PixelToCanvas.From(content.ToWorld * queue.View.ViewProjection, queue.View.Size) };
        var vertices = content.VerticesOn(device);
        // The index of the current mask on this canvas. With -1, there is none, and only the settings of the outer canvas apply.
        int mask = -1;
        var settings = around;
        int next = 0;
        while (next < content.Items.Length)
        {
            int index = next++;
            var item = content.Items[index];
            if (item.Mask != mask)
            {
                mask = item.Mask;
                settings = masks.Use(content, vertices, mask, around, queue.View);
            }
            if (item.Renderer != null)
            {
                next = EndOfModel(content.Items, index);
                AddModel(content.Items[index..next], settings with { Opacity = item.Opacity }, ref depth);
            }
            else if (item.Nested != null)
                Add(item.Nested, settings.ForNested(content.ToWorld, item.Nested.ToWorld), ref depth);
            else
                AddTriangles(content, vertices, item, settings with { Depth = depth.ForGraphics });
        }
    }

    void AddTriangles(CanvasContent content, CanvasVertices vertices, in CanvasItem item, in CanvasSettings settings)
    {
        bool isUsable = item.Texture?.IsUsable() != false && item.Material?.IsUsable() != false;
        if (!isUsable)
            return;
        var command = new DrawItem { Material = item.Material ?? Plain, Texture = item.Texture, Instance = new(content.ToWorld) };
        list.Add(command, vertices.Array, item.FirstVertex, item.VertexCount, list.AddCanvasSettings(settings));
    }

    /// <summary>Returns the index after the last renderer that belongs to the same model as the item at the given index.</summary>
    static int EndOfModel(ReadOnlySpan<CanvasItem> items, int index)
    {
        var first = items[index++];
        if (first.Model != null)
            while (index < items.Length && items[index].Model == first.Model && items[index].Mask == first.Mask && items[index].Opacity == first.Opacity)
                index++;
        return index;
    }

    /// <summary>Adds the draw calls for the renderers of a model, or for a single renderer.</summary>
    void AddModel(ReadOnlySpan<CanvasItem> model, CanvasSettings settings, ref CanvasDepth depth)
    {
        if (settings.Opacity <= 0)
            return;
        // The renderers put what they draw at the end of the queue, after everything that the view itself shows. It stays there until the next view.
        int first = queue.Count;
        var bounds = Bounds.Empty;
        foreach (var part in model)
            if (part.Renderer is { IsRunning: true } renderer)
            {
                renderer.Collect(queue);
                renderer.MarkSeen(App.Clock.Frame);
                bounds = bounds.Join(renderer.WorldBounds);
            }
        if (queue.Count == first)
            return;
        if (SmoothsModels)
        {
            models.Draw(queue, first, bounds, list, list.AddCanvasSettings(settings with { Depth = depth.ForGraphics }));
            return;
        }
        AddInOwnSlice(first, settings, ref depth);
    }

    /// <summary>Adds a model that is drawn directly into the view, in a depth slice of its own.</summary>
    /// <param name="first">The index of the model's first item in the queue. It is followed by the others.</param>
    /// <param name="settings">The settings of the canvas, with the model's opacity.</param>
    /// <param name="depth">The depth of the previous item.</param>
    void AddInOwnSlice(int first, in CanvasSettings settings, ref CanvasDepth depth)
    {
        // If the whole depth range is used up, the canvas begins again at the back. What is drawn already stays visible.
        bool hasDepthLeft = depth.Next();
        if (!hasDepthLeft)
            list.ClearDepth();
        int index = list.AddCanvasSettings(settings with { Depth = depth.ForRenderers });
        // The back of a half-transparent model must not shine through its front, so the depths are drawn first.
        if (settings.Opacity < 1)
            for (int i = first; i < queue.Count; i++)
                if (queue[i].Mesh != null)
                    list.Add(queue[i] with { OnlyDepth = true }, [], index);
        for (int i = first; i < queue.Count; i++)
            list.Add(queue[i], queue.FlatVertices(queue[i]), index);
    }
}
