namespace Engine;

/// <summary>How the points of a path are connected.</summary>
public enum PathKind
{
    Linear,

    /// <summary>A smooth curve through all points.</summary>
    CatmullRom,

    /// <summary>Bezier curves connect the points. Between two of them, the list has two control points: point, control, control, point.</summary>
    CubicBezier,
}
