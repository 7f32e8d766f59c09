namespace Engine;

/// <summary>Collects everything that one view shows, and sorts it for drawing.</summary>
sealed class DrawQueue(ShaderValues globals)
{
    static readonly Material PlainSolid = new(Shader.Model) { Name = "Plain model" }, PlainFlat = new(Shader.Sprite) { Name = "Plain sprite" };

    DrawItem[] _items = new DrawItem[256];

    /// <summary>The sort key of each item, and the item's index. Sorting rearranges both arrays, but not the items.</summary>
    ulong[] _keys = new ulong[256];
    int[] _order = new int[256];

    /// <summary>The vertices of all flat items. Each item knows its range.</summary>
    CanvasVertex[] _flat = new CanvasVertex[1024];
    int _flatCount;

    View _view;

    public int Count { get; private set; }

    /// <summary>The view. It is returned by reference because it is large and read for each item.</summary>
    public ref readonly View View => ref _view;

    public ref readonly DrawItem this[int index] => ref _items[index];

    public ReadOnlySpan<CanvasVertex> FlatVertices(in DrawItem item) => _flat.AsSpan(item.FirstVertex, item.VertexCount);

    public void Begin(in View view)
    {
        Clear();
        _view = view;
    }

    /// <summary>Removes all items. Otherwise, they would keep assets in memory that nothing draws any more.</summary>
    public void Clear()
    {
        Array.Clear(_items, 0, Count);
        Count = _flatCount = 0;
    }

    /// <summary>Returns the indices of all items in the order in which they must be drawn. The result is valid until the next item is added.</summary>
    public ReadOnlySpan<int> Sort()
    {
        _keys.AsSpan(0, Count).Sort(_order.AsSpan(0, Count));
        return _order.AsSpan(0, Count);
    }

    /// <summary>Adds all submeshes of a mesh at the position of the renderer's object.</summary>
    /// <param name="renderer">The renderer whose materials and values are used.</param>
    /// <param name="mesh">The mesh, in the renderer's own space.</param>
    public void AddMesh(Renderer renderer, Mesh mesh)
    {
        if (!mesh.IsUsable())
            return;
        for (int submesh = 0; submesh < mesh.SubmeshCount; submesh++)
        {
            var material = renderer.MaterialOf(submesh, PlainSolid);
            if (material.IsUsable())
                AddItem(renderer, new() { Mesh = mesh, Submesh = submesh, Material = material }, renderer.Object.LocalToWorld, renderer.WorldBounds.Center);
        }
    }

    /// <summary>Adds the first submesh of a mesh at any position, which can differ from that of the renderer's object.</summary>
    /// <param name="renderer">The renderer whose material and values are used.</param>
    /// <param name="mesh">The mesh.</param>
    /// <param name="transform">The transformation from the mesh to the world.</param>
    /// <param name="otherwise">The material to use if the renderer has none.</param>
    public void AddMeshAt(Renderer renderer, Mesh mesh, in Matrix4x4 transform, Material otherwise)
    {
        var material = renderer.MaterialOf(0, otherwise);
        if (mesh.IsUsable() && material.IsUsable())
            AddItem(renderer, new() { Mesh = mesh, Material = material }, transform, transform.Translation);
    }

    /// <summary>Adds flat triangles that are computed for each frame: sprites, lines or particles.</summary>
    /// <param name="renderer">The renderer whose material and values are used.</param>
    /// <param name="triangles">The triangles in world space, three vertices each.</param>
    /// <param name="texture">The texture, or null for that of the material.</param>
    /// <param name="center">The world position by which the triangles are sorted: those farther from the camera are drawn first.</param>
    public void AddFlat(Renderer renderer, ReadOnlySpan<CanvasVertex> triangles, Texture? texture, Vector3 center)
    {
        var material = renderer.MaterialOf(0, PlainFlat);
        if (triangles.IsEmpty || !material.IsUsable() || texture?.IsUsable() == false)
            return;
        if (_flatCount + triangles.Length > _flat.Length)
            Array.Resize(ref _flat, Math.Max(_flatCount + triangles.Length, 2 * _flat.Length));
        triangles.CopyTo(_flat.AsSpan(_flatCount));
        DrawItem item = new() { FirstVertex = _flatCount, VertexCount = triangles.Length, Texture = texture, Material = material };
        _flatCount += triangles.Length;
        AddItem(renderer, item, Matrix4x4.Identity, center);
    }

    /// <summary>Adds a whole canvas. Only its place in the order is needed, because its content is drawn separately.</summary>
    public void AddCanvas(CanvasContent canvas) =>
        Append(new() { Canvas = canvas, Material = PlainFlat }, GetTransparentKey(canvas.SortingLayer, canvas.SortingOrder, canvas.ToWorld.Translation));

    /// <summary>Adds an item with the shader values and the sorting order of a renderer.</summary>
    /// <param name="renderer">The renderer.</param>
    /// <param name="item">What to draw, and with which material.</param>
    /// <param name="transform">The transformation from the item to the world.</param>
    /// <param name="center">The world position by which the item is sorted if it is transparent.</param>
    void AddItem(Renderer renderer, DrawItem item, in Matrix4x4 transform, Vector3 center)
    {
        var groupValues = renderer.IgnoresGroup ? null : renderer.Group?.Values;
        item.Prepare(transform, new(renderer.SlotValuesOrNull(item.Submesh), renderer.ValuesOrNull, groupValues, item.Material.Values, globals));
        int order = renderer.SortingOrder + (renderer.Group?.SortingOffset ?? 0);
        ulong key = item.Mesh != null && !item.Material.Shader.IsTransparent
            ? SortKey.Solid(renderer.SortingLayer, order, item.Material, item.Mesh, item.Submesh)
            : GetTransparentKey(renderer.SortingLayer, order, center);
        Append(item, key);
    }

    /// <summary>Returns the sort key for the next item if that is transparent.</summary>
    ulong GetTransparentKey(SortingLayer layer, int order, Vector3 center) => SortKey.Transparent(layer, order, View.DistanceOf(center), Count);

    void Append(in DrawItem item, ulong key)
    {
        if (Count == _items.Length)
        {
            Array.Resize(ref _items, 2 * Count);
            Array.Resize(ref _keys, 2 * Count);
            Array.Resize(ref _order, 2 * Count);
        }
        _items[Count] = item;
        _keys[Count] = key;
        _order[Count] = Count;
        Count++;
    }
}
