namespace Engine;

/// <summary>The locations of vertex attributes. They are the same in all shaders, so that every shader can draw every mesh.</summary>
static class VertexSlots
{
    public const uint Position = 0, Normal = 1, Color = 2;

    /// <summary>The location of the first of four texture coordinate channels. The others follow.</summary>
    public const uint UV = 3;
}
