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

    /// <summary>Adds a raised edge along one side of a line.</summary>
    /// <param name="meshBuilder">The mesh to which the edge is added.</param>
    /// <param name="polygons">The points of the line.</param>
    /// <param name="curbside">The size and the picture of the edge.</param>
    /// <param name="color">The colour by which the picture is multiplied.</param>
    /// <param name="loop">Whether the last point is connected to the first one. Then no directions are needed.</param>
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
        var lift = Vector3.UnitY * curbside.y_offset;

        // The position of each point on the texture. It includes the segment that begins there.
        var along = new float[polygons.Count];
        float length = 0;
        for (int i = 0; i <= last; i++)
        {
            length += polygons.DistanceToNextPoint(i, loop);
            along[i] = length;
        }

        for (int i = last; i >= 0; i--)
            AddSection(i);
        if (loop)
            AddSection(last);

        void AddSection(int i)
        {
            var direction = GetDirection(i);
            var toTheLeft = CurveExtensions.GetSide(direction) * direction.Length() * curbside.width;
            // The texture begins at the free side of the edge and ends at the line.
            var atLine = (Point: polygons[i] + lift, UV: uv(1, along[i]));
            var atFreeSide = (Point: atLine.Point + (invertUV ? -toTheLeft : toTheLeft), UV: uv(0, along[i]));
            var (right, left) = invertUV ? (atFreeSide, atLine) : (atLine, atFreeSide);
            meshBuilder.AddPairHeight(right.Point, left.Point, curbside.height, curbside.uvshift, Vector3.UnitY, right.UV, left.UV, color);
        }

        Vector3 GetDirection(int i)
        {
            if (i == last && lastDir is { } atEnd)
                return atEnd;
            if (i == 0 && firstDir is { } atStart)
                return atStart;
            return polygons.Direction(i, loop);
        }
    }

    static int GetSprite(SurfaceDescription desc) => CityBuilderConfig.instance!.GetSpriteIndex(desc.view);
}
