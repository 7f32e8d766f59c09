namespace Corvane.Bake.Models;

/// <summary>What the scenes of the story need besides people.</summary>
static class StoryProps
{
    /// <summary>A paper lantern on a small raft.</summary>
    public static void FloatingLantern(this Kit kit)
    {
        kit.Box(.5f, .07f, .5f, Palette.WoodLight, .02f);
        using var _ = kit.At(0, .07f, 0);
        kit.Box(.3f, .4f, .3f, 0xFFD27A, .03f);
        foreach (var (x, z) in new[] { (-1, -1), (-1, 1), (1, -1), (1, 1) })
            using (kit.At(x * .15f, 0, z * .15f)) kit.Box(.035f, .43f, .035f, Palette.Wood, 0);
        using (kit.At(0, .41f, 0)) kit.Box(.34f, .035f, .34f, Palette.Wood, .01f);
    }

    /// <summary>An old trunk, half open, with letters in it.</summary>
    public static void SeaChest(this Kit kit)
    {
        kit.Box(.95f, .42f, .58f, 0x8A5A3A, .03f);
        foreach (float x in new[] { -.34f, .34f })
            using (kit.At(x, 0, 0)) kit.Box(.1f, .44f, .61f, Palette.Iron, .01f);
        using (kit.At(0, .2f, .3f)) kit.Box(.14f, .16f, .04f, Palette.Wheat, .01f);
        // The letters stand in it as in a box of cards.
        for (int i = 0; i < 7; i++)
            using (kit.At(-.3f + i * .1f, .34f, .02f + i % 2 * .05f, 76 + i * 5)) kit.Box(.34f, .2f + i % 3 * .03f, .02f, i % 3 == 1 ? 0xFBE8C4 : Palette.White, 0);
        using (kit.At(0, .42f, -.29f, 0, -58))
        using (kit.At(0, 0, .29f))
        {
            kit.Box(.97f, .12f, .6f, 0x9C6A45, .04f);
            foreach (float x in new[] { -.34f, .34f })
                using (kit.At(x, 0, 0)) kit.Box(.1f, .135f, .62f, Palette.Iron, .01f);
        }
    }
}
