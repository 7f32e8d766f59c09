namespace Corvane.Bake.Models;

/// <summary>What makes farm and town pretty.</summary>
static class Decorations
{
    public static void Scarecrow(this Kit kit)
    {
        kit.Limb(new(0, 0, 0), new(0, 1.5f, 0), .06f, .05f, Palette.Wood, 6);
        kit.Limb(new(-.62f, 1.1f, 0), new(.62f, 1.1f, 0), .05f, .05f, Palette.Wood, 6);
        using (kit.At(0, .62f, 0)) kit.Lathe([(.3f, 0), (.28f, .3f), (.2f, .56f), (.1f, .62f)], 10, ring => ring == 0 ? Palette.Denim : Palette.Red, 40);
        foreach (int side in Solids.Sides)
        {
            kit.Limb(new(side * .16f, 1.1f, 0), new(side * .48f, 1.06f, 0), .1f, .12f, Palette.Red, 8);
            for (int straw = 0; straw < 4; straw++) kit.Limb(new(side * .52f, 1.06f, 0), new(side * .7f, .96f + straw * .06f, straw * .05f - .08f), .02f, .01f, Palette.Wheat, 4);
        }
        using (kit.At(0, 1.48f, 0))
        {
            kit.Ball(.25f, .24f, .24f, 0xF0D9A0, 2, smooth: true);
            foreach (int side in Solids.Sides)
                using (kit.At(side * .09f, .04f, .22f)) kit.Ball(.035f, .04f, .02f, Palette.Ink);
            using (kit.At(0, -.03f, .24f, 0, 90)) kit.Lathe([(.04f, 0), (0, .14f)], 6, Palette.Orange);
            using (kit.At(0, .16f, 0, 0, -6)) StrawHat(kit, .38f);
        }
    }

    public static void StrawHat(this Kit kit, float radius) =>
        kit.Lathe([(radius * .6f, -.02f), (radius, -.04f), (radius * 1.02f, 0), (radius * .62f, .05f), (radius * .58f, radius * .35f), (radius * .4f, radius * .5f), (0, radius * .54f)], 14,
            ring => ring == 3 ? Palette.Red : ring % 2 == 0 ? Palette.Straw : 0xF5D68A, 35);

    public static void FlowerBed(this Kit kit)
    {
        kit.Box(3, .2f, 3, Palette.Stone, .06f);
        using (kit.At(0, .14f, 0)) kit.Box(2.66f, .1f, 2.66f, Palette.Soil, .02f);
        for (int x = 0; x < 6; x++)
            for (int z = 0; z < 6; z++)
                using (kit.At(-1.1f + x * .44f + kit.Random(-.06f, .06f), .22f, -1.1f + z * .44f + kit.Random(-.06f, .06f)))
                {
                    if ((x + z) % 2 == 0) kit.Ball(.15f, .1f, .15f, Palette.Leaf, 0);
                    // Rings of one colour each.
                    kit.Flower(Math.Max(Math.Abs(x * 2 - 5), Math.Abs(z * 2 - 5)) / 2);
                }
    }

