namespace Corvane.Bake.Models;

/// <summary>Builds the logs and tools on a piece of land while it is being cleared, and the flags at a new road.</summary>
/// <remarks>Both models stand on y = 0, with their middle at x = z = 0. A farm cell is 1.65 units wide.</remarks>
static class Clearings
{
    /// <summary>The movements of the saw: it works until the land is cleared, and then rests.</summary>
    public static IReadOnlyList<Movement> Sawing { get; } =
    [
        // The saw moves to both sides, and is lowest in the middle of each stroke.
        new("work", 1.4f, (pose, time) => pose.Set("saw", right: .34f * MathF.Sin(time * MathF.Tau), up: -.03f * MathF.Cos(time * MathF.Tau * 2))),
        new("idle", 1, (pose, _) => pose.Set("saw")),
    ];

    /// <summary>Builds a round patch of earth, 6.6 units wide. On it are a log with a saw, a pile of logs, a stump with an axe, and a barrow.</summary>
    public static void Clearing(this Kit kit)
    {
        kit.Lathe([(3.3f, 0), (2.9f, .04f), (0, .05f)], 11, 0xC9A06A);
        LogOnTrestles(kit);
        using (kit.Part("saw", .2f, 1.32f, 0)) Saw(kit);
        LogPile(kit);
        StumpWithAxe(kit);
        using (kit.At(1.7f, 0, 1.3f, yaw: -25)) Barrow(kit);
    }

    /// <summary>Builds the flag at each end of a road that the player is laying. It points towards +x.</summary>
    public static void RoadFlag(this Kit kit)
    {
        kit.Limb(new(0, 0, 0), new(0, 1.5f, 0), .05f, .05f, 0xE9EEF2, 6);
        using (kit.At(0, .72f, 0)) kit.Extrude([new(.04f, 0), new(.92f, .42f), new(.04f, .78f)], .07f, Palette.Red);
    }

    static void LogOnTrestles(Kit kit)
    {
        foreach (int side in Solids.Sides)
            using (kit.At(side * .75f, 0, 0)) Trestle(kit);
        LyingLog(kit, new(-1.5f, .98f, 0), radius: .27f, length: 3);
    }

    /// <summary>Builds two beams that cross each other.</summary>
    static void Trestle(Kit kit)
    {
        foreach (int side in Solids.Sides)
            kit.Beam(new(0, 0, side * .5f), new(0, 1.2f, -side * .3f), .11f, .11f, Palette.WoodLight);
    }

    /// <summary>Builds three logs: one that lies on the two others.</summary>
    static void LogPile(Kit kit)
    {
        const float radius = .24f, length = 1.7f, left = -1.4f;
        LyingLog(kit, new(left, .25f, -1.55f), radius, length);
        LyingLog(kit, new(left, .25f, -2.05f), radius, length);
        LyingLog(kit, new(left, .66f, -1.8f), radius, length);
    }

    /// <summary>Builds a horizontal log.</summary>
    /// <param name="left">The middle of its left end. The log leads from there towards +x.</param>
    static void LyingLog(Kit kit, Vector3 left, float radius, float length)
    {
        // Only the ring between the two ends is bark. The others are cut wood.
        const int bark = 2;
        using (kit.At(left.X, left.Y, left.Z, roll: -90))
            kit.Lathe([(0, 0), (radius * .8f, 0), (radius, .02f), (radius * .94f, length), (radius * .7f, length), (0, length)], 8,
                ring => ring == bark ? Palette.Wood : Palette.WoodCut);
    }

    /// <summary>Builds a tree stump with an axe in it.</summary>
    static void StumpWithAxe(Kit kit)
    {
        // The upper side of the stump has a darker edge. The colours are those of a log from its bark on, which is ring 2.
        using (kit.At(-2, 0, 1.2f))
            kit.Lathe([(.5f, 0), (.4f, .42f), (.3f, .42f), (0, .42f)], 9, ring => Plants.LogPaint(ring + 2));
        // The axe consists of a handle and a blade.
        kit.Beam(new(-1.95f, .4f, 1.2f), new(-1.5f, 1.05f, 1.3f), .07f, .07f, Palette.WoodLight);
        using (kit.At(-1.96f, .36f, 1.2f, roll: -35)) kit.Box(.34f, .12f, .1f, Palette.Slate, .03f);
    }

    /// <summary>Builds a saw along x, with a red handle at each end.</summary>
    static void Saw(Kit kit)
    {
        using (kit.At(0, -.2f, 0)) kit.Box(1.5f, .2f, .04f, 0xC9D6E0, 0);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .78f, -.22f, 0)) kit.Box(.13f, .5f, .13f, Palette.Red, .04f);
    }

    /// <summary>Builds a barrow full of earth. Its wheel is at +x, and its handles point towards -x.</summary>
    static void Barrow(Kit kit)
    {
        using (kit.At(0, .42f, 0)) kit.Box(.95f, .42f, .8f, Palette.Teal, .05f, taper: -.2f);
        using (kit.At(0, .8f, 0)) kit.Ball(.46f, .24f, .38f, Palette.Soil, lumps: .12f);
        foreach (int side in Solids.Sides)
        {
            // These are a handle and a leg.
            float z = side * .34f;
            kit.Beam(new(-.5f, .5f, z), new(-1.15f, .74f, z), .07f, .07f, Palette.WoodLight);
            kit.Beam(new(-.3f, .45f, z), new(-.42f, 0, z), .07f, .07f, Palette.WoodLight);
        }
        // The tyre of the wheel is black.
        using (kit.At(.68f, .26f, -.06f, pitch: 90))
            kit.Lathe([(0, 0), (.26f, 0), (.26f, .12f), (0, .12f)], 10, ring => ring == 1 ? Palette.Ink : Palette.Slate);
    }
}
