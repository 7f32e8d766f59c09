namespace Corvane.Bake.Models;

/// <summary>Builds the places where travellers rest, eat and work on an expedition.</summary>
static class Camps
{
    const int Trodden = 0xD9B884;

    /// <summary>Builds the site of <see cref="Upriver.Camp"/> or <see cref="LostProperty"/> before it is set up, with a rolled-up tent.</summary>
    public static void CampSite(this Kit kit)
    {
        kit.Lathe([(1.62f, 0), (1.45f, .035f), (0, .04f)], 11, Trodden);
        using (kit.At(-.5f, .03f, -.4f, 20))
        {
            foreach (int x in Solids.Sides)
                foreach (int z in Solids.Sides)
                    kit.Beam(new(x * .92f, 0, z * .95f), new(x * .98f, .34f, z), .08f, .08f, Palette.Red);
            foreach (int side in Solids.Sides)
            {
                kit.Beam(new(-.95f, .24f, side * .97f), new(.95f, .24f, side * .97f), .03f, .03f, Palette.White);
                kit.Beam(new(side * .95f, .24f, -.97f), new(side * .95f, .24f, .97f), .03f, .03f, Palette.White);
            }
            // The tent is still rolled up. Its poles lie next to it.
            using (kit.At(-.62f, .22f, .1f, 12, 0, -90))
                for (int i = 0; i < 5; i++)
                    using (kit.At(0, i * .25f, 0)) kit.Lathe([(0, 0), (.23f, 0), (.23f, .25f), (0, .25f)], 9, i % 2 == 0 ? 0xE2574C : Palette.White);
            for (int i = 0; i < 3; i++)
                kit.Limb(new(-.7f + i * .05f, .05f + i % 2 * .05f, -.55f + i * .12f), new(.75f, .05f + i % 2 * .05f, -.4f + i * .1f),
                    .04f, .04f, Palette.Wood, 5);
        }
        using (kit.At(1.1f, .03f, .55f))
        {
            for (int i = 0; i < 7; i++)
            {
                var (sin, cos) = MathF.SinCos(i * .9f);
                using (kit.At(cos * .38f, 0, sin * .38f)) kit.Ball(.13f, .1f, .13f, Palette.StoneDark, 1, .2f);
            }
            for (int i = 0; i < 3; i++)
                using (kit.At(0, .06f, 0, i * 60)) kit.Limb(new(-.24f, 0, 0), new(.24f, .06f, 0), .05f, .05f, Palette.Wood, 5);
        }
    }

