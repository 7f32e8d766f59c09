namespace Corvane.World;

/// <summary>A curve that other components read, such as the course of a river. It is open, but <see cref="Path"/> also connects its ends.</summary>
public sealed class Bezier3D : Component, IBezierEditor
{
    /// <summary>The corners of the curve, relative to this object. Each has three entries: control point, corner, control point.</summary>
    /// <remarks>A new curve has two corners, whose control points make an oval of the <see cref="Path"/>.</remarks>
    public Vector3[] points { get; set; } = [new(-1, 0, 0), new(0, 0, 0), new(1, 0, 0), new(1, 0, 1), new(0, 0, 1), new(-1, 0, 1)];

    /// <summary>The coarseness of the <see cref="Path"/>. Larger values give fewer points, and 0 gives the finest path.</summary>
    public float step { get; init; }

    /// <summary>Points along the curve, and from its last corner back to the first.</summary>
    public Vector3[] Path => [.. MeshBuilder.GetCurvePoints(points, step, isLoop: true)];

    Vector3[] IBezierEditor.Points { get => points; set => points = value; }
    bool IBezierEditor.IsLoop => false;
}
