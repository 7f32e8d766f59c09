namespace Corvane.Bake.Models;

/// <summary>Builds trees, bushes, flowers and stones.</summary>
static class Plants
{
    /// <summary>Builds a fruit tree.</summary>
    /// <param name="fruit">The colour of the fruit, or null if there is none.</param>
    /// <param name="growth">The size of the tree and its fruit. 1 is a full-grown tree.</param>
    /// <param name="isWithered">Whether the tree can bear no more fruit. It then has only a few yellow leaves.</param>
    /// <param name="blossom">The colour of the blossoms on a tree without fruit, or null if there are none.</param>
    public static void FruitTree(this Kit kit, Paint? fruit, float growth = 1, bool isWithered = false, Paint? blossom = null)
    {
        using var _ = kit.At(0, 0, 0, scale: .55f + .5f * growth);
        kit.Lathe([(.34f, 0), (.2f, .22f), (.17f, .7f), (.2f, 1.15f), (.12f, 1.5f)], 7, ring => (Paint)Palette.Wood * (.92f + ring * .05f));
        kit.Limb(new(.05f, .9f, 0), new(.55f, 1.5f, .2f), .1f, .07f, Palette.Wood, 6);
        kit.Limb(new(-.05f, .8f, 0), new(-.5f, 1.4f, -.1f), .1f, .07f, Palette.Wood, 6);
        if (isWithered)
        {
            BareCrown(kit);
            return;
        }
        Crown(kit);
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)
            [
                (.35f, 1.45f, 1.2f), (-.32f, 1.62f, 1.16f), (.95f, 1.45f, .72f), (.62f, 2.1f, .76f), (-.15f, 2.3f, .88f), (-.78f, 1.35f, .62f),
                (1.2f, 1.85f, .2f), (.3f, 2.8f, .42f), (-.75f, 2, .62f), (.9f, 2.45f, .1f), (1.15f, 1.4f, -.1f),
            ])
            using (kit.At(x, y, z, scale: fruit == null ? 1 : growth))
                if (fruit is { } paint) Fruit(kit, paint);
                else if (blossom is { } petals) Blossom(kit, petals);
    }

    static void Blossom(Kit kit, Paint petals)
    {
        for (int i = 0; i < 3; i++)
            using (kit.At(kit.Random(-.2f, .2f), kit.Random(-.2f, .2f), kit.Random(-.05f, .05f))) kit.Ball(.11f, .1f, .11f, petals, 0);
    }

    static void Crown(Kit kit)
    {
        foreach (var (x, y, z, radius) in (ReadOnlySpan<(float, float, float, float)>)
            [
                (0, 2.15f, 0, .92f), (.68f, 1.72f, .25f, .62f), (-.7f, 1.75f, .1f, .64f),
                (.05f, 1.65f, .66f, .6f), (-.1f, 1.7f, -.65f, .62f), (.3f, 2.65f, -.1f, .55f)
            ])
            using (kit.At(x, y, z, kit.Random(0, 90)))
                kit.Ball(radius, radius * .88f, radius, (at, facing) =>
                {
                    // Leaves are darker at the bottom and lighter at the top. Each has a slightly different shade.
                    return ((Paint)Palette.LeafDark).Mix(Palette.Leaf, Math.Clamp(facing.Y * 1.1f + .75f, 0, 1))
                        .Mix(Palette.LeafLight, Math.Clamp((at.Y + y - 1.75f) * .75f, 0, .85f)) * kit.Random(.96f, 1.04f);
                }, 2, .14f);
    }

    static void BareCrown(Kit kit)
    {
        foreach (var (x, y, z, radius) in (ReadOnlySpan<(float, float, float, float)>)[(.6f, 1.75f, .2f, .38f), (-.55f, 1.7f, -.1f, .42f), (0, 2.15f, 0, .46f)])
        {
            kit.Limb(new(0, 1.3f, 0), new(x, y, z), .08f, .05f, Palette.Wood, 5);
            using (kit.At(x, y, z)) kit.Ball(radius, radius * .8f, radius, (_, facing) => ((Paint)0xB5803A).Mix(0xE0B04A, facing.Y * .5f + .5f), 1, .2f);
        }
    }

    public static void Fruit(Kit kit, Paint paint)
    {
        kit.Ball(.145f, .135f, .145f, (_, facing) => paint.Lighter(Math.Clamp(facing.Y * .25f, 0, 1)), 1, smooth: true);
        if (kit.IsFar) return;
        kit.Limb(new(0, .1f, 0), new(.02f, .2f, 0), .016f, .014f, Palette.WoodDark, 4);
        using (kit.At(.06f, .19f, 0, 0, 0, -25)) kit.Ball(.07f, .015f, .04f, Palette.LeafLight, 0);
    }

    public static void Pine(this Kit kit)
    {
        kit.Lathe([(.2f, 0), (.13f, .25f), (.12f, .7f)], 6, Palette.Wood);
        for (int tier = 0; tier < 4; tier++)
        {
            float radius = .95f - tier * .2f;
            using (kit.At(kit.Random(-.04f, .04f), .55f + tier * .55f, 0, kit.Random(0, 90), kit.Random(-3, 3)))
                kit.Lathe([(radius * .55f, .06f), (radius, 0), (radius * .62f, .42f), (0, 1 - tier * .04f)], 9,
                    ring => ((Paint)0x2F7F5B).Mix(0x7CC36A, tier * .2f + (ring == 2 ? .12f : 0)) * (ring == 0 ? .7f : 1));
        }
    }

    public static void Oak(this Kit kit)
    {
        kit.Lathe([(.4f, 0), (.24f, .4f), (.2f, 1.4f)], 7, Palette.Wood);
        foreach (var (x, y, z, radius) in (ReadOnlySpan<(float, float, float, float)>)
            [(0, 2.3f, 0, 1.2f), (.8f, 1.9f, .3f, .8f), (-.8f, 2, .2f, .8f), (0, 1.9f, .8f, .75f), (.2f, 3, -.1f, .75f)])
            using (kit.At(x, y, z, kit.Random(0, 90)))
                kit.Ball(radius, radius * .88f, radius,
                    (at, _) => ((Paint)0x4A9A48).Mix(Palette.LeafLight, Math.Clamp((at.Y + y - 1.8f) * .45f, 0, .9f)) * kit.Random(.97f, 1.03f), 2, .15f);
    }

    /// <summary>Builds a round bush.</summary>
    /// <param name="paint">The colour of the leaves, or null for the usual green.</param>
    public static void Bush(this Kit kit, float radius, Paint? paint = null)
    {
        var leaves = paint ?? Palette.Leaf;
        using (kit.At(0, radius * .6f, 0))
            kit.Ball(radius, radius * .85f, radius, (_, facing) => leaves * (.98f + .12f * facing.Y), lumps: .16f);
    }

    /// <summary>Builds a bush in a pot.</summary>
    public static void PottedBush(this Kit kit, float radius)
    {
        kit.Lathe([(.2f, 0), (.26f, .32f), (.28f, .34f), (.24f, .34f)], 8, Palette.Terracotta);
        using (kit.At(0, .3f, 0)) kit.Bush(radius);
    }

    public static void BushGroup(this Kit kit)
    {
        foreach (var (x, z, radius) in (ReadOnlySpan<(float, float, float)>)[(0, 0, .6f), (.55f, .25f, .42f), (-.45f, .3f, .45f)])
            using (kit.At(x, radius * .6f, z))
                kit.Ball(radius, radius * .85f, radius,
                    (_, facing) => ((Paint)Palette.LeafDark).Mix(Palette.LeafLight, Math.Clamp(facing.Y * .5f + .4f, 0, 1)), 1, .2f);
    }

    public static void Rocks(this Kit kit)
    {
        using (kit.At(0, .3f, 0)) kit.Ball(.75f, .6f, .65f, (_, facing) => (Paint)0xA9A59C * (.85f + .25f * facing.Y), 1, .3f);
        using (kit.At(.7f, .15f, .4f)) kit.Ball(.35f, .3f, .35f, (_, facing) => (Paint)0xB8B2A6 * (.85f + .25f * facing.Y), 1, .3f);
    }

    public static void Log(this Kit kit)
    {
        using (kit.At(-.9f, .3f, 0, 0, 0, -90))
            kit.Lathe([(0, 0), (.24f, 0), (.32f, 0), (.3f, 1.8f), (.22f, 1.8f), (0, 1.8f)], 8,
                ring => ring == 2 ? Palette.Wood : ring is 1 or 3 ? 0xC99355 : Palette.WoodCut);
        using (kit.At(.9f, 0, .5f))
            kit.Lathe([(.42f, 0), (.33f, .4f), (.24f, .4f), (0, .4f)], 8, ring => ring == 0 ? Palette.Wood : ring == 1 ? 0xC99355 : Palette.WoodCut);
    }

    /// <summary>Builds a flower.</summary>
    /// <param name="kind">Any number from 0 upwards. It selects one of five colours.</param>
    public static void Flower(this Kit kit, int kind)
    {
        ReadOnlySpan<int> petals = [Palette.White, Palette.Pink, Palette.Wheat, Palette.Purple, 0xF0705A];
        float height = kit.Random(.2f, .32f);
        kit.Beam(new(0, 0, 0), new(0, height, 0), .045f, .045f, Palette.GrassDark);
        using (kit.At(0, height + .04f, 0, kit.Random(0, 90), kit.Random(-8, 12)))
        {
            kit.Lathe([(.05f, -.03f), (.14f, .03f), (.05f, .07f)], 5, petals[kind % petals.Length]);
            using (kit.At(0, .05f, 0)) kit.Ball(.05f, .035f, .05f, kind % petals.Length == 2 ? Palette.Terracotta : Palette.Wheat, 0);
        }
    }

    public static void Flowers(this Kit kit, int count = 9, float radius = .7f)
    {
        for (int i = 0; i < count; i++)
            using (kit.At(kit.Random(-radius, radius), 0, kit.Random(-radius, radius))) kit.Flower(i);
    }

    public static void Reeds(this Kit kit)
    {
        for (int i = 0; i < 11; i++)
        {
            float x = kit.Random(-.7f, .7f), z = kit.Random(-.5f, .5f), height = kit.Random(.8f, 1.4f);
            kit.Beam(new(x, 0, z), new(x + .1f, height, z), .055f, .055f, Palette.Reed);
            if (i % 3 == 0)
                using (kit.At(x + .1f, height - .1f, z)) kit.Lathe([(.03f, 0), (.075f, .05f), (.075f, .36f), (0, .42f)], 6, 0x8A5A34);
        }
    }

    /// <summary>Builds tall grass that players can cut.</summary>
    public static void TallGrass(this Kit kit, bool withFlowers)
    {
        for (int i = 0; i < 16; i++)
        {
            float turn = kit.Random(0, MathF.Tau), distance = kit.Random(0, .55f), height = kit.Random(.45f, .85f);
            using (kit.At(distance * MathF.Cos(turn), 0, distance * MathF.Sin(turn), kit.Random(0, 360), kit.Random(4, 18)))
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
        for (int i = 0; i < 9; i++)
        {
            float reach = kit.Random(.45f, .8f), height = kit.Random(.45f, .85f);
            var (sin, cos) = MathF.SinCos(i * .7f);
            Vector3 top = new(cos * reach * .45f, height, sin * reach * .45f), end = new(cos * reach, .04f, sin * reach);
            kit.Limb(default, top, .05f, .04f, 0x8A5A5E, 5);
            kit.Limb(top, end, .04f, .025f, 0x9A6A6A, 5);
            using (kit.At(top.X, top.Y, top.Z)) kit.Ball(.24f, .17f, .24f, ((Paint)0x2F7F5B).Mix(Palette.Leaf, kit.Random(0, .5f)), lumps: .25f);
            using (kit.At(end.X * .8f, height * .5f, end.Z * .8f))
                kit.Ball(.19f, .14f, .19f, ((Paint)0x2F7F5B).Mix(Palette.Leaf, kit.Random(0, .6f)), lumps: .25f);
            // This is a blackberry.
            using (kit.At(top.X * 1.3f, height * .92f, top.Z * 1.3f + .08f)) kit.Ball(.085f, .085f, .085f, 0x7A3F9E, smooth: true);
        }
    }
}
