using Corvane.World;

namespace Corvane.Streets;

/// <summary>Adds flat bands to the meshes of streets: the surfaces of roads, and the markings above them.</summary>
static class RoadBands
{
    /// <summary>Adds a flat band. <paramref name="uv"/> takes a position from <c>right</c> (0) to <c>left</c> (1), and the distance from the start.</summary>
    public static void AddStripe(
        this MeshBuilder meshBuilder, IEnumerable<(Vector3 right, Vector3 left, float offset)> stripe, Func<float, float, Vector4> uv, Vector3 lift)
    {
        meshBuilder.StartPair();
        foreach (var (right, left, offset) in stripe)
            meshBuilder.AddPair(left + lift, right + lift, Vector3.UnitY, uv(1, offset), uv(0, offset), Color.White);
    }

    /// <summary>Adds a marking along the centre of a road. Its picture is repeated a whole number of times, so that all dashes are complete.</summary>
    public static void AddMarking(this MeshBuilder meshBuilder, ICurve curve, RoadMarkingDescription marking)
    {
        (Vector3 right, Vector3 left, float offset)[] stripe = [.. curve.Stripe(marking.step, 0, 1, marking.size)];
        float pictures = stripe[^1].offset * marking.scale.Y;
        float stretch = pictures > 0 ? MathF.Round(pictures) / pictures : 0;
        var uv = RoadGenerator.RoadUVGenerator(marking);
        meshBuilder.AddStripe(stripe, (across, along) => uv(across, along * stretch), Vector3.UnitY * marking.y_offset);
    }
}
