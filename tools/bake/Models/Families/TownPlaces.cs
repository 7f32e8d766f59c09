namespace Corvane.Bake.Models;

/// <summary>The places of the town that look like no other.</summary>
static class TownPlaces
{
    public static void Market(this Kit kit)
    {
        kit.Box(4.6f, .1f, 4.1f, Palette.Stone, .03f);
        Stall(kit, -1.1f, -1.05f, Palette.Teal, 0);
        Stall(kit, 1.2f, -.95f, Palette.Red, 2);
        Stall(kit, .05f, 1, Palette.Honey, 3);
        using (kit.At(1.85f, .1f, 1.45f)) kit.Crate(.6f);
        using (kit.At(-1.8f, .1f, 1.25f)) kit.Barrel(.36f);
        using (kit.At(-1.5f, .1f, 1.75f)) kit.Sack(.3f);
    }

    static void Stall(Kit kit, float x, float z, Paint paint, int fruit)
    {
        using var _ = kit.At(x, .1f, z);
        foreach (int i in Solids.Sides)
            foreach (int j in Solids.Sides)
                using (kit.At(i * .95f, 0, j * .6f)) kit.Box(.11f, j < 0 ? 2.1f : 1.75f, .11f, Palette.Wood, .02f);
        using (kit.At(0, 0, .35f)) kit.Box(1.95f, .75f, .72f, Palette.WoodLight, .04f);
        using (kit.At(0, 2.18f, -.72f)) kit.Awning(2.3f, paint, 1.85f, .5f);
        ReadOnlySpan<int> paints = [Palette.Apple, Palette.Orange, Palette.Leaf, Palette.Wheat, Palette.Purple];
        for (int box = 0; box < 3; box++)
            using (kit.At(-.62f + box * .62f, .74f, .36f, 0, 14))
            {
                kit.Box(.54f, .16f, .6f, Palette.Wood, .02f);
                for (int i = 0; i < 6; i++)
                    using (kit.At(i % 3 * .16f - .16f, .17f, i / 3 * .22f - .11f)) kit.Ball(.1f, .1f, .1f, paints[(box + fruit) % 5], 1, smooth: true);
            }
    }

