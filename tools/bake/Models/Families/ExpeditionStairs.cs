namespace Corvane.Bake.Models;

/// <summary>Builds the stairs of expeditions, and the boulders that block old ones.</summary>
/// <remarks>
/// Stairs lead from -x to +x, at the height of the ground. Their steps are all at the same height, because the ground is level,
/// but each is tilted, so that they still look like stairs. A farm cell is 1.65 units wide.
/// </remarks>
static class ExpeditionStairs
{
    /// <summary>The colour of slate, which the stepping stones of <see cref="RiverCrossings"/> share.</summary>
    public static readonly Paint PaleSlate = 0x7F98B3;

    /// <summary>The boulders that block old stairs, each with the position of its middle.</summary>
    static readonly (float X, float Y, float Z, float Radius)[] Boulders =
    [
        // Three large boulders block the way.
        (-.2f, .45f, -.5f, .95f), (.75f, .35f, .15f, .72f), (-.85f, .3f, .35f, .68f),
        // Smaller ones lie between and beside them.
        (.1f, .25f, .85f, .55f), (1.2f, .2f, -.7f, .5f), (-1.3f, .2f, -.6f, .48f),
        // One lies on top, and two stones have rolled to the front.
        (.2f, 1.12f, -.1f, .5f), (-.45f, .15f, 1.35f, .3f), (1.1f, .12f, 1.05f, .28f),
    ];

    /// <summary>Builds boulders that block old stairs. Only the steps at both ends are still visible.</summary>
    public static void RockSlide(this Kit kit)
    {
        // Two steps are left at each end. The outer one is lower and lighter.
        foreach (int side in Solids.Sides)
            for (int i = 0; i < 2; i++)
                using (kit.At(side * (1.55f + i * .42f), 0, side * .1f, yaw: side * 4))
                    kit.Box(.4f, .16f - i * .06f, 1.7f, PaleSlate * (.95f + i * .07f));
        foreach (var (x, y, z, radius) in Boulders)
            Rock(kit, new(x, y, z), new(radius, radius * .82f, radius * .9f), lumps: .28f);
        // A leaning post and a sloping pole are what remains of the handrail.
        kit.Beam(new(-1.25f, 0, 1.2f), new(-1.05f, 1.05f, 1.1f), .12f, .12f, Palette.Wood);
        kit.Beam(new(-1.5f, .95f, 1.2f), new(-.35f, .62f, 1.05f), .09f, .09f, Palette.WoodLight);
        // The moss grows on top of three boulders, so its positions depend on theirs.
        Moss(.3f, 1.5f, .05f);
        Moss(-.85f, .85f, .5f);
        Moss(.95f, .9f, .3f);

        void Moss(float x, float y, float z)
        {
            using (kit.At(x, y, z)) kit.Ball(.22f, .1f, .2f, Palette.Leaf, lumps: .25f);
        }
    }

    /// <summary>The rocks beside the slate stairs. The largest ones are at the back, where they don't hide the steps.</summary>
    static readonly (float X, float Z, float Radius)[] Rocks =
    [
        (-1.5f, -1.5f, .62f), (-.3f, -1.62f, .8f), (1, -1.5f, .6f), (2, -1.45f, .38f),
        (-1.1f, 1.5f, .42f), (.2f, 1.52f, .5f), (1.35f, 1.48f, .36f),
        (-2.4f, -1.45f, .4f),
    ];

    /// <summary>Builds stone stairs through a gap in the rocks, five farm cells long.</summary>
    public static void SlateStairs(this Kit kit)
    {
        const int steps = 9;
        const float stepLength = .96f, stepWidth = 2.3f;
        // Each step overlaps the next one slightly.
        const float distance = stepLength - .06f;
        for (int i = 0; i < steps; i++)
            using (kit.At((i - (steps - 1) / 2f) * distance, -.06f, kit.Random(-.06f, .06f), yaw: kit.Random(-2, 2), roll: 9))
                SlateStep(kit, stepLength, stepWidth);
        foreach (var (x, z, radius) in Rocks)
            Rock(kit, new(x, radius * .35f, z), new(radius, radius * .85f, radius * .7f), lumps: .26f);
        // The handrail is behind the stairs, and reaches from the first step to the last one.
        RopeRail(kit, reach: (steps - 1) * distance / 2, z: -stepWidth / 2 - .13f);
    }

