namespace Corvane.Bake.Models;

/// <summary>Builds the quay, the pier, and the islands to which hydroplanes fly.</summary>
static class Harbour
{
    /// <summary>Builds a distant island with palm trees.</summary>
    /// <param name="goods">Builds the goods of the island on its beach.</param>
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
        for (int i = 0; i < pieces; i++)
            kit.Limb(Trunk(i), Trunk(i + 1), .13f - i * .012f, .1f - i * .01f, i % 2 == 0 ? Palette.Wood : ((Paint)Palette.Wood).Lighter(.12f), 7);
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

    /// <summary>Builds the quay with its warehouse and crane. Ships are moored at its front.</summary>
    public static void Port(this Kit kit)
    {
        using (kit.At(0, -.1f, 1.2f)) kit.Box(8, .32f, 5.4f, Palette.Stone, .05f);
        for (int plank = 0; plank < 12; plank++)
            using (kit.At(-3.5f + plank * .636f, .2f, 1.2f)) kit.Box(.6f, .06f, 5, ((Paint)0xD9B27A) * (plank % 2 == 0 ? 1 : .95f), .01f);
        using (kit.At(-2.1f, .2f, -1.6f)) Warehouse(kit);
        using (kit.Part("crane", 2.3f, .2f, -.6f)) Crane(kit);
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(-.1f, 0, 1.6f), (.6f, 0, 1.7f), (.25f, .57f, 1.65f), (-2.6f, 0, 1.6f)])
            using (kit.At(x, .26f + y, z, x * 30)) kit.Crate(.62f);
        using (kit.At(-3.1f, .26f, 1.9f)) kit.Barrel(.34f);
        for (int i = 0; i < 5; i++)
            using (kit.At(-3.6f + i * 1.8f, -.3f, 3.8f))
                kit.Lathe([(.17f, 0), (.17f, .86f), (.2f, .9f), (.2f, 1), (0, 1.02f)], 8, ring => ring < 2 ? Palette.WoodDark : Palette.White);
        // Gulls can sit on these empty parts: on a bollard, on a crate and on the planks.
        kit.Part("perch1", 1.8f, .72f, 3.8f).Dispose();
        kit.Part("perch2", -2.6f, .88f, 1.6f).Dispose();
        kit.Part("perch3", -1.4f, .23f, 2.7f).Dispose();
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

    /// <summary>Builds the buoy that marks empty places on the screens of the port and the pier.</summary>
    public static void Buoy(Kit kit)
    {
        kit.Lathe([(.3f, -.12f), (.44f, .02f), (.42f, .26f), (.2f, .42f), (.13f, .86f), (.13f, 1.1f), (0, 1.16f)], 12,
            ring => ring is 2 or 4 ? Palette.White : Palette.Red);
        using (kit.At(0, 1.12f, 0)) kit.Ball(.13f, .13f, .13f, Palette.Wheat, 2, smooth: true);
    }

    /// <summary>Builds the pier of the hydroplanes.</summary>
    public static void Pier(this Kit kit)
    {
        using (kit.At(-.9f, .12f, .9f)) kit.Planks(1.3f, 6.2f);
        // Each further hydroplane has a jetty of its own.
        foreach (var (name, x, z, length) in (ReadOnlySpan<(string, float, float, float)>)[("stage2", -2.6f, 2.8f, 2.2f), ("stage3", -3.9f, .9f, 4.7f)])
        {
            using var jetty = kit.Part(name, x, .12f, z);
            using var across = kit.At(0, 0, 0, 90);
            kit.Planks(.9f, length);
        }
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
            using (kit.Part("windSock", .7f, 1.9f, -.3f)) kit.WindSock();
            using (kit.Part("lamp", -.8f, 2.05f, 0))
            {
                kit.Limb(new(0, 0, 0), new(0, .34f, 0), .04f, .04f, Palette.Ink, 6);
                using (kit.At(0, .44f, 0)) kit.Ball(.13f, .15f, .13f, Palette.Wheat, 2, smooth: true);
            }
        }
    }

    public static void WindSock(this Kit kit)
    {
        kit.Limb(new(0, 0, 0), new(0, 1.3f, 0), .035f, .035f, Palette.White, 6);
        for (int ring = 0; ring < 4; ring++)
            kit.Limb(new(.06f + ring * .2f, 1.25f - ring * .03f, 0), new(.24f + ring * .2f, 1.22f - ring * .03f, 0),
                .14f - ring * .02f, .13f - ring * .02f, ring % 2 == 0 ? Palette.Red : Palette.White, 8);
    }

    /// <summary>Builds a short jetty for small boats.</summary>
    public static void Jetty(this Kit kit)
    {
        using var dry = kit.At(0, .1f, 0);
        kit.Planks(1.3f, 5);
    }

    /// <summary>Builds a deck of planks on posts. The water is below y = 0.</summary>
    public static void Planks(this Kit kit, float width, float length)
    {
        int count = (int)(length / .31f);
        for (int i = 0; i < count; i++)
            using (kit.At(0, 0, ((i + .5f) / count - .5f) * length))
                kit.Box(width, .12f, length / count * .94f, (Paint)Palette.WoodLight * kit.Random(.92f, 1.05f), .015f);
        for (int i = 0; i < 4; i++)
            foreach (int side in Solids.Sides)
                using (kit.At(side * width * .48f, -.7f, (i / 3f - .5f) * length * .9f)) kit.Lathe([(.12f, 0), (.12f, 1.05f), (0, 1.08f)], 7, Palette.Wood);
    }
}
