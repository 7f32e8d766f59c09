namespace Corvane.Bake.Models;

/// <summary>Builds the observatory, a round tower with a dome that can turn. It stands on y = 0 and faces +z. A farm cell is 1.65 units wide.</summary>
static class Observatories
{
    /// <summary>The radius of the tower and of its dome.</summary>
    const float Radius = 2.1f;

    const float DomeHeight = 2;

    /// <summary>The height of the round platform below the building.</summary>
    const float Platform = .3f;

    const int DomeBlue = 0x6F8FD6;

    /// <summary>Builds the observatory.</summary>
    /// <param name="level">The level of the building. Level 2 adds a room at the side, level 3 a golden ring and a second telescope.</param>
    public static void Observatory(this Kit kit, int level)
    {
        kit.Lathe([(3, 0), (2.9f, Platform), (0, Platform)], 18, Palette.Stone);
        using var _ = kit.At(0, Platform, 0);
        Tower(kit, cornice: level >= 3 ? Palette.Wheat : Palette.White);
        using (kit.Part("dome", 0, 3.2f, 0))
        using (kit.At(0, 0, 0, yaw: 24)) Dome(kit);
        using (kit.At(0, 0, 2.03f)) kit.Door(1, 1.55f, Palette.Teal, Palette.White);
        Windows(kit);
        if (level >= 2)
            using (kit.At(2.6f, -.1f, -.6f)) SideRoom(kit);
        if (level >= 3)
            using (kit.At(-2.1f, -.1f, 1.6f)) kit.TelescopeOnStand(Palette.Wheat);
    }

    /// <summary>Builds the round wall with a darker stripe around its middle.</summary>
    /// <param name="cornice">The colour of the ring below the dome.</param>
    static void Tower(Kit kit, Paint cornice)
    {
        Paint[] rings = [Palette.Cream, 0xF3DDB8, Palette.Cream, cornice, cornice, cornice];
        kit.Lathe([(Radius, 0), (Radius, 1), (Radius, 2), (Radius, 2.9f), (2.48f, 2.95f), (2.48f, 3.2f), (2, 3.24f)], 16, ring => rings[ring]);
    }

    /// <summary>Builds the dome with an opening, from which the telescope looks out.</summary>
    static void Dome(Kit kit)
    {
        kit.Ball(Radius, DomeHeight, Radius, DomeBlue, 3);
        // The opening is a dark strip on a wider white one, which forms its frame.
        DomeStrip(kit, halfWidth: .42f, outwards: 1.015f, Palette.White);
        DomeStrip(kit, halfWidth: .3f, outwards: 1.03f, 0x35508A);
        using (kit.At(0, .75f, 1.05f, pitch: 36)) kit.LargeTelescope();
    }

    /// <summary>Builds a strip on the dome, from its front edge up to a point just behind its top.</summary>
    /// <param name="outwards">The distance from the middle of the dome, where 1 is the surface of the dome.</param>
    static void DomeStrip(Kit kit, float halfWidth, float outwards, Paint paint)
    {
        const float squaredRadius = 4.41f;
        kit.Surface((u, v) =>
        {
            float x = (u * 2 - 1) * halfWidth;
            // The dome is a little narrower beside its middle.
            float radius = MathF.Sqrt(MathF.Max(0, squaredRadius - x * x));
            var (sin, cos) = MathF.SinCos(.12f + v * 1.6f);
            return new Vector3(x, DomeHeight * sin, radius * cos) * outwards;
        }, 1, 9, (_, _) => paint, Vector3.Zero);
    }

    /// <summary>Builds four windows to the right of the door.</summary>
    static void Windows(Kit kit)
    {
        const float radius = Radius - .05f;
        for (int i = 0; i < 4; i++)
        {
            float turn = 38 + i * 34;
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            using (kit.At(radius * sin, 1.2f, radius * cos, yaw: turn)) kit.Window(.45f, .8f, Palette.White);
        }
    }

    /// <summary>Builds a small round room with its own dome.</summary>
    static void SideRoom(Kit kit)
    {
        const float height = 1.9f;
        Paint[] rings = [Palette.Cream, Palette.Cream, Palette.White];
        kit.Lathe([(.9f, 0), (.9f, 1.7f), (1.02f, 1.72f), (1.02f, height)], 12, ring => rings[ring]);
        using (kit.At(0, height, 0)) kit.Ball(.92f, .85f, .92f, DomeBlue, 2);
    }
}
