using Corvane.World;

namespace Corvane.Streets;

// Raised edges, such as kerbs. An edge lies beside a line of points, and consists of one section across it at each point.
public static partial class RoadGenerator
{
    /// <summary>Adds a raised edge along one side of a line.</summary>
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
        // The positions along the texture. They needn't be exact, because the texture is the same along its whole length.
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
            var toTheLeft = CurveExtensions.GetSide(direction) * direction.Length() * curbside.width;
            var atLine = polygons[i] + Vector3.UnitY * curbside.y_offset;
            // The texture leads from the free side of the edge (0) to the line (1).
            var (right, left) = invertUV ? (atLine - toTheLeft, atLine) : (atLine, atLine + toTheLeft);
            var (rightUV, leftUV) = invertUV ? (uv(0, along[i]), uv(1, along[i])) : (uv(1, along[i]), uv(0, along[i]));
            meshBuilder.AddPairHeight(right, left, curbside.height, curbside.uvshift, Vector3.UnitY, rightUV, leftUV, color);
        }
    }
}
