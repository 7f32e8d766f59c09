namespace Corvane.Bake.Models;

/// <summary>Builds decorations for the farm and the town.</summary>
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
            for (int straw = 0; straw < 4; straw++)
                kit.Limb(new(side * .52f, 1.06f, 0), new(side * .7f, .96f + straw * .06f, straw * .05f - .08f), .02f, .01f, Palette.Wheat, 4);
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
        kit.Lathe([
            (radius * .6f, -.02f), (radius, -.04f), (radius * 1.02f, 0), (radius * .62f, .05f),
            (radius * .58f, radius * .35f), (radius * .4f, radius * .5f), (0, radius * .54f)
        ], 14, ring => ring == 3 ? Palette.Red : ring % 2 == 0 ? Palette.Straw : 0xF5D68A, 35);

    public static void FlowerBed(this Kit kit)
    {
        kit.Box(3, .2f, 3, Palette.Stone, .06f);
        using (kit.At(0, .14f, 0)) kit.Box(2.66f, .1f, 2.66f, Palette.Soil, .02f);
        for (int x = 0; x < 6; x++)
            for (int z = 0; z < 6; z++)
                using (kit.At(-1.1f + x * .44f + kit.Random(-.06f, .06f), .22f, -1.1f + z * .44f + kit.Random(-.06f, .06f)))
                {
                    if ((x + z) % 2 == 0) kit.Ball(.15f, .1f, .15f, Palette.Leaf, 0);
                    // The colours of the flowers form rings.
                    kit.Flower(Math.Max(Math.Abs(x * 2 - 5), Math.Abs(z * 2 - 5)) / 2);
                }
    }

    public static void DuckPond(this Kit kit)
    {
        kit.Lathe([(2.35f, 0), (2.28f, .16f), (1.95f, .16f), (1.9f, .05f), (0, .05f)], 20,
            ring => ring == 3 ? Palette.Water : ring == 2 ? 0xA5E6EE : Palette.Stone);
        for (int i = 0; i < 20; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 20);
            using (kit.At(cos * 2.12f, .06f, sin * 2.12f, -i * 18))
                kit.Box(.3f, kit.Random(.12f, .2f), .5f, ((Paint)Palette.StoneDark).Mix(Palette.Stone, kit.Random(.2f, 1)), .05f);
        }
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-.9f, .6f), (-1.2f, .1f), (.9f, -1)])
            using (kit.At(x, .06f, z)) kit.Lathe([(.28f, 0), (.26f, .03f), (0, .03f)], 8, Palette.Leaf);
        using (kit.At(-.9f, .1f, .6f)) kit.Lathe([(.04f, 0), (.14f, .12f), (0, .1f)], 6, Palette.Pink);
        using (kit.At(-1.3f, .1f, -1.1f, scale: .7f)) kit.Reeds();
        using (kit.At(.35f, .1f, .3f, 30, scale: .8f)) Birds.SwimmingDuck(kit);
        using (kit.At(1.05f, .1f, .75f, 60, scale: .45f)) Birds.SwimmingDuck(kit);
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
        using (kit.At(0, 2.2f, 0)) kit.LanternHead();
    }

    public static void LanternHead(this Kit kit)
    {
        kit.Lathe([(.2f, 0), (.34f, .3f), (.3f, .62f)], 8, ring => ring == 0 ? 0xFFC850 : 0xFFE28A);
        kit.Lathe([(.42f, .6f), (.4f, .66f), (.2f, .86f), (0, 1)], 8, Palette.BarnRed);
        using (kit.At(0, .98f, 0)) kit.Ball(.06f, .08f, .06f, Palette.Wheat);
    }

    public static void Well(this Kit kit)
    {
        kit.Lathe([(1, 0), (1, .3f), (1, .6f), (1.04f, .86f), (.74f, .88f), (.74f, .6f), (0, .6f)], 12,
            ring => ring > 4 ? Palette.Water : ring % 2 == 0 ? Palette.Stone : 0xB3A99B);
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
        using (kit.At(0, .14f, 0))
            kit.Lathe([(.42f, 0), (.3f, 1.25f), (.36f, 1.3f), (.24f, 1.6f), (0, 1.72f)], 8, ring => ring == 0 ? Palette.Cream : Palette.Sky);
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
        // There is a red and white cloth on the table, with lunch on it.
        for (int i = 0; i < 5; i++)
            using (kit.At(-.56f + i * .28f, .86f, 0)) kit.Box(.28f, .015f, 1.02f, i % 2 == 0 ? Palette.Red : Palette.White, 0);
        using (kit.At(-.3f, .98f, .1f, 30, scale: .45f)) Emblems.Loaf(kit);
        using (kit.At(.3f, 1.03f, -.15f, scale: .5f)) Emblems.Bottle(kit);
        using (kit.At(.25f, .9f, .28f)) FruitTrees.Fruit(kit, Palette.Apple);
    }

    public static void StarGazebo(this Kit kit)
    {
        kit.Lathe([(2.25f, 0), (2.2f, .26f), (0, .26f)], 8, Palette.Stone);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 8);
            var (sinNext, cosNext) = MathF.SinCos((i + 1.5f) * MathF.Tau / 8);
            using (kit.At(cos * 1.85f, .26f, sin * 1.85f)) kit.Lathe([(.13f, 0), (.1f, .1f), (.1f, 2), (.16f, 2.1f)], 8, Palette.White);
            if (i == 1) continue; // The entrance.
            foreach (float y in (ReadOnlySpan<float>)[.5f, .85f])
                kit.Beam(new(cos * 1.85f, y, sin * 1.85f), new(cosNext * 1.85f, y, sinNext * 1.85f), .07f, .08f, Palette.White);
        }
        using (kit.At(0, 2.34f, 0))
            kit.Lathe([(2.2f, 0), (2.25f, .1f), (1.5f, .62f), (.7f, 1.05f), (.2f, 1.5f), (0, 1.55f)], 8,
                ring => ring == 0 ? Palette.White : ((Paint)0x4C62B0) * (.94f + ring * .05f));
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
        [.. Enumerable.Range(0, 10)
            .Select(i => (Turn: MathF.SinCos(i * MathF.PI / 5), Length: i % 2 == 0 ? radius : radius * .48f))
            .Select(point => new Vector2(point.Turn.Sin, point.Turn.Cos) * point.Length)],
        radius * .3f, paint, paint * .85f);
}
