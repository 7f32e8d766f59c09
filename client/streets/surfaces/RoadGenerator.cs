using Corvane.World;

namespace Corvane.Streets;

/// <summary>What all parts of the ground are built with: texture coordinates, and the raised edge.</summary>
public static class RoadGenerator
{
    const float Degree = .017453292f;

    /// <summary>For bands: how far across and along them, to the coordinate.</summary>
    public static Func<float, float, Vector4> RoadUVGenerator(AreaSurfaceDescription desc)
    {
        int sprite = GetSprite(desc);
        return (across, along) => new(desc.scale.X * across + desc.offset.X, desc.scale.Y * along + desc.offset.Y, 0, sprite);
    }

    /// <summary>For flat pieces: the picture lies on the ground, whatever is cut out of it.</summary>
    public static Func<Vector3, Vector4> GenerateUVFunc(AreaSurfaceDescription desc)
    {
        int sprite = GetSprite(desc);
        return vertex => new(Rotate(vertex.ToVector2(), desc.rotate) * desc.scale + desc.offset, 0, sprite);
    }

    /// <inheritdoc cref="GenerateUVFunc"/>
    public static IEnumerable<Vector4> GenerateUV(IEnumerable<Vector3> vertices, AreaSurfaceDescription desc) => vertices.Select(GenerateUVFunc(desc));

    public static Vector2 Rotate(Vector2 vector, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Degree);
        return new(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    /// <summary>A point of a road; zero for anything else.</summary>
    public static Vector3 RoadPosition(Node node, float T) => node.ToCurve()?[T] ?? default;

    /// <summary>A raised band along a line of points.</summary>
    /// <param name="meshBuilder">Takes it.</param>
    /// <param name="polygons">The line, which is one edge of the band.</param>
    /// <param name="curbside">Its shape.</param>
    /// <param name="color">For all of it.</param>
    /// <param name="loop">The last point leads to the first.</param>
    /// <param name="invertUV">The band lies on the right of the line, as seen from above; else on its left.</param>
    /// <param name="firstDir">Where the line leads at its first point, if that isn't to be seen from it. The band is as many times wider there as this is long.</param>
    /// <param name="lastDir">The same for the last point.</param>
    public static void GenerateCurbsideExt(
        MeshBuilder meshBuilder, IReadOnlyList<Vector3> polygons, CurbsideDescription curbside, Color color, bool loop, bool invertUV, Vector3? firstDir = null, Vector3? lastDir = null)
    {
        meshBuilder.StartPair();
        int count = polygons.Count;
        if (count == 0)
            return;
        var uv = RoadUVGenerator(curbside);
        var lift = Vector3.UnitY * curbside.y_offset;
        float length = 0;
        for (int i = 0; i < count; i++)
            length += polygons.DistanceToNextPoint(i, loop);
        // Backwards, so that its front looks up.
        for (int i = count - 1; i >= 0; i--)
        {
            AddSection(i, length);
            length -= polygons.DistanceToNextPoint(i, loop);
        }
        if (loop)
            AddSection(count - 1, Enumerable.Range(0, count).Sum(i => polygons.DistanceToNextPoint(i, loop)));

        void AddSection(int i, float along)
        {
            var direction = (i == count - 1 ? lastDir : null) ?? (i == 0 ? firstDir : null) ?? polygons.Direction(i, loop);
            var side = CurveExtensions.GetSide(direction) * direction.Length() * curbside.width;
            Vector3 point = polygons[i] + lift, outer = invertUV ? point : point + side, inner = invertUV ? point - side : point;
            meshBuilder.AddPairHeight(inner, outer, curbside.height, curbside.uvshift, Vector3.UnitY, uv(invertUV ? 0 : 1, along), uv(invertUV ? 1 : 0, along), color);
        }
    }

    static int GetSprite(SurfaceDescription desc) => CityBuilderConfig.instance!.GetSpriteIndex(desc.view);
}
