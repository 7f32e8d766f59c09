namespace Corvane.Bake.Models;

/// <summary>Builds trees, bushes, flowers and stones, which stand on y = 0. <see cref="FruitTrees"/> builds those of the farm.</summary>
/// <remarks>A farm cell is 1.65 units wide.</remarks>
static class Plants
{
    /// <summary>The colour of needles and of the leaves of brambles.</summary>
    const int DarkGreen = 0x2F7F5B;

    /// <summary>Builds a pine: a short trunk and four tiers of branches, which become smaller towards the top.</summary>
    public static void Pine(this Kit kit)
    {
        kit.Lathe([(.2f, 0), (.13f, .25f), (.12f, .7f)], 6, Palette.Wood);
        for (int tier = 0; tier < 4; tier++)
        {
            float radius = .95f - tier * .2f;
            // Upper tiers are lighter. The first ring is the underside of a tier, the last one its tip.
            Paint Needles(int ring) => ((Paint)DarkGreen).Mix(0x7CC36A, tier * .2f + (ring == 2 ? .12f : 0)) * (ring == 0 ? .7f : 1);
            using (kit.At(kit.Random(-.04f, .04f), .55f + tier * .55f, 0, yaw: kit.Random(0, 90), pitch: kit.Random(-3, 3)))
                kit.Lathe([(radius * .55f, .06f), (radius, 0), (radius * .62f, .42f), (0, 1 - tier * .04f)], 9, Needles);
        }
    }

    public static void Oak(this Kit kit)
    {
        kit.Lathe([(.4f, 0), (.24f, .4f), (.2f, 1.4f)], 7, Palette.Wood);
        // The leaves are lighter towards the top.
        kit.Crown([(0, 2.3f, 0, 1.2f), (.8f, 1.9f, .3f, .8f), (-.8f, 2, .2f, .8f), (0, 1.9f, .8f, .75f), (.2f, 3, -.1f, .75f)],
            (height, _) => ((Paint)0x4A9A48).Mix(Palette.LeafLight, Math.Clamp((height - 1.8f) * .45f, 0, .9f)) * kit.Random(.97f, 1.03f), lumps: .15f);
    }

    /// <summary>Builds the crown of a tree: overlapping balls of leaves.</summary>
    /// <param name="balls">The middle and the radius of each ball.</param>
    /// <param name="getPaint">Returns the colour of a leaf by its height above the ground and the direction that it faces.</param>
    /// <param name="lumps">How uneven the balls are. 0 is perfectly round.</param>
    public static void Crown(
        this Kit kit, ReadOnlySpan<(float X, float Y, float Z, float Radius)> balls, Func<float, Vector3, Paint> getPaint, float lumps)
    {
        foreach (var (x, y, z, radius) in balls)
            using (kit.At(x, y, z, yaw: kit.Random(0, 90)))
                kit.Ball(radius, radius * .88f, radius, (at, facing) => getPaint(at.Y + y, facing), detail: 2, lumps);
    }

    /// <summary>Builds a round bush.</summary>
    /// <param name="paint">The colour of the leaves, or null for the usual green.</param>
    public static void Bush(this Kit kit, float radius, Paint? paint = null)
    {
        var leaves = paint ?? Palette.Leaf;
        RoundBush(kit, x: 0, z: 0, radius, (_, facing) => leaves * (.98f + .12f * facing.Y), lumps: .16f);
    }

    /// <summary>Builds a bush in a pot.</summary>
    public static void PottedBush(this Kit kit, float radius)
    {
        kit.Lathe([(.2f, 0), (.26f, .32f), (.28f, .34f), (.24f, .34f)], 8, Palette.Terracotta);
        using (kit.At(0, .3f, 0)) kit.Bush(radius);
    }

    /// <summary>Builds three bushes that grow into each other. Their leaves are dark below and light on top.</summary>
    public static void BushGroup(this Kit kit)
    {
        foreach (var (x, z, radius) in (ReadOnlySpan<(float, float, float)>)[(0, 0, .6f), (.55f, .25f, .42f), (-.45f, .3f, .45f)])
            RoundBush(kit, x, z, radius, (_, facing) => ((Paint)Palette.LeafDark).Mix(Palette.LeafLight, Math.Clamp(facing.Y * .5f + .4f, 0, 1)), lumps: .2f);
    }

    /// <summary>Builds a ball of leaves, whose lower end is a little below y = 0.</summary>
    static void RoundBush(Kit kit, float x, float z, float radius, Brush leaves, float lumps)
    {
        using (kit.At(x, radius * .6f, z))
            kit.Ball(radius, radius * .85f, radius, leaves, lumps: lumps);
    }

    /// <summary>Builds a large rock and a small one.</summary>
    public static void Rocks(this Kit kit)
    {
        using (kit.At(0, .3f, 0)) kit.Ball(.75f, .6f, .65f, Stone(0xA9A59C), lumps: .3f);
        using (kit.At(.7f, .15f, .4f)) kit.Ball(.35f, .3f, .35f, Stone(0xB8B2A6), lumps: .3f);

        // Rocks are darker below.
        static Brush Stone(Paint paint) => (_, facing) => paint * (.85f + .25f * facing.Y);
    }

    /// <summary>Builds a log that lies on the ground, and the stump next to it.</summary>
    public static void Log(this Kit kit)
    {
        using (kit.At(-.9f, .3f, 0, roll: -90))
            kit.Lathe([(0, 0), (.24f, 0), (.32f, 0), (.3f, 1.8f), (.22f, 1.8f), (0, 1.8f)], 8, LogPaint);
        // The stump has only one cut surface, at the top. So its first ring is the bark, which LogPaint counts as ring 2.
        using (kit.At(.9f, 0, .5f))
            kit.Lathe([(.42f, 0), (.33f, .4f), (.24f, .4f), (0, .4f)], 8, ring => LogPaint(ring + 2));
    }

