namespace Corvane.Bake.Models;

/// <summary>Builds benches for gardens and parks.</summary>
/// <remarks>The models stand on y = 0, with their middle at x = z = 0, and face +z. A farm cell is 1.65 units wide.</remarks>
static class Benches
{
    /// <summary>Builds a bench with three slats in the seat and three in its back. It is 1.45 units wide.</summary>
    /// <param name="paint">The colour of the slats.</param>
    public static void Bench(this Kit kit, Paint paint)
    {
        const float width = 1.45f, seat = .42f, legX = .58f;
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * legX, 0, 0)) kit.Box(.1f, seat, .5f, Palette.Iron, .02f);
            kit.Beam(new(side * legX, .4f, -.2f), new(side * legX, .98f, -.3f), .1f, .08f, Palette.Iron);
        }
        for (int slat = 0; slat < 3; slat++)
        {
            using (kit.At(0, seat, -.14f + slat * .17f)) kit.Box(width, .07f, .14f, paint, .015f);
            // The back leans backwards.
            using (kit.At(0, .56f + slat * .15f, -.22f - slat * .025f)) kit.Box(width, .12f, .06f, paint, .015f);
        }
    }

    /// <summary>Builds a table with a bench on both sides. A cloth and a lunch are on the table.</summary>
    public static void PicnicTable(this Kit kit)
    {
        const float width = 2.2f;
        for (int plank = 0; plank < 4; plank++)
            using (kit.At(0, .78f, -.39f + plank * .26f)) kit.Box(width, .08f, .24f, Palette.WoodLight, .015f);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(0, .42f, side * .95f)) kit.Box(width, .08f, .36f, Palette.WoodLight, .015f);
            TableLegs(kit, side * .8f);
        }
        Tablecloth(kit);
        using (kit.At(-.3f, .98f, .1f, yaw: 30, scale: .45f)) Emblems.Loaf(kit);
        using (kit.At(.3f, 1.03f, -.15f, scale: .5f)) Emblems.Bottle(kit);
        using (kit.At(.25f, .9f, .28f)) FruitTrees.Fruit(kit, Palette.Apple);
    }

    /// <summary>Builds the two legs at one end of the table, and the beam that carries the ends of both benches.</summary>
    static void TableLegs(Kit kit, float x)
    {
        kit.Beam(new(x, 0, -.85f), new(x, .8f, -.25f), .1f, .1f, Palette.Wood);
        kit.Beam(new(x, 0, .85f), new(x, .8f, .25f), .1f, .1f, Palette.Wood);
        kit.Beam(new(x, .4f, -.95f), new(x, .4f, .95f), .08f, .1f, Palette.Wood);
    }

    /// <summary>Builds a cloth with red and white stripes.</summary>
    static void Tablecloth(Kit kit)
    {
        const float stripe = .28f;
        for (int i = 0; i < 5; i++)
            using (kit.At(-.56f + i * stripe, .86f, 0)) kit.Box(stripe, .015f, 1.02f, i % 2 == 0 ? Palette.Red : Palette.White, 0);
    }
}
