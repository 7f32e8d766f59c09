namespace Corvane.Streets;

/// <summary>Methods that the meshes of roads, crossroads and paved areas share: for texture coordinates, points of roads and raised edges.</summary>
/// <remarks>X and Y of a texture coordinate are a position on the surface's picture. W is the index of the picture in the shader's list.</remarks>
public static partial class RoadGenerator
{
    /// <summary>Returns a function for texture coordinates that follow a curve, as on roads and kerbs. It takes the positions across and along it.</summary>
    public static Func<float, float, Vector4> RoadUVGenerator(AreaSurfaceDescription desc)
    {
        int sprite = CityBuilderConfig.instance!.GetSpriteIndex(desc.view);
        return (across, along) => new(desc.scale.X * across + desc.offset.X, desc.scale.Y * along + desc.offset.Y, 0, sprite);
    }

    /// <summary>Returns a function for texture coordinates of flat ground without a direction, as on crossroads and squares. It takes the position.</summary>
    public static Func<Vector3, Vector4> GenerateUVFunc(AreaSurfaceDescription desc)
    {
        int sprite = CityBuilderConfig.instance!.GetSpriteIndex(desc.view);
        return vertex => new(Rotate(vertex.ToVector2(), desc.rotate) * desc.scale + desc.offset, 0, sprite);
    }

    /// <summary>Returns the texture coordinates of several points on flat ground, as computed by <see cref="GenerateUVFunc"/>.</summary>
    public static IEnumerable<Vector4> GenerateUV(IEnumerable<Vector3> vertices, AreaSurfaceDescription desc) => vertices.Select(GenerateUVFunc(desc));

    /// <summary>Rotates a vector. Positive angles turn the X axis towards the Y axis.</summary>
    public static Vector2 Rotate(Vector2 vector, float degrees)
    {
        var (sin, cos) = MathF.SinCos(MathUtils.Deg2Rad(degrees));
        return new(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    /// <summary>Returns the point of a road at the curve parameter <paramref name="T"/>, from 0 to 1. Returns zero if the node isn't a road.</summary>
    public static Vector3 RoadPosition(Node node, float T) => node.ToCurve()?[T] ?? default;
}