    /// <summary>Returns the colours of a log: bark, and two rings on the cut surfaces at both ends.</summary>
    /// <param name="ring">The ring of a profile that begins and ends in the middle of the cut surfaces. Ring 2 is the bark.</param>
    public static Paint LogPaint(int ring) => ring switch
    {
        2 => Palette.Wood,
        1 or 3 => Palette.WoodRing,
        _ => Palette.WoodCut,
    };

    /// <summary>Builds a flower.</summary>
    /// <param name="kind">Any number from 0 upwards. It selects one of five colours.</param>
    public static void Flower(this Kit kit, int kind)
    {
        // The middle of a flower is yellow, except for that of the yellow one.
        ReadOnlySpan<(int Petals, int Middle)> kinds =
        [
            (Palette.White, Palette.Wheat), (Palette.Pink, Palette.Wheat), (Palette.Wheat, Palette.Terracotta),
            (Palette.Purple, Palette.Wheat), (0xF0705A, Palette.Wheat),
        ];
        var (petals, middle) = kinds[kind % kinds.Length];
        float height = kit.Random(.2f, .32f);
        kit.Beam(new(0, 0, 0), new(0, height, 0), .045f, .045f, Palette.GrassDark);
        using (kit.At(0, height + .04f, 0, yaw: kit.Random(0, 90), pitch: kit.Random(-8, 12)))
        {
            kit.Lathe([(.05f, -.03f), (.14f, .03f), (.05f, .07f)], 5, petals);
            using (kit.At(0, .05f, 0)) kit.Ball(.05f, .035f, .05f, middle, detail: 0);
        }
    }

    /// <summary>Builds flowers at random places in a square.</summary>
    /// <param name="reach">Half the length of the square's sides.</param>
    public static void Flowers(this Kit kit, int count = 9, float reach = .7f)
    {
        for (int i = 0; i < count; i++)
            using (kit.At(kit.Random(-reach, reach), 0, kit.Random(-reach, reach))) kit.Flower(i);
    }

    /// <summary>Builds eleven reeds. Every third one has a brown head.</summary>
    public static void Reeds(this Kit kit)
    {
        for (int i = 0; i < 11; i++)
        {
            float x = kit.Random(-.7f, .7f), z = kit.Random(-.5f, .5f), height = kit.Random(.8f, 1.4f);
            float topX = x + .1f;
            kit.Beam(new(x, 0, z), new(topX, height, z), .055f, .055f, Palette.Reed);
            if (i % 3 == 0)
                using (kit.At(topX, height - .1f, z))
                    kit.Lathe([(.03f, 0), (.075f, .05f), (.075f, .36f), (0, .42f)], 6, 0x8A5A34);
        }
    }

    /// <summary>Builds tall grass that players can cut.</summary>
    public static void TallGrass(this Kit kit, bool withFlowers)
    {
        for (int i = 0; i < 16; i++)
        {
            float turn = kit.Random(0, MathF.Tau), distance = kit.Random(0, .55f), height = kit.Random(.45f, .85f);
            using (kit.At(distance * MathF.Cos(turn), 0, distance * MathF.Sin(turn), yaw: kit.Random(0, 360), pitch: kit.Random(4, 18)))
                kit.Lathe([(.07f, 0), (.05f, height * .55f), (0, height)], 3,
                    ring => ((Paint)Palette.GrassDark).Mix(Palette.LeafLight, ring * .5f + kit.Random(0, .3f)));
        }
        if (withFlowers)
            for (int i = 0; i < 6; i++)
                using (kit.At(kit.Random(-.45f, .45f), .2f, kit.Random(-.45f, .45f))) kit.Flower(i);
    }

    /// <summary>Builds brambles: thorny branches that bend back to the ground, with leaves and blackberries.</summary>
    public static void Bramble(this Kit kit)
    {
        // Nine steps of .7 radians are almost exactly a full turn, so the branches point in all directions.
        for (int i = 0; i < 9; i++)
            BrambleBranch(kit, direction: i * .7f);
    }

    /// <summary>Builds a branch that rises from the middle of the bush and bends back to the ground, with two balls of leaves and a blackberry.</summary>
    /// <param name="direction">The direction in which the branch leads away from the middle, in radians.</param>
    static void BrambleBranch(Kit kit, float direction)
    {
        float reach = kit.Random(.45f, .8f), height = kit.Random(.45f, .85f);
        var (sin, cos) = MathF.SinCos(direction);
        Vector3 top = new(cos * reach * .45f, height, sin * reach * .45f), end = new(cos * reach, .04f, sin * reach);
        kit.Limb(default, top, .05f, .04f, 0x8A5A5E, 5);
        kit.Limb(top, end, .04f, .025f, 0x9A6A6A, 5);

        using (kit.At(top.X, top.Y, top.Z))
            kit.Ball(.24f, .17f, .24f, Leaves(.5f), lumps: .25f);
        using (kit.At(end.X * .8f, height * .5f, end.Z * .8f))
            kit.Ball(.19f, .14f, .19f, Leaves(.6f), lumps: .25f);
        const int blackberry = 0x7A3F9E;
        using (kit.At(top.X * 1.3f, height * .92f, top.Z * 1.3f + .08f))
            kit.Ball(.085f, .085f, .085f, blackberry, smooth: true);

        // Returns a random green. The higher the limit, the lighter it can be.
        Paint Leaves(float limit) => ((Paint)DarkGreen).Mix(Palette.Leaf, kit.Random(0, limit));
    }
}
