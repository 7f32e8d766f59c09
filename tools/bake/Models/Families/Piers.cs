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
        // Each further hydroplane has a jetty of its own. The game hides those that aren't built yet.
        Jetty("stage2", -2.6f, 2.8f, 2.2f);
        Jetty("stage3", -3.9f, .9f, 4.7f);
        using (kit.At(-1.2f, .1f, -1.6f)) Office(kit);

        void Jetty(string part, float x, float z, float length)
        {
            using var jetty = kit.Part(part, x, deck, z);
            using var across = kit.At(0, 0, 0, yaw: 90);
            kit.Planks(.9f, length);
        }
    }

    /// <summary>Builds a striped wind sock on a pole. It stands on the current position, and the wind blows towards +x.</summary>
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

    /// <summary>Builds a deck of planks on posts. It lies on the current position, and its length is along z.</summary>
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
