using Corvane.World;

namespace Corvane.Streets;

static class RoadBands
{
    /// <summary>Adds a flat band to the mesh, such as the surface of a road. Its edge points come with their distance from the start.</summary>
    /// <remarks><paramref name="uv"/> returns the texture coordinates for a position across the band and one along it.</remarks>
    public static void AddStripe(
        this MeshBuilder meshBuilder, IEnumerable<(Vector3 right, Vector3 left, float offset)> stripe, Func<float, float, Vector4> uv, Vector3 lift)
    {
        meshBuilder.StartPair();
        foreach (var (right, left, offset) in stripe)
            meshBuilder.AddPair(left + lift, right + lift, Vector3.UnitY, uv(1, offset), uv(0, offset), Color.White);
    }

    /// <summary>Adds a marking along the centre of a road. Its texture is stretched a little, so that the last dash is complete.</summary>
    public static void AddMarking(this MeshBuilder meshBuilder, ICurve curve, RoadMarkingDescription marking)
    {
        (Vector3 right, Vector3 left, float offset)[] stripe = [.. curve.Stripe(marking.step, 0, 1, marking.size)];
        float pictures = stripe[^1].offset * marking.scale.Y;
        float stretch = pictures > 0 ? MathF.Round(pictures) / pictures : 0;
        var uv = RoadGenerator.RoadUVGenerator(marking);
        meshBuilder.AddStripe(stripe, (across, along) => uv(across, along * stretch), Vector3.UnitY * marking.y_offset);
    }
}
