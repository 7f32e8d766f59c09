namespace Engine;

/// <summary>One thing to draw: a part of a mesh, the triangles of a sprite or another flat object, or a canvas.</summary>
struct DrawItem
{
    /// <summary>The mesh of the item. Null for canvases and for flat objects, such as sprites.</summary>
    public Mesh? Mesh;

    public int Submesh;

    /// <summary>The range of the item's vertices in the <see cref="DrawQueue"/>. Only for sprites and other flat objects, which have no mesh.</summary>
    public int FirstVertex, VertexCount;

    /// <summary>The texture that replaces the value <c>_MainTex</c> of the shader. Null uses that value.</summary>
    public Texture? Texture;

    public Material Material;

    /// <summary>The shader values of the submesh (slot), the renderer and its group. The first set that contains a value takes effect.</summary>
    /// <remarks>A set that contains only <c>Tint</c> and <c>Blink</c> is null here, because <see cref="Instance"/> holds these two colours.</remarks>
    public ShaderValues? SlotValues, OwnValues, GroupValues;

    /// <summary>Whether a negative scale mirrors the object, so that the corners of its triangles run the other way round.</summary>
    public bool IsMirrored;

    /// <summary>Whether the draw changes only the depth buffer and no colours.</summary>
    public bool OnlyDepth;

    public Instance Instance;

    public CanvasContent? Canvas;

    /// <summary>Whether a single draw call can show this item and the next one.</summary>
    public readonly bool JoinsWith(in DrawItem next) =>
        Mesh == next.Mesh && Submesh == next.Submesh && Material == next.Material && Texture == next.Texture
        && IsMirrored == next.IsMirrored && OnlyDepth == next.OnlyDepth
        && SlotValues == next.SlotValues && OwnValues == next.OwnValues && GroupValues == next.GroupValues
        && Canvas == null && next.Canvas == null
        // Items without a mesh that share a draw call all get the colours of the first one.
        && (Mesh != null || Instance.HasSameColors(next.Instance));

    /// <summary>Sets how the item is drawn: its transformation to the world, its colours and all other shader values.</summary>
    public void Prepare(in Matrix4x4 transform, in ShaderValueChain values)
    {
        Instance = new(transform, GetColor(values, ShaderValues.Tint, uint.MaxValue), GetColor(values, ShaderValues.Blink, 0));
        IsMirrored = Mirrors(transform);
        SlotValues = OmitColors(values.Slot);
        OwnValues = OmitColors(values.Own);
        GroupValues = OmitColors(values.Group);
    }

    static uint GetColor(in ShaderValueChain values, ShaderValueName name, uint otherwise) =>
        values.TryGetColor(name, out var color) ? CanvasVertex.Pack(new(color.X, color.Y, color.Z, color.W)) : otherwise;

    static ShaderValues? OmitColors(ShaderValues? values) => values is { HasOthers: true } ? values : null;

    static bool Mirrors(in Matrix4x4 transform)
    {
        Vector3 x = new(transform.M11, transform.M12, transform.M13),
            y = new(transform.M21, transform.M22, transform.M23),
            z = new(transform.M31, transform.M32, transform.M33);
        return Vector3.Dot(x, Vector3.Cross(y, z)) < 0;
    }
}
