namespace Engine;

/// <summary>What the place of a draw asks of its shader.</summary>
[Flags]
enum ShaderVariant
{
    None = 0,

    /// <summary>Below a canvas: cut by masks, faded by groups, drawn in the order of the tree.</summary>
    OnCanvas = 1,

    Shadows = 2,

    /// <summary>Only the shape matters: for the shadow map and outlines. The colour is that of the instance.</summary>
    ShapeOnly = 4,

    MiddleDetail = 8,
    HighDetail = 16,
}
