/*
 * Piles up small displays of goods from simple shapes. The methods don't depend on one another,
 * and each leaves the kit at the position where it found it, because the scopes of kit.At end with
 * their using statements.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds goods that lie in front of shops or on beaches.</summary>
static class Wares
{
    public static void Salt(Kit kit)
    {
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(0, 0, .42f), (.5f, .1f, .3f), (.1f, .45f, .26f)])
            using (kit.At(x, 0, z)) kit.Lathe([(size, 0), (size * .62f, size * .7f), (0, size * 1.25f)], 8, ring => ring == 0 ? 0xF2F6F8 : 0xFFFFFF);
    }

    public static void Pods(Kit kit, Paint paint)
    {
        // i / 3 is an integer division, so the six pods form two layers of three. i % 2 gives the
        // two pods of a column different depths: pod 0 lies at z = 0, and pod 3 above it at z =
        // .26.
        for (int i = 0; i < 6; i++)
            using (kit.At(i % 3 * .32f - .3f, .12f + i / 3 * .2f, i % 2 * .26f, i * 50))
                kit.Ball(.14f, .13f, .24f, paint * (i % 2 == 0 ? 1 : .8f), 2, smooth: true);
    }

    public static void Starfish(Kit kit)
    {
        foreach (var (x, z, size, paint) in (ReadOnlySpan<(float, float, float, int)>)
            [(0, .1f, .42f, Palette.Orange), (.6f, .1f, .28f, Palette.Rose), (.2f, .6f, .24f, Palette.Wheat)])
            using (kit.At(x, .06f, z, x * 40, -80)) kit.Star(size, paint);
    }

    public static void Baguettes(Kit kit)
    {
        kit.Box(.7f, .5f, .5f, Palette.WoodLight);
        // The anchors are at the height of the box, and the loaves begin .1 below them. The last
        // angle fans them out from -16 to 16 degrees.
        for (int i = 0; i < 5; i++)
            using (kit.At(-.2f + i * .1f, .5f, i % 2 * .12f - .06f, 0, -12, i * 8 - 16))
                kit.Limb(new(0, -.1f, 0), new(0, .42f, 0), .055f, .055f, Palette.WheatDark, 6);
    }

    public static void FruitCrate(Kit kit)
    {
        kit.Box(.75f, .4f, .55f, Palette.WoodLight);
        for (int i = 0; i < 8; i++)
            using (kit.At(-.25f + i % 4 * .17f, .42f, i / 4 * .24f - .12f))
                kit.Ball(.12f, .12f, .12f, i % 3 == 0 ? Palette.Orange : Palette.Apple, 1, smooth: true);
    }

    public static void ClothRolls(Kit kit)
    {
        int[] paints = [Palette.Rose, Palette.Blue, Palette.Wheat];
        // i also indexes the paints, so the number of rolls can't exceed their length.
        for (int i = 0; i < 3; i++)
            using (kit.At(-.2f + i * .22f, 0, i % 2 * .12f, 0, -6, i * 5 - 5))
                kit.Lathe([(.12f, 0), (.12f, .9f), (.05f, .9f), (0, .88f)], 8, ring => ring == 0 ? paints[i] : Palette.White);
    }
}
