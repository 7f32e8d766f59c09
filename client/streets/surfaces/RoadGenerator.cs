using Corvane.World;

namespace Corvane.Streets;

/// <summary>Creates the texture coordinates and the raised edges of streets and paved areas.</summary>
public static class RoadGenerator
{
    const float RadiansPerDegree = .017453292f;

    /// <summary>Returns a function for the texture coordinates of roads, markings and raised edges. It takes the positions across and along them.</summary>
    public static Func<float, float, Vector4> RoadUVGenerator(AreaSurfaceDescription desc)
    {
        int sprite = GetSprite(desc);
        return (across, along) => new(desc.scale.X * across + desc.offset.X, desc.scale.Y * along + desc.offset.Y, 0, sprite);
    }

    /// <summary>Returns a function for the texture coordinates of flat areas. They depend only on the position, so neighbouring areas fit together.</summary>
    public static Func<Vector3, Vector4> GenerateUVFunc(AreaSurfaceDescription desc)
    {
        int sprite = GetSprite(desc);
        return vertex => new(Rotate(vertex.ToVector2(), desc.rotate) * desc.scale + desc.offset, 0, sprite);
    }

    /// <summary>Returns the texture coordinates of points on a flat area, as computed by <see cref="GenerateUVFunc"/>.</summary>
    public static IEnumerable<Vector4> GenerateUV(IEnumerable<Vector3> vertices, AreaSurfaceDescription desc) => vertices.Select(GenerateUVFunc(desc));

    public static Vector2 Rotate(Vector2 vector, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * RadiansPerDegree);
        return new(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    /// <summary>Returns the point of a road at the curve parameter <paramref name="T"/>, from 0 to 1. Returns zero if the node isn't a road.</summary>
    public static Vector3 RoadPosition(Node node, float T) => node.ToCurve()?[T] ?? default;

    /// <summary>Adds a raised edge, such as a kerb, along one side of a line.</summary>
    /// <param name="polygons">The points of the line.</param>
    /// <param name="curbside">The size and the picture of the edge.</param>
    /// <param name="loop">Whether the edge also leads from the last point back to the first one. Then no directions are needed.</param>
    /// <param name="invertUV">Whether the edge is to the right of the line instead of the left, as seen from above.</param>
    /// <param name="firstDir">The direction of the line at its start, whose length scales the width there. Null computes it from the points.</param>
    /// <param name="lastDir">The same at the end of the line.</param>
    public static void GenerateCurbsideExt(
        MeshBuilder meshBuilder,
        IReadOnlyList<Vector3> polygons,
        CurbsideDescription curbside,
        Color color,
        bool loop,
        bool invertUV,
        Vector3? firstDir = null,
        Vector3? lastDir = null)
    {
        meshBuilder.StartPair();
        if (polygons.Count == 0)
            return;
        int last = polygons.Count - 1;
        var uv = RoadUVGenerator(curbside);

        // The position of each point on the texture. It includes the segment that begins there.
        var along = new float[polygons.Count];
        float length = 0;
        for (int i = 0; i <= last; i++)
        {
            length += polygons.DistanceToNextPoint(i, loop);
            along[i] = length;
        }

        // Backwards, because the order of the sections determines to which side their surfaces face.
        for (int i = last; i >= 0; i--)
            AddSection(i);
        // This squeezes the whole texture into the segment that closes the loop. The pictures of edges look the same everywhere along them.
        if (loop)
            AddSection(last);

        void AddSection(int i)
        {
            // For a single point, the direction at the end takes precedence.
            var direction = (i == last ? lastDir : null) ?? (i == 0 ? firstDir : null) ?? polygons.Direction(i, loop);
            var toTheLeft = CurveExtensions.GetSide(direction) * direction.Length() * curbside.width;
            var point = polygons[i] + Vector3.UnitY * curbside.y_offset;
            var (right, left) = invertUV ? (point - toTheLeft, point) : (point, point + toTheLeft);
            // Across the edge, the texture leads from the free side (0) to the line (1).
            float rightU = invertUV ? 0 : 1;
            meshBuilder.AddPairHeight(
                right, left, curbside.height, curbside.uvshift, Vector3.UnitY, uv(rightU, along[i]), uv(1 - rightU, along[i]), color);
        }
    }

    static int GetSprite(SurfaceDescription desc) => CityBuilderConfig.instance!.GetSpriteIndex(desc.view);
}