    /// <summary>Builds a stall where lunches are packed.</summary>
    public static void LunchTable(this Kit kit)
    {
        kit.Lathe([(1.7f, 0), (1.55f, .03f), (0, .035f)], 11, Trodden);
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * 1.2f, 0, z * .78f - .2f)) kit.Box(.11f, z < 0 ? 2.15f : 1.8f, .11f, Palette.Wood, .02f);
        using (kit.At(0, 2.24f, -1.1f)) kit.Awning(2.8f, Palette.Blue, 1.95f, .5f);
        using (kit.At(0, 0, .1f))
        {
            kit.Box(2.2f, .76f, .85f, Palette.WoodLight, .04f);
            for (int i = 0; i < 7; i++)
                using (kit.At(-.93f + i * .31f, .74f, 0)) kit.Box(.31f, .05f, .95f, i % 2 == 0 ? Palette.White : Palette.Blue, 0);
            for (int i = 0; i < 7; i++)
                using (kit.At(-.93f + i * .31f, .5f, .455f)) kit.Box(.31f, .28f, .03f, i % 2 == 0 ? Palette.White : Palette.Blue, 0);
            foreach (var (x, z, paint) in (ReadOnlySpan<(float, float, int)>)[
                (-.8f, .2f, Palette.Red),
                (-.45f, -.1f, Palette.Wheat),
                (-.1f, .22f, Palette.Red)
            ])
                using (kit.At(x, .79f, z)) Bundle(kit, paint);
            using (kit.At(.35f, .9f, .12f, 25, scale: .5f)) Emblems.Loaf(kit);
            using (kit.At(.82f, 1, -.05f, scale: .72f)) Emblems.Pot(kit);
        }
        using (kit.At(1.35f, .03f, 1.05f, 15)) Wares.FruitCrate(kit);
        using (kit.At(-1.3f, .03f, 1.05f, 0))
            kit.Lathe([(.3f, 0), (.26f, .08f), (.1f, .1f), (.08f, .4f), (.3f, .44f), (.3f, .52f), (0, .53f)], 9, ring => ring > 3 ? Palette.Red : Palette.Wood);
    }

    /// <summary>Builds a lunch packed in a cloth with a knot.</summary>
    static void Bundle(Kit kit, Paint paint)
    {
        kit.Box(.28f, .17f, .24f, paint, .05f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .05f, .16f, 0, 0, 0, side * -50)) kit.Lathe([(.03f, 0), (.06f, .12f), (0, .13f)], 5, paint.Lighter(.2f));
    }

    /// <summary>Builds a table that is set for two.</summary>
    /// <param name="hasLetter">Whether a pie and a letter are on the table.</param>
    public static void LaidTable(this Kit kit, bool hasLetter)
    {
        using var _ = kit.At(0, 0, 0, scale: 1.15f);
        kit.Lathe([(1.36f, 0), (1.2f, .03f), (0, .035f)], 12, Trodden);
        kit.Lathe([(.36f, 0), (.3f, .08f), (.1f, .12f), (.09f, .7f)], 9, Palette.Wood);
        using (kit.At(0, .68f, 0)) kit.Lathe([(.7f, -.3f), (.74f, .04f), (.7f, .08f), (0, .08f)], 12, ring => ring == 0 ? 0xF2E4CF : Palette.White);
        using (kit.At(0, .5f, 0)) kit.Lathe([(.735f, -.09f), (.745f, 0)], 12, Palette.Red);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * 1.12f, 0, 0, side * -90)) Chair(kit);
            using (kit.At(side * .42f, .76f, 0)) kit.Lathe([(.12f, 0), (.2f, .03f), (0, .02f)], 10, Palette.Sky);
            using (kit.At(side * .4f, .77f, .34f))
                kit.Lathe([(.06f, 0), (.1f, .1f), (.1f, .17f), (.07f, .17f), (0, .12f)], 8,
                    ring => ring > 2 ? 0x8A5A34 : side > 0 ? Palette.Red : Palette.Teal);
        }
        using (kit.At(0, .76f, -.3f))
        {
            kit.Lathe([(.1f, 0), (.09f, .06f)], 7, Palette.Iron);
            using (kit.At(0, .06f, 0)) kit.Lathe([(.08f, 0), (.13f, .14f), (.11f, .26f)], 7, 0xFFE28A);
            using (kit.At(0, .31f, 0)) kit.Lathe([(.16f, 0), (.06f, .09f), (0, .12f)], 7, Palette.BarnRed);
        }
        if (!hasLetter)
            return;
        using (kit.At(.02f, .77f, .18f))
        {
            kit.Lathe([(.14f, 0), (.2f, .08f), (.17f, .1f), (0, .14f)], 10, ring => ring == 0 ? 0xC97B3A : 0xF0B85A);
            using (kit.At(0, .13f, 0)) kit.Ball(.04f, .03f, .04f, Palette.Red);
        }
        using (kit.At(.36f, .775f, .42f, 18)) kit.Box(.3f, .02f, .2f, 0xFFFDF4, 0);
        using (kit.At(.36f, .795f, .42f, 18)) kit.Box(.06f, .01f, .06f, Palette.Red, 0);
    }

    static void Chair(Kit kit)
    {
        foreach (int x in Solids.Sides)
        {
            foreach (int z in Solids.Sides) kit.Beam(new(x * .2f, 0, z * .2f), new(x * .18f, .44f, z * .18f), .07f, .07f, Palette.Wood);
            kit.Beam(new(x * .19f, .44f, -.19f), new(x * .17f, 1.02f, -.27f), .07f, .07f, Palette.Wood);
        }
        using (kit.At(0, .42f, 0)) kit.Box(.48f, .08f, .48f, Palette.WoodLight, .02f);
        using (kit.At(0, .5f, 0)) kit.Box(.38f, .05f, .38f, Palette.Rose, .02f);
        foreach (float y in (ReadOnlySpan<float>)[.66f, .88f])
            using (kit.At(0, y, -.23f, 0, -8)) kit.Box(.4f, .1f, .05f, Palette.WoodLight, .01f);
    }

    /// <summary>Builds a kiln for glass lenses.</summary>
    /// <param name="isLit">Whether the kiln is in use. Otherwise it is cold and overgrown.</param>
    public static void Kiln(this Kit kit, bool isLit)
    {
        kit.Lathe([(1.72f, 0), (1.55f, .04f), (0, .045f)], 11, Trodden);
        using (kit.At(-.25f, .03f, -.3f))
        {
            kit.Lathe([(1.12f, 0), (1.1f, .24f), (.98f, .28f)], 12, Palette.Stone);
            kit.Lathe([(1, .26f), (.98f, .75f), (.8f, 1.25f), (.46f, 1.6f), (.34f, 2.35f), (.44f, 2.42f), (.42f, 2.56f), (.26f, 2.56f), (.24f, 2.3f)], 12,
                ring => ring > 4 ? ring > 6 ? 0x5A4038 : Palette.Stone : ((Paint)Palette.Brick) * (ring % 2 == 0 ? 1 : 1.07f));
            for (int i = 0; i < 16; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 1.1f - .3f);
                float up = .38f + i % 3 * .15f;
                using (kit.At(cos * .965f, up, sin * .965f, 90 - (i * 1.1f - .3f) * 180 / MathF.PI))
                    kit.Box(.26f, .1f, .05f, ((Paint)Palette.Brick) * (i % 3 == 0 ? .84f : 1.14f), .01f);
            }
            using (kit.At(.1f, .26f, .86f, 8))
            {
                kit.Extrude(Outlines.Arch(.82f, .76f), .34f, 0xE3D6C2);
                using (kit.At(0, 0, .15f)) kit.Extrude(Outlines.Arch(.58f, .6f), .08f, isLit ? 0xFF9D3C : 0x4A3A38);
                if (isLit)
                    using (kit.At(0, .02f, .18f)) kit.Extrude(Outlines.Arch(.36f, .42f), .07f, 0xFFE28A);
                using (kit.At(0, -.04f, .25f)) kit.Box(1, .08f, .42f, Palette.Stone, .02f);
            }
            if (isLit)
                using (kit.At(0, 2.55f, 0)) kit.Smoke();
        }
        using (kit.At(1.25f, .03f, .65f, 35))
        {
            kit.Box(.62f, .5f, 1, Palette.WoodLight, .03f);
            if (isLit)
                foreach (var (z, size, paint) in (ReadOnlySpan<(float, float, int)>)[(-.32f, .17f, 0x3FD0C9), (.02f, .14f, 0xFFC24A), (.31f, .17f, 0x6FB7F0)])
                    using (kit.At(0, .5f + size * .9f, z))
                        kit.Ball(size, size, size, (_, facing) => ((Paint)paint).Lighter(Math.Clamp(facing.Y * .6f, 0, .6f)), 1, smooth: true);
        }
        for (int i = 0; i < 5; i++)
            using (kit.At(-.72f + i % 3 * .24f + i / 3 * .12f, .15f + i / 3 * .2f, 1.37f, 0, -90))
                kit.Lathe([(0, 0), (.12f, 0), (.12f, .62f), (0, .62f)], 6, ring => ring == 1 ? Palette.Wood : 0xE3C08A);
        if (isLit)
            return;
        for (int i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(.2f + i * .13f);
            using (kit.At(-.25f + cos * .98f, .25f + MathF.Abs(MathF.Sin(i * 1.7f)) * 1.1f, -.3f + sin * .9f))
                kit.Ball(.2f, .18f, .18f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), 1, .15f);
        }
    }

    /// <summary>Builds a stall for lost property, with a counter and a shelf.</summary>
    public static void LostProperty(this Kit kit)
    {
        kit.Lathe([(1.72f, 0), (1.55f, .03f), (0, .035f)], 11, Trodden);
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * 1.25f, 0, z * .72f - .2f)) kit.Box(.12f, z < 0 ? 2.15f : 1.78f, .12f, Palette.Wood, .02f);
        using (kit.At(0, 2.24f, -1.06f)) kit.Awning(2.9f, Palette.Honey, 1.9f, .5f);
        using (kit.At(0, 0, .25f))
        {
            kit.Box(2.6f, .8f, .62f, Palette.WoodLight, .04f);
            using (kit.At(0, .8f, 0)) kit.Box(2.75f, .09f, .78f, 0xCF9655, .03f);
            foreach (int side in Solids.Sides)
                using (kit.At(side * .8f, .12f, .31f)) kit.Box(.7f, .54f, .03f, Palette.Teal, .02f);
            using (kit.At(0, .38f, .35f, 0, 90)) kit.Lathe([(.26f, 0), (.24f, .04f), (0, .05f)], 10, Palette.Wheat);
            using (kit.At(-.95f, .89f, .05f)) kit.Lathe([(.17f, 0), (.15f, .05f), (.1f, .13f), (0, .16f)], 9, Palette.Wheat);
            using (kit.At(.95f, .89f, 0, 20, scale: .62f)) ExpeditionFinds.Boot(kit, Palette.Red);
            using (kit.At(.42f, .89f, 0, 60, scale: .62f)) ExpeditionFinds.Boot(kit, Palette.Teal);
            using (kit.At(-.35f, .89f, .02f, -20, scale: .5f)) ExpeditionFinds.Pot(kit, Palette.Rose);
        }
        using (kit.At(0, 1.02f, -.86f)) kit.Box(2.4f, .08f, .3f, Palette.Wood, .02f);
        using (kit.At(-.7f, 1.1f, -.86f)) kit.Crate(.34f);
        using (kit.At(.1f, 1.1f, -.86f)) kit.StrawHat(.24f);
        using (kit.At(.75f, 1.24f, -.86f)) kit.Ball(.14f, .14f, .14f, Palette.Blue, 1, smooth: true);
        using (kit.At(1.42f, .03f, .95f, 30)) kit.Barrel(.26f);
        foreach (var (x, lean, paint) in (ReadOnlySpan<(float, float, int)>)[(1.36f, -10, Palette.Purple), (1.46f, 8, Palette.Leaf)])
            using (kit.At(x, .35f, .95f, 20, 0, lean))
                kit.Lathe([(.03f, 0), (.1f, .5f), (.03f, .62f), (.025f, .85f), (0, .87f)], 6, ring => ring < 2 ? paint : Palette.Wood);
    }
}
