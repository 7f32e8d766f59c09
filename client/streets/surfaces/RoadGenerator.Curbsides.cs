using Corvane.World;

namespace Corvane.Streets;

// Raised edges, such as kerbs. An edge lies beside a line of points, and consists of one section across it at each point.
public static partial class RoadGenerator
{
    /// <summary>Adds a raised edge to the left or the right of a line.</summary>
    /// <param name="polygons">The points of the line.</param>
    /// <param name="curbside">The size and the picture of the edge.</param>
    /// <param name="loop">Whether the line is closed, so that the edge also leads from the last point back to the first one.</param>
    /// <param name="invertUV">Whether the edge is to the right of the line instead of the left, as seen from above.</param>
    /// <param name="firstDir">The direction of an open line at its start, whose length scales the width there. Null computes it from the points.</param>
    /// <param name="lastDir">The same at the end of the line.</param>
    public static void GenerateCurbsideExt(
        MeshBuilder meshBuilder, IReadOnlyList<Vector3> polygons, CurbsideDescription curbside, Color color, bool loop, bool invertUV,
        Vector3? firstDir = null, Vector3? lastDir = null)
    {
        if (polygons.Count == 0)
            return;
        int last = polygons.Count - 1;
        var uv = RoadUVGenerator(curbside);
        // The position of each section along the texture: the length up to the next point, as if an open line went on like its last segment.
        var along = new float[polygons.Count];
        for (int i = 0; i <= last; i++)
            along[i] = (i > 0 ? along[i - 1] : 0) + polygons.DistanceToNextPoint(i, loop);

        meshBuilder.StartPair();
        // Backwards, because the order of the sections determines to which side their surfaces face.
        for (int i = last; i >= 0; i--)
            AddSection(i);
        if (loop)
            AddSection(last);

        void AddSection(int i)
        {
            var direction = (i == last ? lastDir : null) ?? (i == 0 ? firstDir : null) ?? polygons.Direction(i, loop);
            var toTheLeft = CurveExtensions.GetSide(direction) * direction.Length();
            // Across the edge, the texture leads from the free side (0) to the line (1).
            var line = (point: polygons[i] + Vector3.UnitY * curbside.y_offset, uv: uv(1, along[i]));
            var free = (point: line.point + toTheLeft * (invertUV ? -curbside.width : curbside.width), uv: uv(0, along[i]));
            var (right, left) = invertUV ? (free, line) : (line, free);
            meshBuilder.AddPairHeight(right.point, left.point, curbside.height, curbside.uvshift, Vector3.UnitY, right.uv, left.uv, color);
        }
    }
}
