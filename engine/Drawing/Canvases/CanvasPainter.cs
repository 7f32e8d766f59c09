namespace Engine;

/// <summary>Adds the content of canvases to the draw calls of a view: flat graphics, and the models between them.</summary>
sealed class CanvasPainter(GpuDevice device, DrawQueue queue, DrawList list, MaskPainter masks, ModelPainter models)
{
    static readonly Material Plain = new(Shader.Sprite) { Name = "Plain graphic" };

    /// <summary>The settings for drawing without a mask, at full opacity.</summary>
    static readonly CanvasSettings Open = new() { MaskArea = new(-1e9f, -1e9f, 1e9f, 1e9f), Opacity = 1 };

    /// <summary>Whether models are drawn with antialiasing although the rest of the view isn't. Only possible for canvases on the screen.</summary>
    public bool SmoothsModels { get; set; }

    public void Add(CanvasContent content)
    {
        var depth = new CanvasDepth(content.ToWorld * queue.View.ViewProjection, content.Space == CanvasSpace.World);
        Add(content, Open, ref depth);
    }

    /// <summary>Adds the draw calls for a canvas and all canvases nested in it.</summary>
    /// <param name="content">The canvas.</param>
    /// <param name="around">The settings of the outer canvas, such as its mask, whose rectangle is already in the space of <paramref name="content"/>.</param>
    /// <param name="depth">The depth for the next item. Nested canvases share it with the outer one, so that later items are in front of earlier ones.</param>
    void Add(CanvasContent content, CanvasSettings around, ref CanvasDepth depth)
    {
        around = around with { FromScreen = PixelToCanvas.From(content.ToWorld * queue.View.ViewProjection, queue.View.Size) };
        var vertices = content.VerticesOn(device);
        int mask = -1;
        var settings = around;
        for (int i = 0; i < content.Items.Length; i++)
        {
            var item = content.Items[i];
            if (item.Mask != mask)
            {
                mask = item.Mask;
                settings = UseMask(content, vertices, mask, around);
            }
            if (item.Renderer != null)
            {
                int end = EndOfModel(content.Items, i);
                AddModel(content.Items[i..end], settings with { Opacity = item.Opacity }, ref depth);
                // The loop goes on after the last part of the model.
                i = end - 1;
            }
            else if (item.Nested != null)
                Add(item.Nested, ConvertMask(settings, content, item.Nested), ref depth);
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
        if (!depth.Next())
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

    /// <summary>Returns the settings for drawing inside a mask and all masks around it. If the mask has a shape, draws this shape into a texture.</summary>
    CanvasSettings UseMask(CanvasContent content, CanvasVertices vertices, int index, in CanvasSettings around)
    {
        if (index < 0)
            return around;
        var mask = content.Masks[index];
        bool hasShape = mask.VertexCount > 0;
        var outer = UseMask(content, vertices, mask.Outer, around);
        // The shape already has a soft edge. The rectangle is one unit larger, so that its own soft edge doesn't fade the shape as well.
        var area = hasShape ? mask.Area.Grow(1) : mask.Area;
        var min = Vector2.Max(area.Min, new(outer.MaskArea.X, outer.MaskArea.Y));
        var max = Vector2.Min(area.Max, new(outer.MaskArea.Z, outer.MaskArea.W));
        return outer with
        {
            MaskArea = new(min, max.X, max.Y),
            MaskSoftness = mask.Softness,
            MaskShape = hasShape ? masks.Draw(content, vertices, mask, outer, queue.View) : outer.MaskShape,
        };
    }

    /// <summary>Converts the rectangle of the current mask into the space of a nested canvas. For rotated canvases, the result is slightly too large.</summary>
    static CanvasSettings ConvertMask(in CanvasSettings settings, CanvasContent outer, CanvasContent nested)
    {
        if (settings.MaskArea == Open.MaskArea || !Matrix4x4.Invert(nested.ToWorld, out var toNested))
            return settings;
        var between = outer.ToWorld * toNested;
        var area = settings.MaskArea;
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(area.X, area.Y), new(area.Z, area.Y), new(area.X, area.W), new(area.Z, area.W)])
        {
            var point = Vector3.Transform(new Vector3(corner, 0), between).AsVector2();
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        float scale = new Vector3(between.M11, between.M12, between.M13).Length();
        return settings with { MaskArea = new(min, max.X, max.Y), MaskSoftness = settings.MaskSoftness * scale };
    }
}
