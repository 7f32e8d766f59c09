using Corvane.World;

namespace Corvane.Streets;

// Raised edges, such as kerbs.
public static partial class RoadGenerator
{
    /// <summary>Adds a raised edge along a line, with a section across it at each point.</summary>
    /// <param name="polygons">The points of the line.</param>
    /// <param name="curbside">The size and the picture of the edge.</param>
    /// <param name="loop">Whether the line is closed, so that the edge also leads from the last point back to the first one.</param>
    /// <param name="invertUV">Whether the edge is to the right of the line instead of the left, as seen from above.</param>
    /// <param name="firstDir">The direction at the first point, or null to compute it. The edge is wider there by a factor: the length of the vector.</param>
    /// <param name="lastDir">The same for the last point.</param>
    public static void GenerateCurbsideExt(
        MeshBuilder meshBuilder, IReadOnlyList<Vector3> polygons, CurbsideDescription curbside, Color color, bool loop, bool invertUV,
        Vector3? firstDir = null, Vector3? lastDir = null)
    {
        if (polygons.Count == 0)
            return;
        bool isRight = invertUV;
        Vector3[] directions = [.. polygons.Select((_, i) => polygons.Direction(i, loop))];
        directions[0] = firstDir ?? directions[0];
        directions[^1] = lastDir ?? directions[^1];
        // The positions of the sections along the picture. They needn't be exact, because the picture is the same along its whole length.
        var along = new float[polygons.Count];
        for (int i = 0; i < along.Length; i++)
            along[i] = (i > 0 ? along[i - 1] : 0) + polygons.DistanceToNextPoint(i, loop);

        var uv = RoadUVGenerator(curbside);
        meshBuilder.StartPair();
        // From the last section to the first. The order makes no visible difference, because streets are drawn from both sides.
        for (int i = polygons.Count - 1; i >= 0; i--)
            AddSection(i);
        if (loop)
            AddSection(polygons.Count - 1);

        void AddSection(int i)
        {
            var point = polygons[i] + Vector3.UnitY * curbside.y_offset;
            var toTheLeft = CurveExtensions.GetSide(directions[i]) * directions[i].Length() * curbside.width;
            var (right, left) = isRight ? (point - toTheLeft, point) : (point, point + toTheLeft);
            // Across the edge, the picture begins (0) on the side away from the line.
            var (rightUV, leftUV) = isRight ? (uv(0, along[i]), uv(1, along[i])) : (uv(1, along[i]), uv(0, along[i]));
            meshBuilder.AddPairHeight(right, left, curbside.height, curbside.uvshift, Vector3.UnitY, rightUV, leftUV, color);
        }
    }
}