    /// <summary>Builds a slab of slate, with a lighter spot where people step on it.</summary>
    static void SlateStep(Kit kit, float length, float width)
    {
        kit.Box(length, .2f, width, PaleSlate.Lighter(.1f) * kit.Random(.94f, 1.06f));
        using (kit.At(kit.Random(-.1f, .1f), .195f, kit.Random(-.6f, .6f), yaw: kit.Random(0, 60)))
            kit.Box(.34f, .02f, .5f, PaleSlate.Lighter(.2f), 0);
    }

    /// <summary>Builds a handrail of posts with ropes between them.</summary>
    /// <param name="reach">Half the length of the handrail, along x.</param>
    static void RopeRail(Kit kit, float reach, float z)
    {
        const int posts = 5;
        const float ropeHeight = .9f, knobHeight = .95f;
        float PostAt(int post) => reach * (2f * post / (posts - 1) - 1);
        for (int i = 0; i < posts; i++)
        {
            using (kit.At(PostAt(i), 0, z))
            {
                kit.Lathe([(.09f, 0), (.08f, knobHeight)], 6, Palette.Wood);
                kit.Lathe([(.08f, knobHeight), (.12f, 1), (0, 1.08f)], 6, Palette.WoodLight);
            }
            if (i < posts - 1)
                kit.HangingRope(new(PostAt(i), ropeHeight, z), new(PostAt(i + 1), ropeHeight, z), sag: .22f, thickness: .04f, steps: 4);
        }
    }

    /// <summary>Builds earth steps held by logs, three farm cells long.</summary>
    public static void LogStairs(this Kit kit)
    {
        const int steps = 6;
        const float stepLength = .86f, stepWidth = 2.2f, logLength = 2.4f;
        // Each step overlaps the next one slightly.
        const float distance = stepLength - .04f;
        for (int i = 0; i < steps; i++)
        {
            float x = (i - (steps - 1) / 2f) * distance;
            using (kit.At(x, -.05f, 0, roll: 8)) kit.Box(stepLength, .17f, stepWidth, ((Paint)0xC9A06A) * kit.Random(.95f, 1.05f), .03f);
            // The log lies across the stairs, at the right end of its step, which is the higher one.
            using (kit.At(x + .4f, .1f, logLength / 2 + kit.Random(-.06f, .06f), pitch: -90)) Log(kit, logLength);
        }
        foreach (int side in Solids.Sides)
            WoodenRail(kit, side * (stepWidth / 2 + .22f));
        Bush(-1.1f, -1.5f);
        Bush(1.3f, -1.55f);
        Bush(.1f, 1.55f);

        void Bush(float x, float z)
        {
            using (kit.At(x, .1f, z)) kit.Ball(.3f, .2f, .24f, Palette.Leaf, lumps: .2f);
        }
    }

    /// <summary>Builds an upright log, with rings on the cut surfaces at both ends.</summary>
    static void Log(Kit kit, float length)
    {
        const float radius = .13f, innerRing = .1f;
        kit.Lathe([(0, 0), (innerRing, 0), (radius, 0), (radius, length), (innerRing, length), (0, length)], 7, Plants.LogPaint);
    }

    /// <summary>Builds a handrail: a pole that runs through the upper ends of three posts.</summary>
    static void WoodenRail(Kit kit, float z)
    {
        const float postHeight = .8f, postTip = .86f, postDistance = 2.1f, poleHeight = postHeight - .1f, poleReach = postDistance + .2f;
        for (int i = -1; i <= 1; i++)
            using (kit.At(i * postDistance, 0, z))
            {
                kit.Lathe([(.11f, 0), (.1f, postHeight)], 7, Palette.Wood);
                kit.Lathe([(.1f, postHeight), (0, postTip)], 7, Palette.WoodCut);
            }
        kit.Limb(new(-poleReach, poleHeight, z), new(poleReach, poleHeight, z), .07f, .07f, Palette.WoodLight, 6);
    }

    /// <summary>Builds a rock that is turned by a random angle.</summary>
    /// <param name="radii">The radii along x, y and z, before the rock is turned.</param>
    /// <param name="lumps">How uneven the rock is. 0 is perfectly round.</param>
    static void Rock(Kit kit, Vector3 middle, Vector3 radii, float lumps)
    {
        using (kit.At(middle.X, middle.Y, middle.Z, yaw: kit.Random(0, 90)))
            kit.Ball(radii.X, radii.Y, radii.Z, RockPaint, lumps: lumps);
    }

    /// <summary>Returns the colour of a rock's facet. Rocks are darker below.</summary>
    static Paint RockPaint(Vector3 at, Vector3 facing) => (Paint)0xA9A2A6 * (.84f + .28f * facing.Y);
}
