namespace Corvane.Bake.Models;

/// <summary>Builds wheels. The middle of their hub is at the current position.</summary>
static class Wheels
{
    /// <summary>Builds a wheel with spokes that faces +z.</summary>
    public static void SpokedWheel(this Kit kit, float radius, Paint rim, Paint spokes)
    {
        const float halfWidth = .05f;
        float inner = radius * .8f;
        using (kit.At(0, 0, 0, pitch: 90))
            kit.Lathe([(inner, -halfWidth), (radius, -halfWidth), (radius, halfWidth), (inner, halfWidth), (inner, -halfWidth)], 14, rim);
        // Each of the three beams forms two spokes, which end inside the rim.
        for (int i = 0; i < 3; i++)
            using (kit.At(0, 0, 0, roll: i * 60)) kit.Beam(new(0, -radius * .85f, 0), new(0, radius * .85f, 0), .06f, .05f, spokes);
        kit.Ball(.09f, .09f, .07f, Palette.Honey);
    }

    /// <summary>Builds a wheel with a tyre, which rolls about the x axis.</summary>
    public static void Wheel(this Kit kit, float radius, float width, Paint hub)
    {
        const int facets = 12;
        using var _ = kit.At(0, 0, 0, roll: 90);
        float tyre = radius * .8f, cap = radius * .5f;
        // The distances from the middle of the wheel to its sides, and to the edge of the hub caps, which stands out a little.
        float side = width / 2, capEdge = width * .56f;
        kit.Lathe([(tyre, -side), (radius, -width * .3f), (radius, width * .3f), (tyre, side)], facets, Palette.Ink, smoothBelow: 40);
        // Each side of the wheel consists of the hub cap and a dark ring around it. The profiles lead from the middle of one side around the tyre
        // to the middle of the other side. In the opposite direction, their faces would look inwards.
        kit.Lathe([(0, -side), (cap, -capEdge)], facets, hub);
        kit.Lathe([(cap, -capEdge), (tyre, -side)], facets, Palette.Ink);
        kit.Lathe([(tyre, side), (cap, capEdge)], facets, Palette.Ink);
        kit.Lathe([(cap, capEdge), (0, side)], facets, hub);
    }

    /// <summary>Creates the movement of a driving vehicle, in which each wheel turns once. The game repeats it.</summary>
    /// <param name="parts">The names of the wheels' parts.</param>
    public static Movement Rolling(IReadOnlyList<string> parts) => new("drive", Seconds: .8f, (pose, time) =>
    {
        foreach (string part in parts)
            pose.Set(part, pitch: time * 360);
    });
}
