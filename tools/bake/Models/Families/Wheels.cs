namespace Corvane.Bake.Models;

/// <summary>Builds wheels. The middle of their hub is at the current position.</summary>
static class Wheels
{
    /// <summary>Builds a wheel with spokes that faces +z.</summary>
    public static void SpokedWheel(this Kit kit, float radius, Paint rim, Paint spokes)
    {
        const float half = .05f;
        float inner = radius * .8f;
        using (kit.At(0, 0, 0, pitch: 90)) kit.Lathe([(inner, -half), (radius, -half), (radius, half), (inner, half), (inner, -half)], 14, rim);
        // Each of the three beams forms two spokes.
        for (int i = 0; i < 3; i++)
            using (kit.At(0, 0, 0, roll: i * 60)) kit.Beam(new(0, -radius * .85f, 0), new(0, radius * .85f, 0), .06f, .05f, spokes);
        kit.Ball(.09f, .09f, .07f, Palette.Honey);
    }

    /// <summary>Builds a wheel with a tyre, which rolls about the x axis.</summary>
    public static void Wheel(this Kit kit, float radius, float width, Paint hub)
    {
        using var _ = kit.At(0, 0, 0, roll: 90);
        float tyre = radius * .8f, cap = radius * .5f;
        kit.Lathe([(tyre, -width / 2), (radius, -width * .3f), (radius, width * .3f), (tyre, width / 2)], 12, Palette.Ink, 40);
        // Each side of the wheel consists of the hub cap and a dark ring around it.
        kit.Lathe([(0, -width * .5f), (cap, -width * .56f)], 12, hub);
        kit.Lathe([(cap, -width * .56f), (tyre, -width / 2)], 12, Palette.Ink);
        kit.Lathe([(tyre, width / 2), (cap, width * .56f)], 12, Palette.Ink);
        kit.Lathe([(cap, width * .56f), (0, width * .5f)], 12, hub);
    }

    /// <summary>Creates the movement of a driving vehicle, in which each wheel turns once.</summary>
    /// <param name="parts">The names of the wheels' parts.</param>
    public static Movement Rolling(IReadOnlyList<string> parts) => new("drive", .8f, (pose, time) =>
    {
        foreach (string part in parts)
            pose.Set(part, pitch: time * 360);
    });
}
