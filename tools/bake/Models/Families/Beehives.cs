namespace Corvane.Bake.Models;

/// <summary>Builds the farm's apiary: beehives on benches among flowers.</summary>
static class Beehives
{
    /// <summary>Builds the apiary on a square of grass. It stands on y = 0 and faces +z.</summary>
    public static void Apiary(this Kit kit)
    {
        kit.Box(4.6f, .06f, 4.6f, 0x9CC65A, .03f);
        Hive(kit, -1.25f, -1, Palette.Wheat);
        Hive(kit, 1.15f, -1.15f, 0x8CC4E8);
        Hive(kit, -.95f, 1.05f, 0xF4A7B0);
        Hive(kit, 1.3f, .95f, Palette.Wheat);
        // The flowers grow in two rows, in front of the hives and between them.
        for (int i = 0; i < 14; i++)
            using (kit.At(kit.Random(-2.1f, 2.1f), .05f, i % 2 == 0 ? kit.Random(1.6f, 2.2f) : kit.Random(-.2f, .2f))) kit.Flower(i);
    }

    /// <summary>Builds a striped hive of straw on a bench.</summary>
    static void Hive(Kit kit, float x, float z, Paint paint)
    {
        const float bench = .26f, hive = .35f;
        using var _ = kit.At(x, .05f, z, yaw: kit.Random(-14, 14));
        foreach (int leg in Solids.Sides)
            using (kit.At(leg * .42f, 0, 0)) kit.Box(.14f, bench, .7f, Palette.Wood, .02f);
        using (kit.At(0, bench, 0)) kit.Box(1.25f, .09f, 1, Palette.WoodLight, .02f);
        using (kit.At(0, hive, 0))
        {
            kit.Lathe([
                (.5f, 0), (.56f, .15f), (.54f, .32f), (.56f, .34f), (.52f, .52f),
                (.54f, .54f), (.42f, .74f), (.44f, .76f), (.26f, .92f), (0, 1)
            ], 12, ring => ring % 2 == 0 ? paint : paint.Lighter(.35f));
            // This is the entrance for the bees.
            using (kit.At(0, .1f, .5f)) kit.Extrude(Outlines.Arch(.24f, .2f, 5), .14f, Palette.WoodDark);
        }
    }
}
