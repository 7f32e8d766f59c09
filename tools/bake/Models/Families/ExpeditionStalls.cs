namespace Corvane.Bake.Models;

/// <summary>Builds the stalls of an expedition: one where lunches are packed, and one for lost property.</summary>
/// <remarks>Both stand on y = 0 and face +z. A farm cell is 1.65 units wide.</remarks>
static class ExpeditionStalls
{
    /// <summary>The height of the trodden ground on which the goods around the counters stand.</summary>
    const float Ground = .03f;

    /// <summary>The height of the back edge of the awnings, a little above the posts that carry them.</summary>
    const float AwningHeight = BackPosts + .09f, BackPosts = 2.15f;

    /// <summary>Builds a stall where lunches are packed.</summary>
    public static void LunchTable(this Kit kit)
    {
        kit.TroddenGround(1.7f, 1.55f);
        Posts(kit, 1.2f, .78f, frontHeight: 1.8f, thickness: .11f);
        using (kit.At(0, AwningHeight, -1.1f)) kit.Awning(2.8f, Palette.Blue, reach: 1.95f, drop: .5f);
        using (kit.At(0, 0, .1f)) Table(kit);
        using (kit.At(1.35f, Ground, 1.05f, yaw: 15)) Wares.FruitCrate(kit);
        using (kit.At(-1.3f, Ground, 1.05f)) Stool(kit);
    }

    /// <summary>Builds a stall for lost property, with a counter and a shelf.</summary>
    public static void LostProperty(this Kit kit)
    {
        kit.TroddenGround(1.72f, 1.55f);
        Posts(kit, 1.25f, .72f, frontHeight: 1.78f, thickness: .12f);
        using (kit.At(0, AwningHeight, -1.06f)) kit.Awning(2.9f, Palette.Honey, reach: 1.9f, drop: .5f);
        using (kit.At(0, 0, .25f)) Counter(kit);
        using (kit.At(0, 1.02f, -.86f)) Shelf(kit);
        using (kit.At(1.42f, Ground, .95f, yaw: 30)) kit.Barrel(.26f);
        FoldedUmbrella(kit, 1.36f, -10, Palette.Purple);
        FoldedUmbrella(kit, 1.46f, 8, Palette.Leaf);
    }

    /// <summary>Builds the four posts that carry an awning. It slopes towards the front, so the posts there are shorter.</summary>
    /// <param name="halfWidth">Half the distance between the left and the right posts.</param>
    /// <param name="halfDepth">Half the distance between the front and the back posts.</param>
    static void Posts(Kit kit, float halfWidth, float halfDepth, float frontHeight, float thickness)
    {
        const float middle = -.2f;
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * halfWidth, 0, z * halfDepth + middle))
                    kit.Box(thickness, z < 0 ? BackPosts : frontHeight, thickness, Palette.Wood, .02f);
    }

    /// <summary>Builds the table with three packed lunches, a loaf and a pot.</summary>
    static void Table(Kit kit)
    {
        kit.Box(2.2f, .76f, .85f, Palette.WoodLight);
        Tablecloth(kit);
        PackedLunch(kit, -.8f, .2f, Palette.Red);
        PackedLunch(kit, -.45f, -.1f, Palette.Wheat);
        PackedLunch(kit, -.1f, .22f, Palette.Red);
        using (kit.At(.35f, .9f, .12f, yaw: 25, scale: .5f)) Emblems.Loaf(kit);
        using (kit.At(.82f, 1, -.05f, scale: .72f)) Emblems.Pot(kit);
    }

    /// <summary>Builds a striped cloth that covers the top of the table and hangs down at its front.</summary>
    static void Tablecloth(Kit kit)
    {
        const float stripe = .31f;
        Stripes(.74f, 0, height: .05f, depth: .95f);
        Stripes(.5f, .455f, height: .28f, depth: .03f);

        void Stripes(float y, float z, float height, float depth)
        {
            for (int i = 0; i < 7; i++)
                using (kit.At(-.93f + i * stripe, y, z))
                    kit.Box(stripe, height, depth, i % 2 == 0 ? Palette.White : Palette.Blue, 0);
        }
    }

    /// <summary>Builds a lunch on the table, packed in a cloth with a knot.</summary>
    static void PackedLunch(Kit kit, float x, float z, Paint cloth)
    {
        using var _ = kit.At(x, .79f, z);
        kit.Box(.28f, .17f, .24f, cloth, .05f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .05f, .16f, 0, roll: side * -50)) kit.Lathe([(.03f, 0), (.06f, .12f), (0, .13f)], 5, cloth.Lighter(.2f));
    }

    static void Stool(Kit kit)
    {
        kit.Lathe([(.3f, 0), (.26f, .08f), (.1f, .1f), (.08f, .4f), (.3f, .44f)], 9, Palette.Wood);
        kit.Lathe([(.3f, .44f), (.3f, .52f), (0, .53f)], 9, Palette.Red);
    }

    /// <summary>Builds the counter, with a bell, boots and a pot on it.</summary>
    static void Counter(Kit kit)
    {
        const float height = .8f, boardHeight = .09f, top = height + boardHeight, depth = .62f;
        kit.Box(2.6f, height, depth, Palette.WoodLight);
        using (kit.At(0, height, 0)) kit.Box(2.75f, boardHeight, .78f, Palette.Plank, .03f);
        // The front is decorated with two panels and a disc.
        foreach (int side in Solids.Sides)
            using (kit.At(side * .8f, .12f, depth / 2)) kit.Box(.7f, .54f, .03f, Palette.Teal, .02f);
        using (kit.At(0, .38f, .35f, pitch: 90)) kit.Lathe([(.26f, 0), (.24f, .04f), (0, .05f)], 10, Palette.Wheat);

        using (kit.At(-.95f, top, .05f)) Bell(kit);
        using (kit.At(.95f, top, 0, yaw: 20, scale: .62f)) LostThings.Boot(kit, Palette.Red);
        using (kit.At(.42f, top, 0, yaw: 60, scale: .62f)) LostThings.Boot(kit, Palette.Teal);
        using (kit.At(-.35f, top, .02f, yaw: -20, scale: .5f)) LostThings.Pot(kit, Palette.Rose);
    }

    static void Bell(Kit kit) => kit.Lathe([(.17f, 0), (.15f, .05f), (.1f, .13f), (0, .16f)], 9, Palette.Wheat);

    /// <summary>Builds the shelf at the back, with a crate, a hat and a ball on it.</summary>
    static void Shelf(Kit kit)
    {
        const float top = .08f, ball = .14f;
        kit.Box(2.4f, top, .3f, Palette.Wood, .02f);
        using (kit.At(-.7f, top, 0)) kit.Crate(.34f);
        using (kit.At(.1f, top, 0)) kit.StrawHat(.24f);
        using (kit.At(.75f, top + ball, 0)) kit.Ball(ball, ball, ball, Palette.Blue, smooth: true);
    }

    /// <summary>Builds a closed umbrella that stands in the barrel next to the counter.</summary>
    /// <param name="lean">How far the umbrella leans to the left, in degrees.</param>
    static void FoldedUmbrella(Kit kit, float x, float lean, Paint cloth)
    {
        using var _ = kit.At(x, .35f, .95f, yaw: 20, roll: lean);
        kit.Lathe([(.03f, 0), (.1f, .5f), (.03f, .62f)], 6, cloth);
        kit.Lathe([(.03f, .62f), (.025f, .85f), (0, .87f)], 6, Palette.Wood);
    }
}
