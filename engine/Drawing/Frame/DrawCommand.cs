namespace Engine;

/// <summary>One draw call to the GPU, with everything that must be set for it.</summary>
struct DrawCommand
{
    public DrawItem Item;

    /// <summary>The vertices to draw if the item has no mesh, such as those of a sprite. Null for a mesh.</summary>
    public FlatVertexArray? Flat;

    public int FirstVertex, VertexCount;
    public int FirstInstance, InstanceCount;

    /// <summary>The index of the canvas settings, or -1 if the item isn't on a canvas.</summary>
    public int SettingsIndex;

    public readonly bool IsOnCanvas => SettingsIndex >= 0;

    /// <summary>Whether the depth buffer is cleared before the draw, so that nothing drawn earlier can hide it.</summary>
    public bool ClearsDepth;
}
