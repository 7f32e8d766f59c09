namespace Corvane.Bake.Models;

/// <summary>Builds the pier of the hydroplanes, and jetties for boats.</summary>
/// <remarks>The water is below y = 0. A farm cell is 1.65 units wide.</remarks>
static class Piers
{
    /// <summary>Builds the pier of the hydroplanes.</summary>
    public static void Pier(this Kit kit)
    {
        const float deck = .12f;
        using (kit.At(-.9f, deck, .9f)) kit.Planks(1.3f, 6.2f);
        // Each further hydroplane has a berth of its own. The game hides those that aren't built yet.
        Berth("stage2", x: -2.6f, z: 2.8f, length: 2.2f);
        Berth("stage3", x: -3.9f, z: .9f, length: 4.7f);
        using (kit.At(-1.2f, .1f, -1.6f)) Office(kit);

        // Builds a narrow deck that leads from the pier to the left.
        void Berth(string part, float x, float z, float length)
        {
            using var berth = kit.Part(part, x, deck, z);
            using var across = kit.At(0, 0, 0, yaw: 90);
            kit.Planks(.9f, length);
        }
    }

    /// <summary>Builds a striped wind sock on a pole. It stands on the current position, and the wind blows towards +x.</summary>
    public static void WindSock(this Kit kit)
    {
        kit.Limb(new(0, 0, 0), new(0, 1.3f, 0), .035f, .035f, Palette.White, 6);
        for (int ring = 0; ring < 4; ring++)
        {
            // Each ring begins where the previous one ends. It hangs a little lower and is narrower.
            float x = ring * .2f, drop = ring * .03f, taper = ring * .02f;
            Vector3 start = new(.06f + x, 1.25f - drop, 0), end = new(.24f + x, 1.22f - drop, 0);
            kit.Limb(start, end, .14f - taper, .13f - taper, ring % 2 == 0 ? Palette.Red : Palette.White, 8);
        }
    }

    /// <summary>Builds a short jetty for small boats.</summary>
    public static void Jetty(this Kit kit)
    {
        using var dry = kit.At(0, .1f, 0);
        kit.Planks(1.3f, 5);
    }

    /// <summary>Builds a deck of planks on posts. It lies on the current position, and its length is along z.</summary>
    public static void Planks(this Kit kit, float width, float length)
    {
        const float smallestPlank = .31f;
        int planks = (int)(length / smallestPlank);
        for (int i = 0; i < planks; i++)
        {
            float z = ((i + .5f) / planks - .5f) * length, depth = length / planks;
            // The planks have small gaps between them.
            using (kit.At(0, 0, z)) kit.Box(width, .12f, depth * .94f, (Paint)Palette.WoodLight * kit.Random(.92f, 1.05f), .015f);
        }
        // The posts reach far below the deck, and end above it.
        const int postsPerSide = 4;
        for (int i = 0; i < postsPerSide; i++)
            foreach (int side in Solids.Sides)
            {
                float x = side * width * .48f, z = (i / (postsPerSide - 1f) - .5f) * length * .9f;
                using (kit.At(x, -.7f, z)) kit.Lathe([(.12f, 0), (.12f, 1.05f), (0, 1.08f)], 7, Palette.Wood);
            }
    }

    /// <summary>Builds the house on the pier, with a wind sock and a lamp on its roof.</summary>
    static void Office(Kit kit)
    {
        const float width = 1.9f, depth = 1.6f;
        kit.Box(width, 1.4f, depth, Palette.Sky);
        using (kit.At(0, 1.36f, 0, yaw: 90))
        {
            kit.GableWalls(.88f, depth, .62f, Palette.Sky);
            kit.Gable(1.1f, .75f, 2.2f, Palette.White, rows: 5, columns: 5, trim: Palette.Red);
        }
        using (kit.At(.25f, 0, depth / 2)) kit.Door(.62f, 1.1f, Palette.White, Palette.Red);
        using (kit.At(-.5f, .55f, depth / 2)) kit.Window(.38f, .4f, Palette.White);
        using (kit.Part("windSock", .7f, 1.9f, -.3f)) kit.WindSock();
        // The game adds light to this part.
        using (kit.Part("lamp", -.8f, 2.05f, 0))
        {
            kit.Limb(new(0, 0, 0), new(0, .34f, 0), .04f, .04f, Palette.Ink, 6);
            using (kit.At(0, .44f, 0)) kit.Ball(.13f, .15f, .13f, Palette.Wheat, 2, smooth: true);
        }
    }
}
