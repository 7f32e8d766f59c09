using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Everything that one canvas shows, from back to front: triangles, renderers and nested canvases.</summary>
/// <remarks>
/// <para>Each <see cref="Canvas"/> has one instance. The UI refills it only after something on the canvas has changed: it calls <see cref="Clear"/>,
/// walks through the object tree, adds what is visible, and opens and closes masks around parts of the tree.
/// In between, the triangles stay on the GPU. Moving the whole canvas only changes <see cref="ToWorld"/>.</para>
/// <para>Models, sprites and particles are in the same list as triangles. Each item covers the items before it, whatever their depth,
/// and masks clip all kinds of items. A renderer that appears or disappears on a canvas reports this with <see cref="Canvas.MarkContent"/>.</para>
/// <para>A nested canvas without its own sorting order or sorting layer is an item in the list of the canvas around it.
/// All other canvases are in <see cref="Graphics.Canvases"/> while they are live.</para>
/// </remarks>
internal sealed class CanvasContent : IDisposable
{
    readonly List<CanvasVertex> _vertices = [];
    readonly List<CanvasItem> _items = [];
    readonly List<CanvasMask> _masks = [];
    int _mask = -1;
    CanvasVertices? _gpu;

    // These properties say where the canvas is drawn. The content needn't be refilled when they change.

    public CanvasSpace Space { get; set; }

    /// <summary>The only camera that draws the canvas, or null for the main camera. Only for <see cref="CanvasSpace.Camera"/>.</summary>
    public Camera? Camera { get; set; }

    /// <summary>The layer of the canvas. Only cameras that show this layer draw the canvas and everything on it.</summary>
    public Layer Layer { get; set; }

    public Scene? Scene { get; set; }
    public SortingLayer SortingLayer { get; set; }
    public int SortingOrder { get; set; }

    /// <summary>The transformation from the canvas to the world. In <see cref="CanvasSpace.Screen"/>, the result is in pixels from the bottom left.</summary>
    public Matrix4x4 ToWorld { get; set; } = Matrix4x4.Identity;

    // The content of the canvas, as the drawing system reads it.

    public ReadOnlySpan<CanvasVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<CanvasItem> Items => CollectionsMarshal.AsSpan(_items);
    public ReadOnlySpan<CanvasMask> Masks => CollectionsMarshal.AsSpan(_masks);

    /// <summary>A number that grows with each <see cref="Clear"/>. The triangles are uploaded to the GPU again when it has changed.</summary>
    public int Version { get; private set; }

    public CanvasVertices VerticesOn(GpuDevice device)
    {
        if (_gpu?.Device != device)
            _gpu = new(device);
        _gpu.Update(this);
        return _gpu;
    }

    /// <summary>Frees the GPU memory of the triangles.</summary>
    public void Dispose() => _gpu?.Dispose();

    public void Clear()
    {
        _vertices.Clear();
        _items.Clear();
        _masks.Clear();
        _mask = -1;
        Version++;
    }

    /// <summary>Adds triangles, three vertices each. Triangles that follow one another with the same texture, material and mask are drawn together.</summary>
    /// <param name="triangles">The vertices. Their colours must already include the opacity of the canvas groups.</param>
    /// <param name="texture">The texture, or null to show only the colours of the vertices.</param>
    /// <param name="material">The material, or null for the default one.</param>
    public void Add(ReadOnlySpan<CanvasVertex> triangles, Texture? texture = null, Material? material = null)
    {
        if (triangles.IsEmpty)
            return;
        int first = _vertices.Count;
        _vertices.AddRange(triangles);
        var items = CollectionsMarshal.AsSpan(_items);
        if (items is [.., var last] && last.VertexCount > 0 && last.FirstVertex + last.VertexCount == first
            && last.Mask == _mask && last.Texture == texture && last.Material == material)
            items[^1] = last with { VertexCount = last.VertexCount + triangles.Length };
        else
            _items.Add(new(_mask) { FirstVertex = first, VertexCount = triangles.Length, Texture = texture, Material = material });
    }

    /// <summary>Adds a renderer. In each frame, it is drawn at the current position of its object.</summary>
    /// <param name="renderer">The renderer, which must be below the canvas in the tree.</param>
    /// <param name="opacity">The opacity from 0 to 1, including that of the canvas groups.</param>
    /// <param name="model">The renderer's model, or null. If successive renderers belong to the same model, the nearer ones hide the others.</param>
    public void Add(Renderer renderer, float opacity = 1, object? model = null) =>
        _items.Add(new(_mask) { Renderer = renderer, Opacity = opacity, Model = model });

    public void Add(CanvasContent nested) => _items.Add(new(_mask) { Nested = nested });

    /// <summary>Clips everything that is added before the matching <see cref="EndMask"/> to a rectangle. Masks can be nested.</summary>
    /// <param name="area">The rectangle in the canvas's space. For a rotated rectangle, use the other overload with two triangles.</param>
    /// <param name="softness">The width of the fading edge inside the rectangle, in canvas units.</param>
    public void BeginMask(RectF area, float softness = 0) => Open(new(_mask, Cut(area), softness));

    /// <summary>Clips everything that is added before the matching <see cref="EndMask"/> to a shape.</summary>
    /// <param name="shape">The triangles of the shape. Where they are transparent, the content is transparent, too.</param>
    /// <param name="texture">The texture of the triangles, or null.</param>
    public void BeginMask(ReadOnlySpan<CanvasVertex> shape, Texture? texture)
    {
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (ref readonly var vertex in shape)
        {
            var point = vertex.Position.AsVector2();
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        int first = _vertices.Count;
        _vertices.AddRange(shape);
        Open(new(_mask, Cut(shape.IsEmpty ? default : RectF.FromCorners(min, max)), 0) { FirstVertex = first, VertexCount = shape.Length, Texture = texture });
    }

    public void EndMask() => _mask = _masks[_mask].Outer;

    void Open(CanvasMask mask)
    {
        _mask = _masks.Count;
        _masks.Add(mask);
    }

    RectF Cut(RectF area)
    {
        if (_mask < 0)
            return area;
        var outer = _masks[_mask].Area;
        var min = Vector2.Max(area.Min, outer.Min);
        return RectF.FromCorners(min, Vector2.Max(min, Vector2.Min(area.Max, outer.Max)));
    }
}
