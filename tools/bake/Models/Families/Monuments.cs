namespace Corvane.Bake.Models;

/// <summary>Builds monuments for the squares of the town: large things on a pedestal, and a clock.</summary>
/// <remarks>They stand on y = 0 and face +z. A farm cell is 1.65 units wide.</remarks>
static class Monuments
{
    /// <summary>The heights of the two steps of a pedestal.</summary>
    const float LowerStep = .35f, UpperStep = .4f;

    const float PedestalHeight = LowerStep + UpperStep;

    /// <summary>Builds a large anchor on a pedestal.</summary>
    public static void Anchor(this Kit kit)
    {
        Pedestal(kit);
        using var _ = kit.At(0, PedestalHeight, 0, roll: 8);
        Shaft();
        AnchorArms(kit);
        foreach (int side in Solids.Sides)
            Tip(side);
        Crossbar();
        using (kit.At(0, 1.68f, 0, pitch: 90)) AnchorRing(kit);

        void Shaft() => kit.Limb(new(0, .1f, 0), new(0, 1.5f, 0), .1f, .09f, Palette.Navy);

        // The tips are at the ends of the curved arms.
        void Tip(int side)
        {
            using (kit.At(side * .74f, .72f, 0, roll: side * -20)) kit.Lathe([(.2f, 0), (0, .3f)], 4, Palette.Navy);
        }

        void Crossbar() => kit.Limb(new(-.42f, 1.28f, 0), new(.42f, 1.28f, 0), .075f, .075f, Palette.Wheat);
    }

    /// <summary>Builds a spool of thread with a needle on a pedestal.</summary>
    public static void LoomMonument(this Kit kit)
    {
        Pedestal(kit);
        using var _ = kit.At(0, PedestalHeight, 0);
        Spool(kit);
        Needle();

        void Needle() => kit.Limb(new(-.75f, .5f, .5f), new(.6f, 1.1f, .52f), .05f, .02f, 0xDCE8F1);
    }

    /// <summary>Builds a telescope with a star in front of it on a pedestal.</summary>
    public static void StarTelescope(this Kit kit)
    {
        Pedestal(kit);
        using (kit.At(0, PedestalHeight, 0)) kit.TelescopeOnStand(Palette.Wheat);
        using (kit.At(-.45f, 1.05f, .5f)) kit.Star(.2f, Palette.WheatLight);
    }

    /// <summary>Builds a clock with a small roof on a post.</summary>
    public static void SongClock(this Kit kit)
    {
        using (kit.Part(BuriedFinds.Stand, 0, 0, 0)) ClockPost(kit);
        using (kit.At(0, 1.75f, 0)) ClockHouse(kit);
    }

    /// <summary>Builds a pedestal with two steps and a plate at the front. It isn't visible while the monument is still buried.</summary>
    static void Pedestal(Kit kit)
    {
        using var _ = kit.Part(BuriedFinds.Stand, 0, 0, 0);
        kit.Box(1.6f, LowerStep, 1.6f, Palette.Stone, .06f);
        using (kit.At(0, LowerStep, 0)) kit.Box(1.15f, UpperStep, 1.15f, Palette.Cream, .05f);
        using (kit.At(0, .44f, .57f)) kit.Box(.6f, .2f, .03f, Palette.Wheat, .01f);
    }

    /// <summary>Builds the curved lower part of an anchor, from its left end to its right one.</summary>
    static void AnchorArms(Kit kit)
    {
        const int steps = 10;
        const float radius = .75f, middle = .85f, thickness = .09f;
        for (int i = 0; i < steps; i++)
            kit.Limb(OnArc(i), OnArc(i + 1), thickness, thickness, Palette.Navy);

        static Vector3 OnArc(int step)
        {
            // These angles are in radians. The arc is a little shorter than the lower half of a circle.
            const float start = 3.35f, stepAngle = .28f;
            var (sin, cos) = MathF.SinCos(start + step * stepAngle);
            return new(radius * cos, middle + radius * sin, 0);
        }
    }

    /// <summary>Builds the ring at the top of an anchor, lying flat.</summary>
    static void AnchorRing(Kit kit)
    {
        const int steps = 10;
        const float radius = .17f, thickness = .05f;
        for (int i = 0; i < steps; i++)
            kit.Limb(OnCircle(i), OnCircle(i + 1), thickness, thickness, Palette.Navy, 6);

        static Vector3 OnCircle(int step)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.Tau / steps);
            return new(radius * cos, 0, radius * sin);
        }
    }

    /// <summary>Builds a spool: two wooden discs with thread between them.</summary>
    static void Spool(Kit kit)
    {
        kit.Lathe([(.55f, 0), (.55f, .14f), (.16f, .16f)], 12, Palette.WoodLight);
        using (kit.At(0, .16f, 0)) Thread(kit);
        using (kit.At(0, 1.2f, 0)) kit.Lathe([(.16f, 0), (.5f, .04f), (.5f, .18f), (0, .2f)], 12, Palette.WoodLight);
    }

    /// <summary>Builds the thread on a spool, in two shades of pink.</summary>
    static void Thread(Kit kit) =>
        kit.Lathe([(.3f, 0), (.46f, .12f), (.44f, .28f), (.46f, .44f), (.44f, .6f), (.46f, .76f), (.42f, .92f), (.26f, 1.06f)], 12,
            ring => ring % 2 == 0 ? 0xE97C9B : 0xF5A8BC);

    static void ClockPost(Kit kit)
    {
        const float foot = .26f;
        kit.Box(.9f, foot, .9f, Palette.Stone, .05f);
        using (kit.At(0, foot, 0)) kit.Lathe([(.22f, 0), (.14f, .16f), (.12f, 1.4f), (.2f, 1.5f)], 10, 0x3E8E86);
    }

    /// <summary>Builds the house of the clock, with a large clock face at the front and a small one on the right.</summary>
    static void ClockHouse(Kit kit)
    {
        const float size = 1, depth = .6f;
        kit.Box(size, size, depth, Palette.Wheat, .08f);
        using (kit.At(0, size / 2, depth / 2)) kit.Clock(.4f);
        using (kit.At(size / 2, size / 2, 0, yaw: 90)) kit.Clock(.26f);
        using (kit.At(0, size, 0)) kit.Gable(halfWidth: .72f, rise: .5f, length: .9f, 0x3E8E86, rows: 3, columns: 3, thickness: .08f, trim: Palette.White);
        using (kit.At(0, 1.62f, 0)) kit.Ball(.1f, .14f, .1f, Palette.Wheat);
    }
}