    /// <summary>The board with the town's orders.</summary>
    /// <param name="cover">What lies on its roof: petals, snow.</param>
    public static void OrderBoard(this Kit kit, Paint roof, Paint? cover = null)
    {
        kit.Box(3, .1f, 2.2f, Palette.Stone, .03f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * 1.2f, 0, -.3f)) kit.Box(.2f, 2.25f, .2f, Palette.WoodDark, .03f);
        using (kit.At(0, .75f, -.3f))
        {
            kit.Box(2.4f, 1.35f, .14f, Palette.Wood, .03f);
            using (kit.At(0, .08f, .06f)) kit.Box(2.2f, 1.18f, .06f, 0xD9A766, .01f);
            ReadOnlySpan<int> notes = [Palette.White, 0xFFE08A, Palette.GlassLight, Palette.Pink, Palette.White, 0xC9E9A0];
            for (int i = 0; i < 6; i++)
                using (kit.At(-.7f + i % 3 * .7f, .18f + i / 3 * .55f, .12f, 0, 0, (i * 7 % 5 - 2) * 2))
                {
                    kit.Box(.5f, .42f, .04f, notes[i], 0);
                    using (kit.At(0, .36f, .03f)) kit.Ball(.035f, .035f, .03f, Palette.Red);
                    if (kit.IsFar) continue;
                    for (int line = 0; line < 3; line++)
                        using (kit.At(-.04f, .08f + line * .09f, .025f)) kit.Box(.3f, .03f, .01f, 0xB9A88C, 0);
                }
        }
        using (kit.At(0, 2.2f, -.3f, 90)) kit.Gable(.65f, .5f, 3, roof, 4, 7, .1f, Palette.White);
        if (cover is { } paint)
            for (int i = 0; i < 26; i++)
            {
                // Thick on the ridge, thinner towards the eaves.
                float down = i % 3 * .33f;
                using (kit.At(-1.45f + i * .116f, 2.82f - down * .55f, -.3f + down * .68f)) kit.Ball(.2f - down * .08f, .1f, .19f - down * .06f, paint, 1, .1f);
            }
        using (kit.At(1.2f, 0, .62f)) Mailbox(kit);
    }

    /// <summary>A round column with the town's paper and posters.</summary>
    public static void NewsBoard(this Kit kit)
    {
        kit.Lathe([(.62f, 0), (.6f, .12f), (.46f, .16f), (.44f, .2f)], 14, Palette.Stone);
        using (kit.At(0, .2f, 0)) kit.Lathe([(.42f, 0), (.42f, 1.6f), (.52f, 1.64f), (.54f, 1.74f)], 14, ring => ring == 0 ? 0x3E8E86 : Palette.White);
        using (kit.At(0, 1.94f, 0)) kit.Lathe([(.6f, 0), (.56f, .08f), (.3f, .34f), (.08f, .46f), (0, .48f)], 14, ring => (Paint)Palette.Teal * (1 + ring * .04f));
        using (kit.At(0, 2.46f, 0)) kit.Ball(.09f, .11f, .09f, Palette.Wheat);
        ReadOnlySpan<int> posters = [Palette.White, 0xFFE08A, Palette.Pink, Palette.GlassLight, 0xC9E9A0];
        for (int i = 0; i < 5; i++)
        {
            float turn = -72 + i * 50;
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            using (kit.At(sin * .41f, .5f + i % 2 * .3f, cos * .41f, turn, 0, i * 3 - 6))
            {
                kit.Box(.38f, .56f, .05f, posters[i], .01f);
                using (kit.At(0, .3f, .028f)) kit.Box(.24f, .16f, .01f, i % 2 == 0 ? Palette.Red : Palette.Blue, 0);
                using (kit.At(0, .14f, .028f)) kit.Box(.26f, .04f, .01f, 0xB9A88C, 0);
            }
        }
    }

    /// <summary>An island far away, with what grows there.</summary>
    /// <param name="goods">Built on its beach.</param>
    public static void Island(this Kit kit, Action<Kit> goods)
    {
        kit.Lathe([(2.3f, 0), (2.25f, .05f), (2.02f, .06f), (0, .06f)], 18, ring => ring == 1 ? Palette.Water : 0xA5E6EE);
        kit.Ball(1.9f, .42f, 1.7f, (at, _) => at.Y > .26f ? Palette.LeafLight : 0xF3DDA2, 3, .12f);
        foreach (var (x, z, height, lean) in (ReadOnlySpan<(float, float, float, float)>)[(-.5f, -.5f, 1.9f, .35f), (.35f, -.75f, 1.45f, -.3f)])
            using (kit.At(x, .3f, z)) Palm(kit, height, lean);
        using (kit.At(.35f, .32f, .55f)) goods(kit);
    }

    static void Palm(Kit kit, float height, float lean)
    {
        const int pieces = 5;
        Vector3 Trunk(int piece) => new(lean * piece * piece / pieces, height * piece / pieces, 0);
        for (int i = 0; i < pieces; i++) kit.Limb(Trunk(i), Trunk(i + 1), .13f - i * .012f, .1f - i * .01f, i % 2 == 0 ? Palette.Wood : ((Paint)Palette.Wood).Lighter(.12f), 7);
        var top = Trunk(pieces);
        using var crown = kit.At(top.X, top.Y, top.Z);
        for (int leaf = 0; leaf < 7; leaf++)
            using (kit.At(0, 0, 0, leaf * 51.4f))
            {
                Paint paint = leaf % 2 == 0 ? Palette.Leaf : 0x58A83E;
                kit.Sheet(paint, new(0, .04f, 0), new(-.16f, .2f, .4f), new(0, .26f, .45f));
                kit.Sheet(paint * .92f, new(0, .04f, 0), new(0, .26f, .45f), new(.16f, .2f, .4f));
                kit.Sheet(paint, new(-.16f, .2f, .4f), new(0, -.12f, 1), new(0, .26f, .45f));
                kit.Sheet(paint * .92f, new(0, .26f, .45f), new(0, -.12f, 1), new(.16f, .2f, .4f));
            }
        for (int i = 0; i < 3; i++)
            using (kit.At(.1f * MathF.Cos(i * 2.1f), -.06f, .1f * MathF.Sin(i * 2.1f))) kit.Ball(.09f, .09f, .09f, 0x8A5630);
    }

    static void Mailbox(Kit kit)
    {
        kit.Box(.12f, .8f, .12f, Palette.Wood, .02f);
        using (kit.At(0, .8f, 0)) kit.Box(.46f, .22f, .36f, Palette.Red, .03f);
        using (kit.At(0, 1.02f, 0, 90)) kit.Limb(new(-.14f, 0, 0), new(.14f, 0, 0), .22f, .22f, Palette.Red, 10);
    }

    /// <summary>The quay with its warehouse and crane. Ships lie before its front.</summary>
    public static void Port(this Kit kit)
    {
        using (kit.At(0, -.1f, 1.2f)) kit.Box(8, .32f, 5.4f, Palette.Stone, .05f);
        for (int plank = 0; plank < 12; plank++)
            using (kit.At(-3.5f + plank * .636f, .2f, 1.2f)) kit.Box(.6f, .06f, 5, ((Paint)0xD9B27A) * (plank % 2 == 0 ? 1 : .95f), .01f);
        using (kit.At(-2.1f, .2f, -1.6f)) Warehouse(kit);
        using (kit.At(2.3f, .2f, -.6f)) Crane(kit);
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(-.1f, 0, 1.6f), (.6f, 0, 1.7f), (.25f, .57f, 1.65f), (-2.6f, 0, 1.6f)])
            using (kit.At(x, .26f + y, z, x * 30)) kit.Crate(.62f);
        using (kit.At(-3.1f, .26f, 1.9f)) kit.Barrel(.34f);
        for (int i = 0; i < 5; i++)
            using (kit.At(-3.6f + i * 1.8f, -.3f, 3.8f)) kit.Lathe([(.17f, 0), (.17f, .86f), (.2f, .9f), (.2f, 1), (0, 1.02f)], 8, ring => ring < 2 ? Palette.WoodDark : Palette.White);
    }

    static void Warehouse(Kit kit)
    {
        kit.Box(3.4f, 1.7f, 2.2f, 0x4FA58E, .05f);
        using (kit.At(0, 1.65f, 0, 90))
        {
            foreach (int end in Solids.Sides)
                using (kit.At(0, 0, end * 1.62f)) kit.GableWall(2.2f, .9f, 0x4FA58E);
            kit.Gable(1.5f, 1.05f, 3.9f, Palette.Terracotta, 6, 8, .12f, Palette.White, .04f);
        }
        using (kit.At(-.35f, 0, 1.1f)) kit.Door(1.2f, 1.35f, Palette.Wood, Palette.White);
        using (kit.At(1.05f, .65f, 1.1f)) kit.Window(.5f, .5f, Palette.White);
        using (kit.At(1.7f, .6f, 0, 90)) kit.Window(.6f, .6f, Palette.White, Palette.Red);
    }

    static void Crane(Kit kit)
    {
        kit.Box(1, .5f, 1, Palette.StoneDark, .05f);
        kit.Beam(new(0, .4f, 0), new(0, 3.4f, 0), .3f, .3f, Palette.Red);
        kit.Beam(new(0, 3.2f, -.8f), new(0, 3.9f, 3.2f), .22f, .22f, Palette.Red);
        kit.Beam(new(0, 2.3f, .1f), new(0, 3.5f, 1.4f), .14f, .14f, Palette.Wheat);
        kit.Beam(new(0, 3.85f, 3), new(0, 2.2f, 3), .05f, .05f, Palette.Ink);
        using (kit.At(0, 1.65f, 3)) kit.Crate(.6f);
    }

    /// <summary>Where the hydroplanes lie.</summary>
    public static void Pier(this Kit kit)
    {
        using (kit.At(-.9f, .12f, .9f)) kit.Planks(1.3f, 6.2f);
        using (kit.At(-1.2f, .1f, -1.6f))
        {
            kit.Box(1.9f, 1.4f, 1.6f, Palette.Sky, .04f);
            using (kit.At(0, 1.36f, 0, 90))
            {
                foreach (int end in Solids.Sides)
                    using (kit.At(0, 0, end * .88f)) kit.GableWall(1.6f, .62f, Palette.Sky);
                kit.Gable(1.1f, .75f, 2.2f, Palette.White, 5, 5, .1f, Palette.Red);
            }
            using (kit.At(.25f, 0, .8f)) kit.Door(.62f, 1.1f, Palette.White, Palette.Red);
            using (kit.At(-.5f, .55f, .8f)) kit.Window(.38f, .4f, Palette.White);
            using (kit.At(.7f, 1.9f, -.3f)) kit.WindSock();
        }
    }

    public static void WindSock(this Kit kit)
    {
        kit.Limb(new(0, 0, 0), new(0, 1.3f, 0), .035f, .035f, Palette.White, 6);
        for (int ring = 0; ring < 4; ring++)
            kit.Limb(new(.06f + ring * .2f, 1.25f - ring * .03f, 0), new(.24f + ring * .2f, 1.22f - ring * .03f, 0), .14f - ring * .02f, .13f - ring * .02f, ring % 2 == 0 ? Palette.Red : Palette.White, 8);
    }

    /// <summary>Planks on posts; the water lies below y = 0.</summary>
    public static void Planks(this Kit kit, float width, float length)
    {
        int count = (int)(length / .31f);
        for (int i = 0; i < count; i++)
            using (kit.At(0, 0, ((i + .5f) / count - .5f) * length)) kit.Box(width, .12f, length / count * .94f, (Paint)Palette.WoodLight * kit.Random(.92f, 1.05f), .015f);
        for (int i = 0; i < 4; i++)
            foreach (int side in Solids.Sides)
                using (kit.At(side * width * .48f, -.7f, (i / 3f - .5f) * length * .9f)) kit.Lathe([(.12f, 0), (.12f, 1.05f), (0, 1.08f)], 7, Palette.Wood);
    }

    /// <param name="level">2 adds a room at the side, 3 a golden ring and a second telescope.</param>
    public static void Observatory(this Kit kit, int level)
    {
        kit.Lathe([(3, 0), (2.9f, .3f), (0, .3f)], 18, Palette.Stone);
        using var _ = kit.At(0, .3f, 0);
        kit.Lathe([(2.1f, 0), (2.1f, 1), (2.1f, 2), (2.1f, 2.9f), (2.48f, 2.95f), (2.48f, 3.2f), (2, 3.24f)], 16, ring => ring > 2 ? level >= 3 ? Palette.Wheat : Palette.White : ring == 1 ? 0xF3DDB8 : Palette.Cream);
        using (kit.At(0, 3.2f, 0, 24))
        {
            kit.Ball(2.1f, 2, 2.1f, 0x6F8FD6, 3);
            // The opening in the dome, with its frame.
            foreach (var (half, out1, paint) in (ReadOnlySpan<(float, float, int)>)[(.42f, 1.015f, Palette.White), (.3f, 1.03f, 0x35508A)])
                kit.Surface((u, v) =>
                {
                    var (sin, cos) = MathF.SinCos(.12f + v * 1.6f);
                    return new Vector3((u * 2 - 1) * half, 2 * sin, MathF.Sqrt(MathF.Max(0, 4.41f - (u * 2 - 1) * (u * 2 - 1) * half * half)) * cos) * out1;
                }, 1, 9, (_, _) => paint, Vector3.Zero);
            using (kit.At(0, .75f, 1.05f, 0, 36)) Telescope(kit, 1.9f);
        }
        using (kit.At(0, 0, 2.03f)) kit.Door(1, 1.55f, Palette.Teal, Palette.White);
        for (int i = 0; i < 4; i++)
        {
            float turn = 38 + i * 34;
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            using (kit.At(2.05f * sin, 1.2f, 2.05f * cos, turn)) kit.Window(.45f, .8f, Palette.White);
        }
        if (level >= 2)
            using (kit.At(2.6f, -.1f, -.6f))
            {
                kit.Lathe([(.9f, 0), (.9f, 1.7f), (1.02f, 1.72f), (1.02f, 1.9f)], 12, ring => ring > 1 ? Palette.White : Palette.Cream);
                using (kit.At(0, 1.9f, 0)) kit.Ball(.92f, .85f, .92f, 0x6F8FD6, 2);
            }
        if (level >= 3)
            using (kit.At(-2.1f, -.1f, 1.6f)) kit.TelescopeOnStand(Palette.Wheat);
    }

    static void Telescope(Kit kit, float length) =>
        kit.Lathe([(.26f, 0), (.26f, length * .3f), (.34f, length * .32f), (.34f, length * .85f), (.44f, length * .88f), (.44f, length), (0, length * .96f)], 10,
            ring => ring is 3 or 4 ? Palette.WheatDark : ring == 5 ? Palette.Glass : Palette.Wheat, 30);

    public static void TelescopeOnStand(this Kit kit, Paint paint)
    {
        for (int leg = 0; leg < 3; leg++)
        {
            var (sin, cos) = MathF.SinCos(leg * MathF.Tau / 3);
            kit.Limb(new(sin * .42f, 0, cos * .42f), new(0, .95f, 0), .05f, .05f, Palette.Wood, 6);
        }
        using (kit.At(0, 1, 0, 20, 48))
        using (kit.At(0, -.6f, 0)) kit.Lathe([(.13f, 0), (.13f, .45f), (.19f, .47f), (.19f, 1.15f), (.25f, 1.18f), (.25f, 1.35f), (0, 1.3f)], 10, ring => ring == 5 ? Palette.GlassLight : paint * (1 - ring % 2 * .12f));
    }

    /// <param name="level">2 adds a side house, 3 a taller dome with a golden top.</param>
    public static void Glasshouse(this Kit kit, int level)
    {
        Paint pane = 0xBFE6DC;
        kit.StoneBase(5.6f, 4, .4f);
        using var _ = kit.At(0, .4f, 0);
        kit.Box(5.2f, 1.7f, 3.6f, pane, 0);
        for (int i = 0; i <= 6; i++)
            foreach (int side in Solids.Sides)
                using (kit.At(-2.6f + i * .867f, 0, side * 1.82f)) kit.Box(.12f, 1.7f, .08f, Palette.White, .01f);
        for (int i = 0; i <= 4; i++)
            using (kit.At(2.62f, 0, -1.8f + i * .9f)) kit.Box(.08f, 1.7f, .12f, Palette.White, .01f);
        using (kit.At(0, .85f, 0)) kit.Box(5.32f, .07f, 3.74f, Palette.White, 0);
        using (kit.At(0, 1.7f, 0, 90))
        {
            foreach (int end in Solids.Sides)
                using (kit.At(0, 0, end * 2.56f)) kit.GableWall(3.6f, 1.35f, pane);
            kit.Gable(2, 1.5f, 5.5f, 0xA5DDD6, 3, 7, .06f, Palette.White);
        }
        using (kit.At(0, 2.6f, 0)) Dome(kit, level >= 3 ? 1.5f : .9f, level >= 3);
        using (kit.At(0, 0, 1.8f)) kit.Door(.9f, 1.4f, 0x6DB5A6, Palette.White);
        for (int i = 0; i < 6; i++)
            if (i is not 2 and not 3)
                using (kit.At(-2.2f + i * .88f, .35f, 1.76f)) kit.Ball(.34f, .45f, .1f, i % 2 == 0 ? Palette.Leaf : Palette.Pink, 1, .15f);
        if (level >= 2)
            using (kit.At(2.95f, -.4f, -.9f))
            {
                kit.Box(1.2f, .3f, 1.7f, Palette.Brick, .04f);
                using (kit.At(0, .3f, 0)) kit.Box(1, 1.1f, 1.5f, pane, 0);
                using (kit.At(0, 1.4f, 0)) kit.Gable(.7f, .55f, 1.8f, 0xA5DDD6, 2, 3, .06f, Palette.White);
            }
    }

    static void Dome(Kit kit, float height, bool isGolden)
    {
        kit.Lathe([(1.15f, 0), (1.15f, height)], 8, 0xBFE6DC);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            kit.Beam(new(cos * 1.16f, 0, sin * 1.16f), new(cos * 1.16f, height, sin * 1.16f), .1f, .1f, Palette.White);
        }
        using (kit.At(0, height, 0)) kit.Lathe([(1.3f, 0), (1.28f, .08f), (.9f, .6f), (.3f, .9f), (0, .95f)], 8, ring => ring == 0 ? Palette.White : 0x8FCFC4);
        using (kit.At(0, height + .95f, 0)) kit.Ball(.14f, .18f, .14f, isGolden ? Palette.Wheat : Palette.White);
    }

    /// <summary>A drawing table under a small roof, where the bureau began.</summary>
    public static void DrawingDesk(this Kit kit)
    {
        kit.Box(2.4f, .08f, 2, Palette.Stone, .03f);
        foreach (int side in Solids.Sides)
            using (kit.At(side, 0, -.7f)) kit.Box(.13f, 2.1f, .13f, Palette.WoodDark, .02f);
        using (kit.At(0, 2.2f, -.85f)) kit.Awning(2.6f, Palette.Plum, 1.3f, .35f);
        using (kit.At(0, .08f, 0))
        {
            foreach (int side in Solids.Sides)
                using (kit.At(side * .7f, 0, 0)) kit.Box(.12f, .8f, .7f, Palette.Wood, .02f);
            using (kit.At(0, .8f, 0, 0, 14))
            {
                kit.Box(2, .1f, 1.1f, Palette.WoodLight, .03f);
                using (kit.At(.1f, .1f, .05f)) kit.Box(1, .02f, .72f, Palette.White, 0);
                for (int i = 0; i < 3; i++)
                    using (kit.At(.1f, .12f, -.15f + i * .18f)) kit.Box(.7f - i * .15f, .01f, .05f, Palette.Blue, 0);
            }
            for (int i = 0; i < 3; i++) kit.Limb(new(-.75f + i * .1f, .9f, -.2f), new(-.8f + i * .14f, 1.5f, -.25f), .05f, .05f, i == 1 ? Palette.Sky : Palette.White, 6);
        }
    }

    /// <summary>The yard where old things are sorted.</summary>
    public static void SortingYard(this Kit kit)
    {
        kit.Box(4.2f, .07f, 3.6f, 0xCDBFA9, .03f);
        ReadOnlySpan<int> bins = [Palette.Leaf, Palette.Blue, Palette.Wheat];
        for (int i = 0; i < 3; i++)
            using (kit.At(-1.4f + i * .95f, .06f, -1.15f))
            {
                kit.Box(.8f, .85f, .75f, bins[i], .05f, -.08f);
                using (kit.At(0, .85f, 0, 0, -8)) kit.Box(.94f, .1f, .88f, (Paint)bins[i] * .8f, .03f);
            }
        using (kit.At(-1.45f, .06f, .6f)) kit.Crate(.7f);
        using (kit.At(-1.3f, .06f, 1.25f)) kit.Barrel(.3f);
        using (kit.At(1.6f, 0, -1.1f)) kit.SignPost();
    }
}
