namespace Corvane.Bake.Models;

/// <summary>Builds a scarecrow, and its hat.</summary>
/// <remarks>The scarecrow stands on y = 0 and faces +z. A farm cell is 1.65 units wide.</remarks>
static class Scarecrows
{
    /// <summary>The height of the shoulders.</summary>
    const float Shoulders = 1.1f;

    public static void Scarecrow(this Kit kit)
    {
        // A pole and a crossbar carry everything else.
        kit.Limb(new(0, 0, 0), new(0, 1.5f, 0), .06f, .05f, Palette.Wood, 6);
        kit.Limb(new(-.62f, Shoulders, 0), new(.62f, Shoulders, 0), .05f, .05f, Palette.Wood, 6);
        // These are the upper part of the trousers and the shirt.
        using (kit.At(0, .62f, 0)) kit.Lathe([(.3f, 0), (.28f, .3f), (.2f, .56f), (.1f, .62f)], 10, ring => ring == 0 ? Palette.Denim : Palette.Red, 40);
        foreach (int side in Solids.Sides) Arm(kit, side);
        using (kit.At(0, 1.48f, 0)) Head(kit);
    }

    /// <summary>Builds a straw hat with a red ribbon. The brim is at the current position.</summary>
    /// <param name="radius">The radius of the brim.</param>
    public static void StrawHat(this Kit kit, float radius)
    {
        const int ribbon = 3;
        kit.Lathe([
            (radius * .6f, -.02f), (radius, -.04f), (radius * 1.02f, 0), (radius * .62f, .05f),
            (radius * .58f, radius * .35f), (radius * .4f, radius * .5f), (0, radius * .54f)
        ], 14, ring => ring == ribbon ? Palette.Red : ring % 2 == 0 ? Palette.Straw : 0xF5D68A, 35);
    }

    /// <summary>Builds a sleeve with four straws that stick out.</summary>
    static void Arm(Kit kit, int side)
    {
        kit.Limb(new(side * .16f, Shoulders, 0), new(side * .48f, 1.06f, 0), .1f, .12f, Palette.Red);
        for (int straw = 0; straw < 4; straw++)
            kit.Limb(new(side * .52f, 1.06f, 0), new(side * .7f, .96f + straw * .06f, straw * .05f - .08f), .02f, .01f, Palette.Wheat, 4);
    }

    /// <summary>Builds the head with two eyes, a carrot as its nose, and a hat.</summary>
    static void Head(Kit kit)
    {
        kit.Ball(.25f, .24f, .24f, 0xF0D9A0, 2, smooth: true);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .09f, .04f, .22f)) kit.Ball(.035f, .04f, .02f, Palette.Ink);
        using (kit.At(0, -.03f, .24f, pitch: 90)) kit.Lathe([(.04f, 0), (0, .14f)], 6, Palette.Orange);
        using (kit.At(0, .16f, 0, pitch: -6)) kit.StrawHat(.38f);
    }
}
