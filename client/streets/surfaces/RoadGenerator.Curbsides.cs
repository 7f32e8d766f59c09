using Corvane.World;

namespace Corvane.Streets;

// Raised edges, such as kerbs. An edge is beside a line, and has a section across it at each point of the line.
public static partial class RoadGenerator
{
    /// <summary>Adds a raised edge. All its sections have the same width.</summary>
    /// <param name="polygons">The points of the line.</param>
    /// <param name="loop">Whether the line is closed, so that the edge also leads from the last point back to the first one.</param>
    /// <param name="invertUV">Whether the edge is to the right of the line instead of the left, as seen from above.</param>
    /// <param name="firstDir">The direction of the edge at the first point. Null means that of the line.</param>
    /// <param name="lastDir">The same for the last point.</param>
    public static void GenerateCurbsideExt(
        MeshBuilder meshBuilder, IReadOnlyList<Vector3> polygons, CurbsideDescription curbside, Color color, bool loop, bool invertUV,
        Vector3? firstDir = null, Vector3? lastDir = null)
    {
        Vector3? firstCut = firstDir is { } first ? CurveExtensions.GetSide(first) : null;
        Vector3? lastCut = lastDir is { } last ? CurveExtensions.GetSide(last) : null;
        AddCurbside(meshBuilder, polygons, curbside, color, loop, isRight: invertUV, firstCut, lastCut);
    }

    /// <summary>Adds a raised edge whose ends can be cut at an angle, so that they are wider than the rest.</summary>
    /// <param name="firstCut">The vector to the left across the first section, relative to the edge's width. Null means straight across the line.</param>
    /// <param name="lastCut">The same for the last section.</param>
    internal static void AddCurbside(
        MeshBuilder meshBuilder, IReadOnlyList<Vector3> line, CurbsideDescription curbside, Color color, bool loop, bool isRight,
        Vector3? firstCut, Vector3? lastCut)
    {
        if (line.Count == 0)
            return;
        Vector3[] cuts = [.. line.Select((_, i) => CurveExtensions.GetSide(line.Direction(i, loop)))];
        cuts[0] = firstCut ?? cuts[0];
        cuts[^1] = lastCut ?? cuts[^1];
        // The positions of the sections along the picture, all one segment too far. The picture is the same along its whole length, so this isn't visible.
        var along = new float[line.Count];
        for (int i = 0; i < along.Length; i++)
            along[i] = (i > 0 ? along[i - 1] : 0) + line.DistanceToNextPoint(i, loop);
        // The order of the sections determines to which side the triangles face. This isn't visible, either, because streets are drawn from both sides.
        var order = Enumerable.Range(0, line.Count).Reverse();
        if (loop)
            order = order.Append(line.Count - 1);

        var uv = RoadUVGenerator(curbside);
        meshBuilder.StartPair();
        foreach (int i in order)
        {
            // Across the edge, the picture ends (1) at the line.
            var inner = (Point: line[i] + Vector3.UnitY * curbside.y_offset, UV: uv(1, along[i]));
            var outer = (Point: inner.Point + cuts[i] * (isRight ? -curbside.width : curbside.width), UV: uv(0, along[i]));
            var (right, left) = isRight ? (outer, inner) : (inner, outer);
            meshBuilder.AddPairHeight(right.Point, left.Point, curbside.height, curbside.uvshift, Vector3.UnitY, right.UV, left.UV, color);
        }
    }
}
