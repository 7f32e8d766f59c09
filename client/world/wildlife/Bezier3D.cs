namespace Corvane.World;

/// <summary>An editable curve, such as the course of a river.</summary>
public sealed class Bezier3D : Component, IBezierEditor
{
    public Vector3[] points { get; set; } = [new(-1, 0, 0), new(0, 0, 0), new(1, 0, 0), new(1, 0, 1), new(0, 0, 1), new(-1, 0, 1)];

    /// <summary>The coarseness of <see cref="Path"/>. Larger values give fewer points.</summary>
    public float step { get; init; }

    /// <summary>The points along the curve, and from its last corner back to the first.</summary>
    public Vector3[] Path => [.. MeshBuilder.GetCurvePoints(points, step, isLoop: true)];

    Vector3[] IBezierEditor.Points { get => points; set => points = value; }
    bool IBezierEditor.IsLoop => false;
    Component IBezierEditor.Obj => this;
}
