namespace Engine;

/// <summary>How the points of a path are joined.</summary>
public enum PathKind
{
    Linear,

    /// <summary>A smooth line through all points.</summary>
    CatmullRom,

    /// <summary>Between two points of the line stand two that pull at it: point, pull, pull, point, pull, pull, point.</summary>
    CubicBezier,
}
