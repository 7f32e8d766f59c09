namespace Corvane.Bake.Models;

/// <summary>Builds the logs and tools on a piece of land while it is being cleared, and the flags at a new road.</summary>
static class Clearings
{
    /// <summary>The movements of the saw: it works until the land is cleared, and then rests.</summary>
    public static IReadOnlyList<Movement> Sawing { get; } =
    [
        new("work", 1.4f, (pose, time) => pose.Set("saw", right: .34f * MathF.Sin(time * MathF.Tau), up: -.03f * MathF.Cos(time * MathF.Tau * 2))),
        new("idle", 1, (pose, _) => pose.Set("saw")),
    ];

    /// <summary>Builds a log on trestles with a saw in it, a pile of logs, and a barrow full of earth.</summary>
    public static void Clearing(this Kit kit)
    {
        kit.Lathe([(3.3f, 0), (2.9f, .04f), (0, .05f)], 11, 0xC9A06A);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .75f, 0, 0)) kit.Trestle();
        using (kit.At(-1.5f, .98f, 0, 0, 0, -90)) kit.Trunk(.27f, 3);
        using (kit.Part("saw", .2f, 1.32f, 0)) kit.Saw();

        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(-1.4f, .25f, -1.55f), (-1.4f, .25f, -2.05f), (-1.4f, .66f, -1.8f)])
            using (kit.At(x, y, z, 0, 0, -90)) kit.Trunk(.24f, 1.7f);
        using (kit.At(-2, 0, 1.2f)) kit.Lathe([(.5f, 0), (.4f, .42f), (.3f, .42f), (0, .42f)], 9, Rings);
        kit.Beam(new(-1.95f, .4f, 1.2f), new(-1.5f, 1.05f, 1.3f), .07f, .07f, Palette.WoodLight);
        using (kit.At(-1.96f, .36f, 1.2f, 0, 0, -35)) kit.Box(.34f, .12f, .1f, Palette.Slate, .03f);
        using (kit.At(1.7f, 0, 1.3f, -25)) kit.Barrow();
    }

    /// <summary>Builds the flag at each end of a road that the player is laying.</summary>
    public static void RoadFlag(this Kit kit)
    {
        kit.Limb(new(0, 0, 0), new(0, 1.5f, 0), .05f, .05f, 0xE9EEF2, 6);
        using (kit.At(0, .72f, 0)) kit.Extrude([new(.04f, 0), new(.92f, .42f), new(.04f, .78f)], .07f, Palette.Red);
    }

    static void Trestle(this Kit kit)
    {
        foreach (int side in Solids.Sides)
            kit.Beam(new(0, 0, side * .5f), new(0, 1.2f, -side * .3f), .11f, .11f, Palette.WoodLight);
    }

    static void Trunk(this Kit kit, float radius, float length) =>
        kit.Lathe([(0, 0), (radius * .8f, 0), (radius, .02f), (radius * .94f, length), (radius * .7f, length), (0, length)], 8,
            ring => ring is 2 ? Palette.Wood : Palette.WoodCut);

    static Paint Rings(int ring) => ring == 0 ? Palette.Wood : ring == 1 ? Palette.WoodRing : Palette.WoodCut;

    static void Saw(this Kit kit)
    {
        using (kit.At(0, -.2f, 0)) kit.Box(1.5f, .2f, .04f, 0xC9D6E0, 0);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .78f, -.22f, 0)) kit.Box(.13f, .5f, .13f, Palette.Red, .04f);
    }

    static void Barrow(this Kit kit)
    {
        using (kit.At(0, .42f, 0)) kit.Box(.95f, .42f, .8f, Palette.Teal, .05f, taper: -.2f);
        using (kit.At(0, .8f, 0)) kit.Ball(.46f, .24f, .38f, Palette.Soil, 1, lumps: .12f);
        foreach (int side in Solids.Sides)
        {
            kit.Beam(new(-.5f, .5f, side * .34f), new(-1.15f, .74f, side * .34f), .07f, .07f, Palette.WoodLight);
            kit.Beam(new(-.3f, .45f, side * .34f), new(-.42f, 0, side * .34f), .07f, .07f, Palette.WoodLight);
        }
        using (kit.At(.68f, .26f, -.06f, 0, 90)) kit.Lathe([(0, 0), (.26f, 0), (.26f, .12f), (0, .12f)], 10, ring => ring == 1 ? Palette.Ink : Palette.Slate);
    }
}
