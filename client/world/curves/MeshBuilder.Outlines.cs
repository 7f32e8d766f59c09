namespace Corvane.World;

// Turns drawn outlines into curves, points and triangles.
// An outline is a list of corners, each with the tangent points before and after it: three entries a corner.
public sealed partial class MeshBuilder
{
    /// <summary>The curves between the corners.</summary>
    /// <param name="points">The outline.</param>
    /// <param name="predicate">Says for the ends of a curve whether it is wanted; others are null.</param>
    /// <param name="isLoop">The last corner leads to the first.</param>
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

    /// <summary>The points along all curves, each once.</summary>
    public static IEnumerable<Vector3> GetCurvePoints(Vector3[] points, float step, bool isLoop) =>
        GetCurves(points, isLoop: isLoop).SelectMany(curve => curve!.Iterate(step)).Distinct();

    /// <summary>Fills a closed outline on the ground with triangles that face up.</summary>
    /// <param name="points">Its corners; their height doesn't count.</param>
    /// <param name="vertexProcess">Moves each point.</param>
    public static (List<Vector3> vertexes, List<int> indices) GetMeshData(IReadOnlyList<Vector3> points, Func<Vector3, Vector3>? vertexProcess = null)
    {
        var vertexes = points.Select(point => point with { Y = 0 }).Select(vertexProcess ?? (point => point)).ToList();
        return (vertexes, [.. new Triangulator([.. points.Select(point => point.ToVector2())]).Triangulate()]);
    }
}
