namespace Corvane.Bake.Models;

/// <summary>Builds the old water gate of the Upriver expedition, which leads into a hill.</summary>
/// <remarks>The gate stands on y = 0, with the middle of its arch at x = 0, and faces +z. A farm cell is 1.65 units wide.</remarks>
static class RiverGates
{
    /// <summary>The radius of the arch, and the height at which it begins to curve.</summary>
    const float ArchRadius = 1.25f, ArchFoot = 1.5f;

    /// <summary>The height of the former water, up to which the pillars are green.</summary>
    const float Waterline = 1.25f;

    const int LightStone = 0xE9DFCB;

    /// <summary>The angle of each half of the open gate, in degrees.</summary>
    const float LeafTurn = 68;

    /// <summary>The z positions of the hinges of the closed and the open gate.</summary>
    const float ClosedHinge = -.05f, OpenHinge = .1f;

    /// <summary>The z positions of the light behind the gate: hidden inside the hill until the gate opens, and then visible in the archway.</summary>
    const float HiddenLight = -1.6f, VisibleLight = -.4f;

    /// <summary>The movements of the closed gate: it stays closed, or opens.</summary>
    public static IReadOnlyList<Movement> Opening { get; } =
    [
        new("idle", 1, (pose, _) => Open(pose, 0), Loops: false),
        new("open", 1.6f, (pose, time) => Open(pose, 1 - MathF.Pow(1 - time, 3)), Loops: false),
    ];

    /// <summary>Builds the gate. Its lower part is green, because it used to be under water.</summary>
    public static void RiverGate(this Kit kit, bool isOpen)
    {
        Hill(kit);
        Wall(kit);
        ArchStones(kit);
        foreach (int side in Solids.Sides)
            using (kit.At(side * 2.1f, 0, 0)) Pillar(kit, isOpen);
        using (kit.At(0, 3.25f, 0)) kit.Box(3.6f, .3f, 1.2f, LightStone, .05f);
        Emblem(kit);
        // Only the closed gate has parts that can move.
        using (isOpen ? kit.At(0, 0, VisibleLight) : kit.Part("light", 0, 0, HiddenLight))
            kit.Extrude([new(-ArchRadius, 0), new(ArchRadius, 0), .. Enumerable.Reverse(ArchCurve())], .06f, 0xFFE9A8);
        foreach (int side in Solids.Sides)
            using (isOpen ? kit.At(side * ArchRadius, 0, OpenHinge, yaw: side * LeafTurn) : kit.Part($"leaf{side}", side * ArchRadius, 0, ClosedHinge))
                Leaf(kit, side);
    }

    /// <summary>Sets the pose of the gate while it opens.</summary>
    /// <param name="share">How far the gate is open, from 0 to 1.</param>
    static void Open(Pose pose, float share)
    {
        pose.Set("light", forward: share > 0 ? VisibleLight - HiddenLight : 0);
        foreach (int side in Solids.Sides)
            pose.Set($"leaf{side}", yaw: side * LeafTurn * share, forward: (OpenHinge - ClosedHinge) * share);
    }

