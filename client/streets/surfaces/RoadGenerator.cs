namespace Corvane.Streets;

/// <summary>Methods that the meshes of roads, crossroads and paved areas share: for texture coordinates, points of roads and raised edges.</summary>
/// <remarks>X and Y of a texture coordinate are a position on the surface's picture. W is the index of the picture in the atlas.</remarks>
public static partial class RoadGenerator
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

    static int GetSprite(SurfaceDescription desc) => CityBuilderConfig.instance!.GetSpriteIndex(desc.view);
}
