using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What one canvas shows, back to front. The UI fills the list, drawing submits it to the cameras.</summary>
/// <remarks>
/// <para>The UI keeps one per <see cref="Canvas"/> and fills it anew only when something on the canvas changed: <see cref="Clear"/>,
/// then a walk over the tree that adds what it meets and opens and closes masks around branches.
/// Between changes the triangles stay on the GPU, and moving the whole canvas costs only a new <see cref="ToWorld"/>.</para>
/// <para>Models, sprites and particles go into the same list as triangles do. Each covers what was added before it and is covered by
/// what comes after, whatever its depth, and the masks cut all of them alike. A renderer that comes or goes below a canvas
/// reports that through <see cref="Canvas.MarkContent"/>.</para>
/// <para>A canvas that has no order of its own is added to the list of the canvas above, at its place in the tree.
/// All others are given to <see cref="Graphics.Canvases"/> while they are live.</para>
/// </remarks>
internal sealed class CanvasContent : IDisposable
{
    readonly List<CanvasVertex> _vertices = [];
    readonly List<CanvasItem> _items = [];
    readonly List<CanvasMask> _masks = [];
    int _mask = -1;
    CanvasVertices? _gpu;

    // Where it is drawn. May change at any time without filling the list anew.

    public CanvasSpace Space { get; set; }

    /// <summary>For <see cref="CanvasSpace.Camera"/>: the only camera that draws it. Null: the main camera.</summary>
    public Camera? Camera { get; set; }

    /// <summary>Which cameras see it. Counts for everything in the list.</summary>
    public Layer Layer { get; set; }

    public Scene? Scene { get; set; }
    public SortingLayer SortingLayer { get; set; }
    public int SortingOrder { get; set; }

    /// <summary>From the canvas's space to the world; for <see cref="CanvasSpace.Screen"/> to pixels from the bottom left.</summary>
    public Matrix4x4 ToWorld { get; set; } = Matrix4x4.Identity;

    // What drawing reads.

    public ReadOnlySpan<CanvasVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<CanvasItem> Items => CollectionsMarshal.AsSpan(_items);
    public ReadOnlySpan<CanvasMask> Masks => CollectionsMarshal.AsSpan(_masks);

    /// <summary>Rises with each <see cref="Clear"/>, so that drawing knows when to upload.</summary>
    public int Version { get; private set; }

    public CanvasVertices VerticesOn(GpuDevice device)
    {
        if (_gpu?.Device != device)
            _gpu = new(device);
        _gpu.Update(this);
        return _gpu;
    }

    /// <summary>Frees the GPU's memory. Call it when the canvas goes.</summary>
    public void Dispose() => _gpu?.Dispose();

    public void Clear()
    {
        _vertices.Clear();
        _items.Clear();
        _masks.Clear();
        _mask = -1;
        Version++;
    }

    /// <summary>Adds triangles, three vertices each, whose colours include the opacity of the groups above.
    /// Neighbours with the same texture, material and mask become one draw.</summary>
    /// <param name="texture">Null: plain colour.</param>
    /// <param name="material">Null: the usual one.</param>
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

    /// <summary>Draws the renderer here. Its place comes from its own object, in every frame.</summary>
    /// <param name="model">The same for renderers that are one thing, which hides its own far side.</param>
    public void Add(Renderer renderer, float opacity = 1, object? model = null) => _items.Add(new(_mask) { Renderer = renderer, Opacity = opacity, Model = model });

    /// <summary>Draws the other canvas here, cut by the masks that are open now.</summary>
    public void Add(CanvasContent nested) => _items.Add(new(_mask) { Nested = nested });

    /// <summary>Until <see cref="EndMask"/>, everything shows only inside the rectangle, and inside the masks around it.</summary>
    /// <param name="area">In the canvas's space. For a turned rectangle give its outline as a shape.</param>
    /// <param name="softness">Width of the fading edge, inwards, in units of the canvas.</param>
    public void BeginMask(RectF area, float softness = 0) => Open(new(_mask, Cut(area), softness));

    /// <summary>The same for any shape: what is drawn shows as far as these triangles are opaque.</summary>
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
