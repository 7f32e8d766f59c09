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

    public static BezierCurve? GetCurve(Vector3[] points, int segment, Func<Vector3, Vector3, bool>? predicate = null)
    {
        int corner = 3 * segment + 1;
        Vector3 start = points[corner], end = points[(corner + 3) % points.Length];
        return predicate?.Invoke(start, end) == false
            ? null
            : new(null, null, start, end, points[corner + 1], points[(corner + 2) % points.Length]);
    }

    /// <summary>Returns points along all curves of an outline, without duplicates. A larger step gives fewer points.</summary>
    public static IEnumerable<Vector3> GetCurvePoints(Vector3[] points, float step, bool isLoop) =>
        GetCurves(points, isLoop: isLoop).SelectMany(curve => curve!.Iterate(step)).Distinct();

    /// <summary>Fills a closed outline with triangles that face up. They are at height 0, unless the caller changes the vertices.</summary>
    public static (List<Vector3> vertexes, List<int> indices) GetMeshData(IReadOnlyList<Vector3> points, Func<Vector3, Vector3>? vertexProcess = null)
    {
        var vertexes = points.Select(point => point with { Y = 0 }).Select(vertexProcess ?? (point => point)).ToList();
        return (vertexes, [.. new Triangulator([.. points.Select(point => point.ToVector2())]).Triangulate()]);
    }
}
