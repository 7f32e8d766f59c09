using Corvane.World;

namespace Corvane.Streets;

/// <summary>Methods that the meshes of roads, crossroads and paved areas share: for texture coordinates, raised edges and points of roads.</summary>
/// <remarks>X and Y of a texture coordinate are a position on the surface's picture. W is the index of the picture in the atlas.</remarks>
public static class RoadGenerator
{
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

    /// <summary>Rotates a vector. Positive angles turn the X axis towards the Y axis.</summary>
    public static Vector2 Rotate(Vector2 vector, float degrees)
    {
        var (sin, cos) = MathF.SinCos(MathUtils.Deg2Rad(degrees));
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
        MeshBuilder meshBuilder, IReadOnlyList<Vector3> polygons, CurbsideDescription curbside, Color color, bool loop, bool invertUV,
        Vector3? firstDir = null, Vector3? lastDir = null)
    {
        if (polygons.Count == 0)
            return;
        int last = polygons.Count - 1;
        var uv = RoadUVGenerator(curbside);

        // The positions along the texture. They include the segment after each point, which isn't visible, because the texture looks the same everywhere.
        var along = new float[polygons.Count];
        float length = 0;
        for (int i = 0; i <= last; i++)
        {
            length += polygons.DistanceToNextPoint(i, loop);
            along[i] = length;
        }

        meshBuilder.StartPair();
        // Backwards, because the order of the sections determines to which side their surfaces face.
        for (int i = last; i >= 0; i--)
            AddSection(i);
        // Closes the loop. The texture jumps here, which isn't visible, either.
        if (loop)
            AddSection(last);

        void AddSection(int i)
        {
            var direction = (i == last ? lastDir : null) ?? (i == 0 ? firstDir : null) ?? polygons.Direction(i, loop);
            var toTheLeft = CurveExtensions.GetSide(direction) * direction.Length() * curbside.width;
            var atLine = polygons[i] + Vector3.UnitY * curbside.y_offset;
            // Across the edge, the texture leads from the free side (0) to the line (1).
            Vector4 uvFree = uv(0, along[i]), uvAtLine = uv(1, along[i]);
            if (invertUV)
                meshBuilder.AddPairHeight(atLine - toTheLeft, atLine, curbside.height, curbside.uvshift, Vector3.UnitY, uvFree, uvAtLine, color);
            else
                meshBuilder.AddPairHeight(atLine, atLine + toTheLeft, curbside.height, curbside.uvshift, Vector3.UnitY, uvAtLine, uvFree, color);
        }
    }

    static int GetSprite(SurfaceDescription desc) => CityBuilderConfig.instance!.GetSpriteIndex(desc.view);
}