    /// <summary>Builds the hill behind the gate, with four bushes on it.</summary>
    static void Hill(Kit kit)
    {
        using (kit.At(0, -.3f, -2.75f))
            kit.Ball(2.9f, 3.2f, 2.2f, (_, facing) => ((Paint)0x5E8F4A).Mix(0x93BF6B, Math.Clamp(facing.Y * .9f + .2f, 0, 1)), 3, .06f);
        Bush(-1.9f, 1.7f, -2.1f);
        Bush(1.6f, 2, -2.9f);
        Bush(.3f, 2.9f, -2.7f);
        Bush(2.1f, .9f, -3.2f);

        void Bush(float x, float y, float z)
        {
            using (kit.At(x, y, z)) kit.Ball(.5f, .42f, .5f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(.2f, 1)), lumps: .2f);
        }
    }

    /// <summary>Returns the semicircle at the top of the archway, from left to right.</summary>
    static List<Vector2> ArchCurve()
    {
        const int steps = 12;
        var curve = new List<Vector2>();
        for (int i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / steps);
            curve.Add(new(-cos * ArchRadius, ArchFoot + sin * ArchRadius));
        }
        return curve;
    }

    /// <summary>Builds the wall around the archway.</summary>
    static void Wall(Kit kit)
    {
        const float halfWidth = 2.3f, height = 3.3f;
        kit.Extrude([
            new(-halfWidth, 0), new(-ArchRadius, 0), .. ArchCurve(), new(ArchRadius, 0), new(halfWidth, 0),
            new(halfWidth, height), new(-halfWidth, height)
        ], .9f, 0xC9BFAE, 0xA79C8C);
    }

    /// <summary>Builds the light stones along the arch.</summary>
    static void ArchStones(Kit kit)
    {
        const int stones = 11;
        for (int i = 0; i < stones; i++)
        {
            float turn = 180 * (i + .5f) / stones;
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            // The middle stone is larger than the others.
            bool isKeystone = i == stones / 2;
            using (kit.At(-cos * (ArchRadius - .05f), ArchFoot + sin * (ArchRadius - .05f), 0, roll: 90 - turn))
                kit.Box(.35f, isKeystone ? .52f : .42f, isKeystone ? 1.12f : 1.02f, ((Paint)0xE4DAC7) * (i % 2 == 0 ? 1 : .92f), .03f, taper: -.3f);
        }
    }

    /// <summary>Builds a square pillar with a lantern on top.</summary>
    static void Pillar(Kit kit, bool isLit)
    {
        const float height = 3.5f, capHeight = .26f;
        kit.Box(1.2f, height, 1.3f, 0xD2C8B6, .06f);
        // The wet part and its lighter edge are a little wider than the pillar, and cover it.
        kit.Box(1.28f, Waterline, 1.38f, 0x6E8F62, .06f);
        using (kit.At(0, Waterline, 0))
            kit.Box(1.24f, .12f, 1.34f, 0xA3B58A, .03f);
        using (kit.At(0, height, 0))
            kit.Box(1.45f, capHeight, 1.55f, LightStone, .05f);
        using (kit.At(0, height + capHeight, 0, scale: .62f))
            kit.KeeperLamp(isLit);
        Mussels(kit);
        Waterweed(kit);
    }

    /// <summary>Builds mussels on the front of a pillar, below the waterline.</summary>
    static void Mussels(Kit kit)
    {
        for (int i = 0; i < 6; i++)
            using (kit.At(kit.Random(-.5f, .5f), kit.Random(.15f, 1.2f), .68f)) kit.Ball(.09f, .07f, .05f, i % 2 == 0 ? Palette.Iron : LightStone);
    }

    /// <summary>Builds weed around the waterline of a pillar.</summary>
    static void Waterweed(Kit kit)
    {
        for (int i = 0; i < 4; i++)
            using (kit.At(kit.Random(-.5f, .5f), 1.15f - i * .05f, .7f))
                kit.Ball(.13f, .3f, .05f, ((Paint)0x4F8A4A).Mix(Palette.Leaf, kit.Random(0, .7f)));
    }

    /// <summary>Builds a golden disc with a star above the arch.</summary>
    static void Emblem(Kit kit)
    {
        const float height = 3.02f;
        using (kit.At(0, height, .57f, pitch: 90))
        {
            kit.Lathe([(.34f, 0), (.34f, .1f), (.26f, .14f)], 16, Palette.Honey);
            kit.Lathe([(.26f, .14f), (0, .14f)], 16, 0x8A5A2E);
        }
        using (kit.At(0, height, .76f)) kit.Star(.2f, Palette.WheatLight);
    }

    /// <summary>Builds one half of the gate. Its hinge is at x = 0.</summary>
    /// <param name="side">-1 for the left half, 1 for the right one.</param>
    static void Leaf(Kit kit, int side)
    {
        const int planks = 4;
        const float width = ArchRadius / planks, wetHeight = .95f;
        for (int i = 0; i < planks; i++)
        {
            // The planks at the middle of the gate are taller, because the arch is higher there.
            float fromHinge = (i + .5f) * width, fromMiddle = ArchRadius - fromHinge;
            float height = ArchFoot + MathF.Sqrt(MathF.Max(0, ArchRadius * ArchRadius - fromMiddle * fromMiddle)) - .03f;
            using (kit.At(-side * fromHinge, 0, 0))
            {
                kit.Box(width * .95f, height, .16f, ((Paint)0x9A6540) * kit.Random(.9f, 1.08f), .02f);
                kit.Box(width * .96f, wetHeight, .18f, 0x5F7A4C, .02f);
            }
        }
        IronBand(.45f);
        IronBand(1.35f);
        // This is the ring with which the gate is pulled open.
        using (kit.At(-side * ArchRadius * .84f, 1.05f, .14f, pitch: 90))
            kit.Lathe([(.12f, 0), (.12f, .05f), (.07f, .06f)], 10, Palette.Honey);

        void IronBand(float y)
        {
            using (kit.At(-side * ArchRadius / 2, y, .08f))
                kit.Box(ArchRadius * .94f, .15f, .08f, Palette.Iron, .02f);
        }
    }
}
