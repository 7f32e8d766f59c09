namespace Engine;

/// <summary>Collects everything that one view shows, and sorts it for drawing.</summary>
sealed class DrawQueue(ShaderValues globals)
{
    static readonly Material PlainSolid = new(Shader.Model) { Name = "Plain model" }, PlainFlat = new(Shader.Sprite) { Name = "Plain sprite" };

    DrawItem[] _items = new DrawItem[256];
    ulong[] _keys = new ulong[256];
    int[] _order = new int[256];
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
    public void Add(Renderer renderer, Mesh mesh)
    {
        if (!mesh.IsUsable())
            return;
        for (int submesh = 0; submesh < mesh.SubmeshCount; submesh++)
        {
            var material = renderer.MaterialOf(submesh, PlainSolid);
            if (material.IsUsable())
                Add(new() { Mesh = mesh, Submesh = submesh, Material = material },
                    Values(renderer, submesh, material), renderer.Object.LocalToWorld, renderer.SortingLayer, OrderOf(renderer), renderer.WorldBounds.Center);
        }
    }

    /// <summary>Adds the first submesh of a mesh at any position, which can differ from that of the renderer's object.</summary>
    /// <param name="renderer">The renderer whose material and values are used.</param>
    /// <param name="mesh">The mesh.</param>
    /// <param name="transform">The transformation from the mesh to the world.</param>
    /// <param name="otherwise">The material to use if the renderer has none.</param>
    public void Add(Renderer renderer, Mesh mesh, in Matrix4x4 transform, Material otherwise)
    {
        var material = renderer.MaterialOf(0, otherwise);
        if (mesh.IsUsable() && material.IsUsable())
            Add(new() { Mesh = mesh, Material = material }, Values(renderer, 0, material), transform,
                renderer.SortingLayer, OrderOf(renderer), transform.Translation);
    }

    /// <summary>Adds flat triangles that are computed for each frame: sprites, lines or particles.</summary>
    /// <param name="renderer">The renderer whose material and values are used.</param>
    /// <param name="triangles">The triangles in world space, three vertices each.</param>
    /// <param name="texture">The texture, or null for that of the material.</param>
    /// <param name="center">The world position by which the triangles are sorted: those farther from the camera are drawn first.</param>
    public void Add(Renderer renderer, ReadOnlySpan<CanvasVertex> triangles, Texture? texture, Vector3 center)
    {
        var material = renderer.MaterialOf(0, PlainFlat);
        if (triangles.IsEmpty || !material.IsUsable() || texture?.IsUsable() == false)
            return;
        if (_flatCount + triangles.Length > _flat.Length)
            Array.Resize(ref _flat, Math.Max(_flatCount + triangles.Length, 2 * _flat.Length));
        triangles.CopyTo(_flat.AsSpan(_flatCount));
        Add(new() { FirstVertex = _flatCount, VertexCount = triangles.Length, Texture = texture, Material = material },
            Values(renderer, 0, material), Matrix4x4.Identity, renderer.SortingLayer, OrderOf(renderer), center);
        _flatCount += triangles.Length;
    }

    public void Add(CanvasContent canvas) =>
        Add(new() { Canvas = canvas, Material = PlainFlat },
            new(null, null, null, PlainFlat.Values, globals), canvas.ToWorld, canvas.SortingLayer, canvas.SortingOrder, canvas.ToWorld.Translation);

    void Add(DrawItem item, in ShaderValueChain values, in Matrix4x4 transform, SortingLayer layer, int order, Vector3 center)
    {
        item.Instance = new(transform, Color(values, ShaderValues.Tint, uint.MaxValue), Color(values, ShaderValues.Blink, 0));
        item.IsMirrored = Vector3.Dot(Row(transform, 0), Vector3.Cross(Row(transform, 1), Row(transform, 2))) < 0;
        item.SlotValues = WithOthers(values.Slot);
        item.OwnValues = WithOthers(values.Own);
        item.GroupValues = WithOthers(values.Group);

        if (Count == _items.Length)
            Grow();
        _items[Count] = item;
        _order[Count] = Count;
        _keys[Count] = item.Mesh != null && !item.Material.Shader.IsTransparent
            ? SortKey.Solid(layer, order, item.Material, item.Mesh, item.Submesh)
            : SortKey.Transparent(layer, order, View.DistanceOf(center), Count);
        Count++;
    }

    void Grow()
    {
        Array.Resize(ref _items, 2 * Count);
        Array.Resize(ref _keys, 2 * Count);
        Array.Resize(ref _order, 2 * Count);
    }

    ShaderValueChain Values(Renderer renderer, int slot, Material material) =>
        new(renderer.SlotValuesOrNone(slot), renderer.OwnValues, renderer.IgnoresGroup ? null : renderer.Group?.Values, material.Values, globals);

    static int OrderOf(Renderer renderer) => renderer.SortingOrder + (renderer.Group?.SortingOffset ?? 0);

    static ShaderValues? WithOthers(ShaderValues? values) => values is { HasOthers: true } ? values : null;

    static uint Color(in ShaderValueChain values, ShaderValueName name, uint otherwise) =>
        values.TryGetColor(name, out var color) ? CanvasVertex.Pack(new(color.X, color.Y, color.Z, color.W)) : otherwise;

    static Vector3 Row(in Matrix4x4 matrix, int row) => row switch
    {
        0 => new(matrix.M11, matrix.M12, matrix.M13),
        1 => new(matrix.M21, matrix.M22, matrix.M23),
        _ => new(matrix.M31, matrix.M32, matrix.M33),
    };
}
