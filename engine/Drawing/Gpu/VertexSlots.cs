namespace Engine;

/// <summary>Places of vertex values, the same in every shader, so that any mesh works with any of them.</summary>
static class VertexSlots
{
    public const uint Position = 0, Normal = 1, Color = 2;

    /// <summary>The first of four channels.</summary>
    public const uint UV = 3;
}
