namespace Engine;

/// <summary>Adds the content of canvases to the draw calls of a view, from back to front: flat graphics, models and nested canvases.</summary>
sealed class CanvasPainter(GpuDevice device, DrawList list, MaskPainter masks, ModelPainter models)
{
    static readonly Material Plain = new(Shader.Sprite) { Name = "Plain graphic" };

    /// <summary>Adds a canvas with all canvases nested in it.</summary>
    /// <param name="canvas">The canvas.</param>
    /// <param name="view">The view that shows the canvas.</param>
    /// <param name="smoothsModels">Whether models get antialiasing although the rest of the view has none. Only possible for canvases on the screen.</param>
    public void Add(CanvasContent canvas, in View view, bool smoothsModels)
    {
        var depth = new CanvasDepth(canvas.ToWorld * view.ViewProjection, inWorld: canvas.Space == CanvasSpace.World);
        AddItems(canvas, CanvasSettings.Open, ref depth, view, smoothsModels);
    }

    /// <summary>Adds the items of a canvas.</summary>
    /// <param name="canvas">The canvas.</param>
    /// <param name="outer">The settings of the canvas around this one, such as its mask. The mask's rectangle is already in the space of this canvas.</param>
    /// <param name="depth">The depth for the next item. Nested canvases share it with the outer one, so that later items are in front of earlier ones.</param>
    /// <param name="view">The view that shows the canvas.</param>
    /// <param name="smoothsModels">Whether models get antialiasing although the rest of the view has none.</param>
    void AddItems(CanvasContent canvas, CanvasSettings outer, ref CanvasDepth depth, in View view, bool smoothsModels)
    {
        outer = outer with { FromScreen = PixelToCanvas.From(canvas.ToWorld * view.ViewProjection, view.Size) };
        var vertices = canvas.VerticesOn(device);
        var items = canvas.Items;
        // The mask of the current item. Items without a mask have the index -1 and the settings of the outer canvas.
        int mask = -1;
        var settings = outer;
        for (int first = 0, end; first < items.Length; first = end)
        {
            end = EndOfModel(items, first);
            var item = items[first];
            if (item.Mask != mask)
            {
                mask = item.Mask;
                settings = masks.SettingsInside(canvas, vertices, mask, outer, view);
            }
            if (item.Renderer != null)
                models.Add(items[first..end], settings with { Opacity = item.Opacity }, ref depth, view, smoothsModels);
            else if (item.Nested != null)
                AddItems(item.Nested, settings.ForNested(canvas.ToWorld, item.Nested.ToWorld), ref depth, view, smoothsModels);
            else
                AddTriangles(canvas, vertices, item, settings with { Depth = depth.ForGraphics });
        }
    }

    void AddTriangles(CanvasContent canvas, CanvasVertices vertices, in CanvasItem item, in CanvasSettings settings)
    {
        bool isUsable = item.Texture?.IsUsable() != false && item.Material?.IsUsable() != false;
        if (!isUsable)
            return;
        var command = new DrawItem { Material = item.Material ?? Plain, Texture = item.Texture, Instance = new(canvas.ToWorld) };
        list.AddUploaded(command, vertices.Array, item.FirstVertex, item.VertexCount, list.AddCanvasSettings(settings));
    }

    /// <summary>Returns the index of the next item with another model, mask or opacity than the first one. Items without a model stand alone.</summary>
    static int EndOfModel(ReadOnlySpan<CanvasItem> items, int first)
    {
        var item = items[first];
        int end = first + 1;
        if (item.Model != null)
            while (end < items.Length && items[end].Model == item.Model && items[end].Mask == item.Mask && items[end].Opacity == item.Opacity)
                end++;
        return end;
    }
}
