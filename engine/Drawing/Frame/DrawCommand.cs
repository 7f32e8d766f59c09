namespace Engine;

/// <summary>One call to the GPU, and what must be set for it.</summary>
struct DrawCommand
{
    public DrawItem Look;

    /// <summary>Where flat triangles come from. Null: <see cref="DrawItem.Mesh"/>.</summary>
    public FlatVertexArray? Flat;

    public int FirstVertex, VertexCount;
    public int FirstInstance, InstanceCount;

    /// <summary>Index into the places on canvases, or -1 in the world.</summary>
    public int CanvasPlace;

    /// <summary>Starts with an empty depth: what came before lies behind, however near it is.</summary>
    public bool ClearsDepth;
}
