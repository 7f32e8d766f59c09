namespace Corvane.World;

// Turns outlines into curves, points and triangles.
// An outline has three entries for each corner: the control point before it, the corner, and the control point after it.
public sealed partial class MeshBuilder
{
    /// <summary>Returns the curves between the corners of an outline. Those that the predicate excludes are null.</summary>
    public static IEnumerable<BezierCurve?> GetCurves(Vector3[] points, Func<Vector3, Vector3, bool>? predicate = null, bool isLoop = false)
    {
        int count = points.Length / 3 - (isLoop ? 0 : 1);
        for (int segment = 0; segment < count; segment++)
            yield return GetCurve(points, segment, predicate);
    }

    /// <summary>Returns the curve from a corner to the next one, or null if the predicate excludes it. The predicate gets both corners.</summary>
    public static BezierCurve? GetCurve(Vector3[] points, int segment, Func<Vector3, Vector3, bool>? predicate = null)
    {
        int corner = 3 * segment + 1;
        // The last curve of a loop ends at the first corner.
        Vector3 end = points[(corner + 3) % points.Length], endTangent = points[(corner + 2) % points.Length];
        var curve = new BezierCurve(startNode: null, endNode: null, points[corner], end, points[corner + 1], endTangent);
        return predicate?.Invoke(curve.Start, curve.End) == false ? null : curve;
    }

    /// <summary>Returns points along all curves of an outline, without duplicates. A larger step gives fewer points.</summary>
    public static IEnumerable<Vector3> GetCurvePoints(Vector3[] points, float step, bool isLoop) =>
        GetCurves(points, isLoop: isLoop).OfType<BezierCurve>().SelectMany(curve => curve.Iterate(step)).Distinct();

    /// <summary>Fills a closed outline with triangles that face up. The height of its points is ignored.</summary>
    /// <param name="vertexProcess">Moves each vertex, but has no influence on the choice of the triangles. Null leaves all vertices at height 0.</param>
    public static (List<Vector3> vertexes, List<int> indices) GetMeshData(IReadOnlyList<Vector3> points, Func<Vector3, Vector3>? vertexProcess = null)
    {
        var vertexes = points.Select(point => point with { Y = 0 }).Select(vertexProcess ?? (point => point)).ToList();
        int[] indices = new Triangulator([.. points.Select(point => point.ToVector2())]).Triangulate();
        return (vertexes, [.. indices]);
    }
}
