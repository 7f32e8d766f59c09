namespace Engine;

/// <summary>Something that a view shows: a submesh, flat triangles or a canvas.</summary>
struct DrawItem
{
    /// <summary>Null for flat triangles.</summary>
    public Mesh? Mesh;

    public int Submesh;

    /// <summary>Flat triangles, in the world.</summary>
    public int FirstVertex, VertexCount;

    /// <summary>Stands for the shader's <c>_MainTex</c>. Null: as the values say.</summary>
    public Texture? Texture;

    public Material Material;

    /// <summary>The blocks with values that can't travel in <see cref="Instance"/>. Items that have any are drawn one by one.</summary>
    public ShaderValues? SlotValues, OwnValues, GroupValues;

    /// <summary>Turned inside out by a negative scale.</summary>
    public bool IsMirrored;

    /// <summary>Leaves the picture as it is.</summary>
    public bool OnlyDepth;

    public Instance Instance;

    public CanvasContent? Canvas;

    /// <summary>One draw can show both, one after the other.</summary>
    public readonly bool JoinsWith(in DrawItem next) =>
        Mesh == next.Mesh && Submesh == next.Submesh && Material == next.Material && Texture == next.Texture && IsMirrored == next.IsMirrored && OnlyDepth == next.OnlyDepth
        && SlotValues == next.SlotValues && OwnValues == next.OwnValues && GroupValues == next.GroupValues
        && Canvas == null && next.Canvas == null
        // Flat triangles share one instance.
        && (Mesh != null || Instance.LooksLike(next.Instance));
}