    public static void DuckPond(this Kit kit)
    {
        kit.Lathe([(2.35f, 0), (2.28f, .16f), (1.95f, .16f), (1.9f, .05f), (0, .05f)], 20, ring => ring == 3 ? Palette.Water : ring == 2 ? 0xA5E6EE : Palette.Stone);
        for (int i = 0; i < 20; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 20);
            using (kit.At(cos * 2.12f, .06f, sin * 2.12f, -i * 18)) kit.Box(.3f, kit.Random(.12f, .2f), .5f, ((Paint)Palette.StoneDark).Mix(Palette.Stone, kit.Random(.2f, 1)), .05f);
        }
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-.9f, .6f), (-1.2f, .1f), (.9f, -1)])
            using (kit.At(x, .06f, z)) kit.Lathe([(.28f, 0), (.26f, .03f), (0, .03f)], 8, Palette.Leaf);
        using (kit.At(-.9f, .1f, .6f)) kit.Lathe([(.04f, 0), (.14f, .12f), (0, .1f)], 6, Palette.Pink);
        using (kit.At(-1.3f, .1f, -1.1f, scale: .7f)) kit.Reeds();
        using (kit.At(.35f, .1f, .3f, 30, scale: .8f)) Animals.SwimmingDuck(kit);
        using (kit.At(1.05f, .1f, .75f, 60, scale: .45f)) Animals.SwimmingDuck(kit);
    }

    public static void Bench(this Kit kit, Paint paint)
    {
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .58f, 0, 0)) kit.Box(.1f, .42f, .5f, Palette.Iron, .02f);
            kit.Beam(new(side * .58f, .4f, -.2f), new(side * .58f, .98f, -.3f), .1f, .08f, Palette.Iron);
        }
        for (int slat = 0; slat < 3; slat++)
        {
            using (kit.At(0, .42f, -.14f + slat * .17f)) kit.Box(1.45f, .07f, .14f, paint, .015f);
            using (kit.At(0, .56f + slat * .15f, -.22f - slat * .025f)) kit.Box(1.45f, .12f, .06f, paint, .015f);
        }
    }

    public static void Lantern(this Kit kit, float size = 1)
    {
        using var _ = kit.At(0, 0, 0, scale: size);
        kit.Lathe([(.34f, 0), (.3f, .22f), (.12f, .3f), (.08f, .4f), (.08f, 2.1f), (.2f, 2.2f)], 8, Palette.Iron);
        using var head = kit.At(0, 2.2f, 0);
        kit.Lathe([(.2f, 0), (.34f, .3f), (.3f, .62f)], 8, ring => ring == 0 ? 0xFFC850 : 0xFFE28A);
        kit.Lathe([(.42f, .6f), (.4f, .66f), (.2f, .86f), (0, 1)], 8, Palette.BarnRed);
        using (kit.At(0, .98f, 0)) kit.Ball(.06f, .08f, .06f, Palette.Wheat);
    }

    public static void Well(this Kit kit)
    {
        kit.Lathe([(1, 0), (1, .3f), (1, .6f), (1.04f, .86f), (.74f, .88f), (.74f, .6f), (0, .6f)], 12, ring => ring > 4 ? Palette.Water : ring % 2 == 0 ? Palette.Stone : 0xB3A99B);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .88f, .4f, 0)) kit.Box(.16f, 1.7f, .16f, Palette.Wood, .03f);
        kit.Limb(new(-.88f, 1.6f, 0), new(1.1f, 1.6f, 0), .08f, .08f, Palette.WoodDark, 8);
        kit.Beam(new(.1f, 1.6f, 0), new(.1f, 1, 0), .03f, .03f, Palette.Ink);
        using (kit.At(.1f, .72f, 0)) kit.Lathe([(.17f, 0), (.22f, .3f), (0, .28f)], 8, Palette.WoodLight);
        using (kit.At(0, 2.05f, 0, 90)) kit.Gable(.95f, .65f, 2.5f, Palette.Terracotta, 4, 6, .1f, Palette.White);
    }

    public static void BerryArch(this Kit kit)
    {
        for (int i = 0; i < 22; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 21);
            var (x, y) = (cos * 1.05f, MathF.Max(.25f, .6f + sin * 1.3f));
            foreach (int side in Solids.Sides)
                using (kit.At(x, y, side * .28f)) kit.Ball(.27f, .25f, .25f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), 1, .15f);
            using (kit.At(x * 1.04f, y + .08f, .52f)) kit.Ball(.08f, .08f, .08f, i % 3 == 0 ? Palette.White : 0xD9346A, 1, smooth: true);
        }
        foreach (int side in Solids.Sides)
            using (kit.At(side * 1.05f, 0, 0)) kit.Box(.5f, .34f, .8f, Palette.WoodLight, .04f);
    }

    public static void ToyWindmill(this Kit kit)
    {
        kit.Lathe([(.85f, 0), (.8f, .14f), (0, .14f)], 10, Palette.Stone);
        using (kit.At(0, .14f, 0)) kit.Lathe([(.42f, 0), (.3f, 1.25f), (.36f, 1.3f), (.24f, 1.6f), (0, 1.72f)], 8, ring => ring == 0 ? Palette.Cream : Palette.Sky);
        using (kit.At(0, .14f, .38f, 0, -5)) kit.Door(.26f, .5f, Palette.Red, Palette.White);
        using (kit.Part("sails", 0, 1.45f, .42f))
        {
            kit.Ball(.08f, .08f, .07f, Palette.Wheat);
            ReadOnlySpan<int> paints = [Palette.Red, Palette.Wheat, Palette.Blue, Palette.Leaf];
            for (int sail = 0; sail < 4; sail++)
                using (kit.At(0, 0, 0, 0, 0, 15 + sail * 90))
                    kit.Extrude([new(-.03f, 0), new(.03f, 0), new(.3f, .72f), new(-.03f, .78f)], .04f, paints[sail]);
        }
        kit.Flowers(8, .8f);
    }

    public static void PicnicTable(this Kit kit)
    {
        for (int i = 0; i < 4; i++)
            using (kit.At(0, .78f, -.39f + i * .26f)) kit.Box(2.2f, .08f, .24f, Palette.WoodLight, .015f);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(0, .42f, side * .95f)) kit.Box(2.2f, .08f, .36f, Palette.WoodLight, .015f);
            kit.Beam(new(side * .8f, 0, -.85f), new(side * .8f, .8f, -.25f), .1f, .1f, Palette.Wood);
            kit.Beam(new(side * .8f, 0, .85f), new(side * .8f, .8f, .25f), .1f, .1f, Palette.Wood);
            kit.Beam(new(side * .8f, .4f, -.95f), new(side * .8f, .4f, .95f), .08f, .1f, Palette.Wood);
        }
        // A red and white cloth with lunch on it.
        for (int i = 0; i < 5; i++)
            using (kit.At(-.56f + i * .28f, .86f, 0)) kit.Box(.28f, .015f, 1.02f, i % 2 == 0 ? Palette.Red : Palette.White, 0);
        using (kit.At(-.3f, .98f, .1f, 30, scale: .45f)) Emblems.Loaf(kit);
        using (kit.At(.3f, 1.03f, -.15f, scale: .5f)) Emblems.Bottle(kit);
        using (kit.At(.25f, .9f, .28f)) Plants.Fruit(kit, Palette.Apple);
    }

    public static void StarGazebo(this Kit kit)
    {
        kit.Lathe([(2.25f, 0), (2.2f, .26f), (0, .26f)], 8, Palette.Stone);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 8);
            var (sinNext, cosNext) = MathF.SinCos((i + 1.5f) * MathF.Tau / 8);
            using (kit.At(cos * 1.85f, .26f, sin * 1.85f)) kit.Lathe([(.13f, 0), (.1f, .1f), (.1f, 2), (.16f, 2.1f)], 8, Palette.White);
            if (i == 1) continue; // The way in.
            foreach (float y in (ReadOnlySpan<float>)[.5f, .85f]) kit.Beam(new(cos * 1.85f, y, sin * 1.85f), new(cosNext * 1.85f, y, sinNext * 1.85f), .07f, .08f, Palette.White);
        }
        using (kit.At(0, 2.34f, 0)) kit.Lathe([(2.2f, 0), (2.25f, .1f), (1.5f, .62f), (.7f, 1.05f), (.2f, 1.5f), (0, 1.55f)], 8, ring => ring == 0 ? Palette.White : ((Paint)0x4C62B0) * (.94f + ring * .05f));
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float radius = 1.1f + i % 3 * .3f;
            using (kit.At(cos * radius, 3.42f - radius * .38f, sin * radius)) kit.Ball(.09f, .09f, .09f, Palette.WheatLight, 0);
        }
        using (kit.At(0, 4.05f, 0)) kit.Star(.36f, Palette.Wheat);
        using (kit.At(0, .26f, -.6f)) kit.Bench(0x8FA6D9);
    }

    public static void Star(this Kit kit, float radius, Paint paint) => kit.Extrude(
        [.. Enumerable.Range(0, 10).Select(i => (Turn: MathF.SinCos(i * MathF.PI / 5), Length: i % 2 == 0 ? radius : radius * .48f)).Select(point => new Vector2(point.Turn.Sin, point.Turn.Cos) * point.Length)],
        radius * .3f, paint, paint * .85f);

    public static void Heart(this Kit kit, float size, Paint paint)
    {
        Vector2 Point(float turn)
        {
            var (sin, cos) = MathF.SinCos(turn);
            return new Vector2(16 * sin * sin * sin, 13 * cos - 5 * MathF.Cos(2 * turn) - 2 * MathF.Cos(3 * turn) - MathF.Cos(4 * turn)) * size / 32;
        }
        kit.Extrude([.. Enumerable.Range(0, 24).Select(i => Point(i * MathF.Tau / 24))], size * .28f, paint, paint * .85f);
    }

    public static void LoveSign(this Kit kit)
    {
        kit.Box(2.5f, .22f, .7f, Palette.Stone, .05f);
        using (kit.At(-.82f, .22f, 0, 6))
        {
            kit.Box(.18f, .95f, .22f, Palette.Wheat, .04f);
            using (kit.At(.18f, 0, 0)) kit.Box(.5f, .18f, .22f, Palette.Wheat, .04f);
        }
        using (kit.At(.02f, .74f, 0)) kit.Heart(.95f, Palette.Red);
        using (kit.At(.82f, .22f, 0, -6))
            foreach (int side in Solids.Sides) kit.Beam(new(0, 0, 0), new(side * .26f, .95f, 0), .17f, .22f, Palette.Teal);
        using (kit.At(-1.1f, .2f, .28f)) kit.Flower(1);
        using (kit.At(1.1f, .2f, .28f)) kit.Flower(3);
    }

    public static void Fountain(this Kit kit)
    {
        kit.Lathe([(2.3f, 0), (2.3f, .12f), (0, .12f)], 20, 0xE9DCC0);
        kit.Lathe([(1.75f, .1f), (1.7f, .2f), (1.82f, .55f), (1.82f, .65f), (1.5f, .65f), (1.5f, .42f), (0, .42f)], 18, ring => ring == 5 ? Palette.Water : Palette.Stone);
        using (kit.At(0, .4f, 0)) kit.Lathe([(.4f, 0), (.2f, .2f), (.18f, .85f), (.9f, 1.12f), (.94f, 1.2f), (.78f, 1.2f), (0, 1.12f)], 14, ring => ring == 5 ? Palette.GlassLight : Palette.Cream);
        using (kit.At(0, 1.5f, 0)) kit.Lathe([(.16f, 0), (.1f, .6f), (.38f, .76f), (.36f, .82f), (0, .86f)], 10, ring => ring == 3 ? Palette.GlassLight : Palette.Cream);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            kit.Limb(new(cos * .9f, 1.58f, sin * .9f), new(cos * 1.16f, .42f, sin * 1.16f), .045f, .03f, 0xCFF2F0, 5);
        }
        using (kit.At(0, 2.4f, 0)) kit.Ball(.12f, .2f, .12f, 0xCFF2F0);
    }

    public static void Anchor(this Kit kit)
    {
        Pedestal(kit);
        using var _ = kit.At(0, .75f, 0, 0, 0, 8);
        kit.Limb(new(0, .1f, 0), new(0, 1.5f, 0), .1f, .09f, Palette.Navy);
        for (int i = 0; i < 10; i++)
        {
            var (from, to) = (MathF.SinCos(3.35f + i * .28f), MathF.SinCos(3.35f + (i + 1) * .28f));
            kit.Limb(new(.75f * from.Cos, .85f + .75f * from.Sin, 0), new(.75f * to.Cos, .85f + .75f * to.Sin, 0), .09f, .09f, Palette.Navy);
        }
        foreach (int side in Solids.Sides)
            using (kit.At(side * .74f, .72f, 0, 0, 0, side * -20)) kit.Lathe([(.2f, 0), (0, .3f)], 4, Palette.Navy);
        kit.Limb(new(-.42f, 1.28f, 0), new(.42f, 1.28f, 0), .075f, .075f, Palette.Wheat);
        using (kit.At(0, 1.68f, 0, 0, 90)) Ring(kit, .17f, .05f, Palette.Navy);
    }

    static void Ring(Kit kit, float radius, float thickness, Paint paint)
    {
        for (int i = 0; i < 10; i++)
        {
            var (from, to) = (MathF.SinCos(i * MathF.Tau / 10), MathF.SinCos((i + 1) * MathF.Tau / 10));
            kit.Limb(new(radius * from.Cos, 0, radius * from.Sin), new(radius * to.Cos, 0, radius * to.Sin), thickness, thickness, paint, 6);
        }
    }

    /// <summary>A spindle of thread with its shuttle.</summary>
    public static void LoomMonument(this Kit kit)
    {
        Pedestal(kit);
        using var _ = kit.At(0, .75f, 0);
        kit.Lathe([(.55f, 0), (.55f, .14f), (.16f, .16f)], 12, Palette.WoodLight);
        using (kit.At(0, .16f, 0))
            kit.Lathe([(.3f, 0), (.46f, .12f), (.44f, .28f), (.46f, .44f), (.44f, .6f), (.46f, .76f), (.42f, .92f), (.26f, 1.06f)], 12, ring => ring % 2 == 0 ? 0xE97C9B : 0xF5A8BC);
        using (kit.At(0, 1.2f, 0)) kit.Lathe([(.16f, 0), (.5f, .04f), (.5f, .18f), (0, .2f)], 12, Palette.WoodLight);
        kit.Limb(new(-.75f, .5f, .5f), new(.6f, 1.1f, .52f), .05f, .02f, 0xDCE8F1);
    }

    static void Pedestal(Kit kit)
    {
        kit.Box(1.6f, .35f, 1.6f, Palette.Stone, .06f);
        using (kit.At(0, .35f, 0)) kit.Box(1.15f, .4f, 1.15f, Palette.Cream, .05f);
        using (kit.At(0, .44f, .57f)) kit.Box(.6f, .2f, .03f, Palette.Wheat, .01f);
    }

    public static void StarTelescope(this Kit kit)
    {
        Pedestal(kit);
        using (kit.At(0, .75f, 0)) kit.TelescopeOnStand(Palette.Wheat);
        using (kit.At(-.45f, 1.05f, .5f)) kit.Star(.2f, Palette.WheatLight);
    }

    public static void PaperBoats(this Kit kit)
    {
        kit.Lathe([(1.35f, 0), (1.3f, .2f), (1.08f, .2f), (1.05f, .1f), (0, .1f)], 16, ring => ring == 3 ? Palette.Water : Palette.Stone);
        foreach (var (x, z, turn, paint) in (ReadOnlySpan<(float, float, float, int)>)[(-.4f, .3f, 30, Palette.White), (.5f, .1f, -50, 0xFFD9A0), (0, -.5f, 100, 0xF7B9C2)])
            using (kit.At(x, .1f, z, turn)) PaperBoat(kit, .72f, paint);
    }

    static void PaperBoat(Kit kit, float size, Paint paint)
    {
        Vector3 bow = new(size * .8f, size * .42f, 0), stern = new(-size * .8f, size * .42f, 0);
        foreach (int side in Solids.Sides)
        {
            // Almost upright sides: what leans out over the water lies in the dark.
            Vector3 Low(float along) => new(along * size, 0, side * size * .24f);
            kit.Sheet(paint * (side > 0 ? 1 : .94f), Low(-.42f), Low(.42f), bow, new(0, size * .34f, side * size * .27f), stern);
            kit.Sheet(paint * (side > 0 ? .98f : .9f), new(-size * .38f, size * .12f, side * size * .12f), new(size * .38f, size * .12f, side * size * .12f), new(0, size, 0));
        }
    }

    public static void FlowerCart(this Kit kit)
    {
        using (kit.At(0, .42f, 0)) kit.Box(1.5f, .4f, .9f, Palette.Teal, .05f);
        using (kit.At(0, .78f, 0)) kit.Flowers(16, .42f);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(-.25f, .36f, side * .52f, 90)) kit.Wheel(.36f, .1f, Palette.WoodLight);
            kit.Limb(new(.7f, .6f, side * .36f), new(1.35f, .72f, side * .3f), .05f, .04f, Palette.Wood, 6);
        }
        using (kit.At(-.55f, .8f, -.3f)) kit.Limb(new(0, 0, 0), new(0, 1, 0), .04f, .04f, Palette.White, 6);
        using (kit.At(.05f, 1.8f, -.55f)) kit.Awning(1.7f, Palette.Pink, 1, .25f);
    }

    public static void SongClock(this Kit kit)
    {
        kit.Box(.9f, .26f, .9f, Palette.Stone, .05f);
        using (kit.At(0, .26f, 0)) kit.Lathe([(.22f, 0), (.14f, .16f), (.12f, 1.4f), (.2f, 1.5f)], 10, 0x3E8E86);
        using (kit.At(0, 1.75f, 0))
        {
            kit.Box(1, 1, .6f, Palette.Wheat, .08f);
            using (kit.At(0, .5f, .3f)) kit.Clock(.4f);
            using (kit.At(.5f, .5f, 0, 90)) kit.Clock(.26f);
            using (kit.At(0, 1, 0)) kit.Gable(.72f, .5f, .9f, 0x3E8E86, 3, 3, .08f, Palette.White);
            using (kit.At(0, 1.62f, 0)) kit.Ball(.1f, .14f, .1f, Palette.Wheat);
        }
    }

    public static void KiteTree(this Kit kit)
    {
        kit.Oak();
        foreach (var (x, y, z, paint, tail) in (ReadOnlySpan<(float, float, float, int, int)>)
            [(1.2f, 2.6f, 1, Palette.Red, Palette.Wheat), (-1, 3.1f, .9f, Palette.Wheat, Palette.Blue), (.2f, 3.7f, .8f, Palette.Blue, Palette.Pink)])
            using (kit.At(x, y, z, 10, -12, 18))
            {
                kit.Extrude([new(0, .5f), new(.32f, .1f), new(0, -.45f), new(-.32f, .1f)], .04f, paint);
                for (int bow = 0; bow < 3; bow++)
                    using (kit.At(MathF.Sin(bow * 2) * .08f, -.62f - bow * .2f, 0)) kit.Box(.16f, .07f, .04f, tail, 0);
            }
    }

    public static void GlassWhale(this Kit kit)
    {
        kit.Lathe([(1.6f, 0), (1.55f, .2f), (0, .2f)], 16, Palette.Stone);
        using var _ = kit.At(0, .95f, 0, 28);
        kit.Ball(.75f, .68f, 1.1f, (at, facing) => facing.Y < -.25f ? 0xEAF8FA : ((Paint)0x5BB8DC).Mix(0xA9E4F2, Math.Clamp(at.Y + .2f, 0, 1)), 3, smooth: true);
        kit.Limb(new(0, .1f, -.9f), new(0, .62f, -1.55f), .32f, .1f, 0x5BB8DC, 10);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .3f, .78f, -1.66f, side * 34, 0, side * 20)) kit.Ball(.36f, .07f, .17f, 0x5BB8DC, 2, smooth: true);
            using (kit.At(side * .78f, -.2f, .1f, 0, 0, side * -35)) kit.Ball(.34f, .07f, .2f, 0x4BA4CA, 2, smooth: true);
            using (kit.At(side * .56f, .06f, .72f)) kit.Ball(.06f, .08f, .06f, Palette.Ink, 2);
        }
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            kit.Limb(new(0, .62f, .3f), new(cos * .3f, 1.25f, .3f + sin * .3f), .04f, .06f, 0xDDF7FA, 6);
        }
    }

    public static void MoonBridge(this Kit kit, float length = 4.6f, float width = 1.6f)
    {
        const int steps = 12;
        Vector3 Deck(float at) => new((at / steps - .5f) * length, .12f + .95f * MathF.Sin(at / steps * MathF.PI), 0);
        for (int i = 0; i < steps; i++)
        {
            kit.Beam(Deck(i), Deck(i + 1), width, .16f, i % 2 == 0 ? Palette.WoodLight : 0xCF9655);
            foreach (int side in Solids.Sides)
            {
                Vector3 edge = new(0, 0, side * width / 2), rail = edge + new Vector3(0, .62f, 0);
                kit.Beam(Deck(i) + rail, Deck(i + 1) + rail, .1f, .1f, Palette.Red);
                if (i % 2 == 0) kit.Beam(Deck(i) + edge, Deck(i) + rail, .1f, .1f, Palette.Red);
            }
        }
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * length / 2, 0, z * width / 2)) kit.Lathe([(.14f, 0), (.14f, .85f), (.2f, .9f), (0, 1.1f)], 8, ring => ring == 0 ? Palette.Red : Palette.Wheat);
    }

    public static void SignPost(this Kit kit)
    {
        foreach (int side in Solids.Sides)
            using (kit.At(side * .5f, 0, 0)) kit.Box(.14f, 1.25f, .14f, Palette.Wood, .03f);
        using (kit.At(0, .6f, .07f)) kit.Box(1.5f, .75f, .1f, Palette.WoodLight, .04f);
        foreach (var (y, width) in (ReadOnlySpan<(float, float)>)[(.76f, .9f), (1.02f, .6f)])
            using (kit.At(0, y, .12f)) kit.Box(width, .11f, .03f, Palette.WoodDark, .01f);
    }

    /// <summary>An empty lot: sand, posts and a red ribbon.</summary>
    /// <param name="cells">How many cells it is wide.</param>
    public static void Lot(this Kit kit, int cells)
    {
        float half = cells * ModelBaker.UnitsPerCell / 2 - .35f;
        kit.Box(half * 2 + .2f, .05f, half * 2 + .2f, 0xD2B986, .02f);
        foreach (int x in Solids.Sides)
        {
            foreach (int z in Solids.Sides)
                using (kit.At(x * half, 0, z * half)) kit.Box(.15f, .62f, .15f, Palette.WoodLight, .03f);
            kit.Beam(new(x * half, .5f, -half), new(x * half, .5f, half), .04f, .05f, Palette.Red);
            kit.Beam(new(-half, .5f, x * half), new(half, .5f, x * half), .04f, .05f, Palette.Red);
        }
        if (cells >= 2) kit.SignPost();
    }

    /// <summary>Scaffolding around walls that have just begun.</summary>
    public static void BuildingSite(this Kit kit, int cells)
    {
        float half = cells * ModelBaker.UnitsPerCell / 2 - .5f;
        kit.Box(half * 2 + .5f, .06f, half * 2 + .5f, 0xD2B986, .02f);
        using (kit.At(0, .05f, 0)) kit.StoneBase(half * 1.6f, half * 1.5f, .3f);
        for (int row = 0; row < 3; row++)
            using (kit.At(-half * .1f * row, .35f + row * .28f, 0)) kit.Box(half * (1.5f - row * .25f), .27f, half * 1.36f, row % 2 == 0 ? 0xD98A5C : Palette.Brick, .03f);
        for (int i = 0; i <= 3; i++)
        {
            float x = (i / 3f * 2 - 1) * half;
            kit.Limb(new(x, 0, half), new(x, 2.5f, half), .06f, .06f, Palette.WoodLight, 6);
            kit.Limb(new(half, 0, -x), new(half, 2.5f, -x), .06f, .06f, Palette.WoodLight, 6);
        }
        foreach (float y in (ReadOnlySpan<float>)[.95f, 1.95f])
        {
            using (kit.At(0, y, half * .93f)) kit.Box(half * 2.1f, .08f, .42f, Palette.WoodLight, .015f);
            using (kit.At(half * .93f, y, 0)) kit.Box(.42f, .08f, half * 2.1f, Palette.WoodLight, .015f);
        }
        kit.Beam(new(-half, .1f, half + .05f), new(-half / 3, 2.4f, half + .05f), .06f, .06f, Palette.Wood);
        using (kit.At(-half * .7f, .05f, half * .35f)) kit.Sack(.3f);
        using (kit.At(-half * .5f, 1.03f, half * .95f)) kit.Crate(.34f, Palette.Brick);
    }

    /// <summary>One cell of a farm road, flush with its neighbours.</summary>
    /// <param name="level">1 trodden earth, 2 gravel, 3 bricks, 4 flagstones.</param>
    public static void Road(this Kit kit, int level)
    {
        const float half = ModelBaker.UnitsPerCell / 2, height = .055f;
        ReadOnlySpan<int> grounds = [0xD8BE8E, 0xD9CDB4, 0xB9694A, 0xB3A99B];
        Paint ground = grounds[level - 1];
        kit.Flat([new(-half, -half), new(half, -half), new(half, half), new(-half, half)], height, ground);
        if (level >= 3)
        {
            int rows = level == 3 ? 6 : 3, columns = level == 3 ? 3 : 2;
            float depth = half * 2 / rows, width = half * 2 / columns;
            for (int row = 0; row < rows; row++)
            {
                // Joints are shifted in every second row, but never beyond the cell, so that neighbours fit.
                float Joint(int column) => -half + column * width + (column > 0 && column < columns ? row % 2 * width * .18f : 0);
                float back = -half + row * depth;
                for (int column = 0; column < columns; column++)
                {
                    var stone = (level == 3 ? (Paint)0xD98A64 : Palette.Stone) * kit.Random(.93f, 1.06f);
                    var (left, right) = (Joint(column) + .03f, Joint(column + 1) - .03f);
                    kit.Flat([new(left, back + .03f), new(right, back + .03f), new(right, back + depth - .03f), new(left, back + depth - .03f)], height + .012f, stone);
                }
            }
            return;
        }
        for (int i = 0; i < (level == 1 ? 5 : 12); i++)
        {
            Vector2 at = new(kit.Random(-half + .12f, half - .12f), kit.Random(-half + .12f, half - .12f));
            float size = kit.Random(.05f, .1f);
            kit.Flat([.. Outlines.Circle(size, 5).Select(point => point + at)], height + .008f, ground * kit.Random(.86f, 1.1f));
        }
    }

    public static void FencePost(this Kit kit)
    {
        kit.Box(.2f, .78f, .2f, Palette.WoodLight, .04f);
        using (kit.At(0, .78f, 0)) kit.Lathe([(.13f, 0), (0, .08f)], 4, Palette.Wood);
    }

    /// <summary>The rails from one post to the next, a cell apart along x.</summary>
    public static void FenceRail(this Kit kit)
    {
        foreach (float y in (ReadOnlySpan<float>)[.3f, .56f]) kit.Beam(new(0, y, 0), new(ModelBaker.UnitsPerCell, y, 0), .07f, .11f, Palette.WoodLight);
    }
}
