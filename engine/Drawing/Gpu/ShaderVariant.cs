namespace Engine;

/// <summary>Flags that select a variant of a shader. Each combination that is used is compiled separately.</summary>
[Flags]
enum ShaderVariant
{
    None = 0,

    /// <summary>Draws on a canvas, where masks clip the item, canvas groups can fade it, and the order of the tree decides its depth.</summary>
    OnCanvas = 1,

    Shadows = 2,

    /// <summary>Fills an object's shape with one colour, <see cref="ShaderValues.Blink"/>. For outlines and shadow maps, which store only the depth.</summary>
    ShapeOnly = 4,

    MiddleDetail = 8,
    HighDetail = 16,
}
