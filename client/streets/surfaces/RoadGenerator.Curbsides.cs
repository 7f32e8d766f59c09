using Corvane.World;

namespace Corvane.Streets;

// Raised edges, such as kerbs. An edge has a section across it at each point of a line. It may begin at either end: streets are drawn from both sides.
public static partial class RoadGenerator
{
    /// <summary>Adds a raised edge to the left or the right of a line.</summary>
    /// <param name="polygons">The points of the line.</param>
    /// <param name="curbside">The size and the picture of the edge.</param>
    /// <param name="loop">Whether the line is closed, so that the edge also leads from the last point back to the first one.</param>
    /// <param name="invertUV">Whether the edge is to the right of the line instead of the left, as seen from above.</param>
    /// <param name="firstDir">The direction at the start of an open line, or null to compute it. Its length is 1, or more for a wider, diagonal end.</param>
    /// <param name="lastDir">The same for the end of the line.</param>
    public static void GenerateCurbsideExt(
        MeshBuilder meshBuilder, IReadOnlyList<Vector3> polygons, CurbsideDescription curbside, Color color, bool loop, bool invertUV,
        Vector3? firstDir = null, Vector3? lastDir = null)
    {
        if (polygons.Count == 0)
            return;
        bool isRight = invertUV;
        int last = polygons.Count - 1;
        Vector3[] directions = [.. polygons.Select((_, i) => polygons.Direction(i, loop))];
        directions[0] = firstDir ?? directions[0];
        directions[last] = lastDir ?? directions[last];
        // The positions of the sections along the texture. They needn't be exact, because the texture is the same along its whole length.
        var along = new float[polygons.Count];
        for (int i = 0; i <= last; i++)
            along[i] = (i > 0 ? along[i - 1] : 0) + polygons.DistanceToNextPoint(i, loop);

        var uv = RoadUVGenerator(curbside);
        meshBuilder.StartPair();
        for (int i = last; i >= 0; i--)
            AddSection(i);
        if (loop)
            AddSection(last);

        void AddSection(int i)
        {
            var position = polygons[i] + Vector3.UnitY * curbside.y_offset;
            var toTheLeft = CurveExtensions.GetSide(directions[i]) * directions[i].Length() * curbside.width;
            // Across the edge, the texture leads from the free side (0) to the line (1).
            var free = (Position: isRight ? position - toTheLeft : position + toTheLeft, UV: uv(0, along[i]));
            var line = (Position: position, UV: uv(1, along[i]));
            var (right, left) = isRight ? (free, line) : (line, free);
            meshBuilder.AddPairHeight(right.Position, left.Position, curbside.height, curbside.uvshift, Vector3.UnitY, right.UV, left.UV, color);
        }
    }
}
