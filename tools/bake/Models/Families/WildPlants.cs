/*
 * Lists the wild plants with their sizes and the functions that build them. The entries of All
 * hold only delegates, so no geometry is made until a caller passes a kit to Build. The private
 * methods are extensions of Kit that several entries share with different numbers and paints, so a
 * change to one of them can affect several plants. Positions, angles and shades vary through
 * kit.Random.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds wild plants. The game draws thousands of them, so it shows them as sprites instead of models.</summary>
static class WildPlants
{
    /// <summary>A wild plant.</summary>
    /// <param name="Cells">The width and the height that the sprite covers, in farm cells.</param>
    public sealed record Plant(string Name, float Cells, Action<Kit> Build);

    /// <summary>
    /// The sizes are given by hand and aren't measured from the models, so a plant that grows also
    /// needs a new value here.
    /// </summary>
    public static IReadOnlyList<Plant> All { get; } =
    [
        new("wildGrass1", .42f, kit => kit.Tuft(5, .13f, .34f)),
        new("wildGrass2", .42f, kit => kit.Tuft(7, .2f, .28f)),
        new("wildGrass3", .42f, kit => kit.Tuft(4, .1f, .42f)),
        new("wildStalks1", .85f, kit => kit.Tuft(13, .34f, .85f)),
        new("wildStalks2", .85f, kit => { kit.Tuft(11, .3f, .7f); kit.Ears(4); }),
        new("wildDaisy", .5f, kit => kit.Blossoms(5, Palette.White, Palette.Wheat)),
        new("wildButtercup", .5f, kit => kit.Blossoms(6, Palette.Wheat, Palette.Honey)),
        new("wildPoppy", .5f, kit => kit.Blossoms(3, 0xF0705A, Palette.Ink)),
        new("wildBell", .5f, kit => kit.Blossoms(5, Palette.Purple, Palette.WheatLight)),
        new("wildFern", .9f, kit => kit.Fern()),
        new("wildShrub", 1.05f, kit => { using (kit.At(0, 0, 0, scale: .75f)) kit.BushGroup(); }),
        new("wildSapling", 1.25f, kit => { using (kit.At(0, 0, 0, scale: .5f)) kit.Pine(); }),
        new("wildMushroom", .5f, kit => kit.Mushrooms()),
        new("wildLily", .8f, kit => kit.Lilies()),
        new("wildPebbles", .6f, kit => kit.Pebbles(Palette.Stone)),
        new("wildShells", .45f, kit => kit.Pebbles(0xFFE9D6)),
    ];

    static void Tuft(this Kit kit, int blades, float radius, float height)
    {
        for (int i = 0; i < blades; i++)
        {
            // Steps of 2.4 radians, close to the golden angle, keep blades from lining up, and the
            // square root spreads them evenly over the disc. With 5 blades and a radius of .13,
            // the distances run from .04 to .12.
            float turn = i * 2.4f, distance = radius * MathF.Sqrt((i + .5f) / blades), own = height * kit.Random(.7f, 1);
            using (kit.At(distance * MathF.Cos(turn), 0, distance * MathF.Sin(turn), kit.Random(0, 360), kit.Random(8, 26)))
                kit.Lathe([(.05f, 0), (.04f, own * .5f), (0, own)], 3, ring => ((Paint)0x64A244).Mix(0x98CE5A, ring * .45f + kit.Random(0, .2f)));
        }
    }

    static void Ears(this Kit kit, int count)
    {
        // The ears are placed independently of the blades. Their height of .62 suits the stalks of
        // "wildStalks2", which are .49 to .7 long before they tilt, so both should change
        // together.
        for (int i = 0; i < count; i++)
            using (kit.At(kit.Random(-.25f, .25f), .62f, kit.Random(-.25f, .25f), 0, kit.Random(-12, 12)))
                kit.Lathe([(.02f, 0), (.055f, .08f), (.05f, .2f), (0, .3f)], 5, 0xD9C47A);
    }

    static void Blossoms(this Kit kit, int count, Paint petals, Paint middle)
    {
        for (int i = 0; i < count; i++)
        {
            // This is the same spiral as in Tuft, but the .3 moves the first blossom closer to the
            // middle: with 5 blossoms, to a distance of .06.
            float turn = i * 2.4f, distance = .26f * MathF.Sqrt((i + .3f) / count), height = kit.Random(.2f, .36f);
            using (kit.At(distance * MathF.Cos(turn), 0, distance * MathF.Sin(turn)))
            {
                kit.Beam(default, new(0, height, 0), .026f, .026f, 0x7DB552);
                // The blossom is tilted at the top of the stem, so the stem itself stays upright.
                using (kit.At(0, height, 0, kit.Random(0, 90), kit.Random(4, 18)))
                {
                    kit.Lathe([(.04f, -.03f), (.13f, .03f), (.05f, .06f)], 5, petals);
                    using (kit.At(0, .04f, 0)) kit.Ball(.04f, .03f, .04f, middle, 0);
                }
            }
        }
    }

    static void Fern(this Kit kit)
    {
        // Nine steps of 40 degrees close the circle. The random turn of up to 8 degrees leaves at
        // least 24 between neighbours, and the three tilts of 52, 61 and 70 degrees keep the
        // fronds from forming a flat cone.
        for (int i = 0; i < 9; i++)
            using (kit.At(0, .02f, 0, i * 40 + kit.Random(-8, 8), 52 + i % 3 * 9))
                kit.Lathe([(.02f, 0), (.1f, .22f), (.07f, .5f), (0, .78f)], 3, ring => ((Paint)0x3F8F45).Mix(0x86C250, ring * .4f));
    }

    static void Mushrooms(this Kit kit)
    {
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-.08f, 0, 1), (.14f, .1f, .7f), (.03f, .22f, .5f)])
            using (kit.At(x, 0, z, scale: size))
            {
                kit.Lathe([(.05f, 0), (.04f, .2f)], 6, Palette.Cream);
                // The cap begins .03 below the top of the stem, so no gap appears between them.
                // Ring 0 is its underside.
                using (kit.At(0, .17f, 0)) kit.Lathe([(.03f, 0), (.16f, .02f), (.11f, .12f), (0, .17f)], 8, ring => ring == 0 ? Palette.Cream : 0xD9604A);
            }
    }

    static void Lilies(this Kit kit)
    {
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-.2f, .1f, .24f), (.18f, -.12f, .2f), (.2f, .24f, .15f)])
            using (kit.At(x, .02f, z, kit.Random(0, 360))) kit.Lathe([(size * .9f, 0), (size, .012f), (0, .03f)], 9, ring => ring < 2 ? 0x4F9E58 : 0x6DB56A);
        // The blossom lies above the first and largest leaf, so it has to move along with that
        // leaf.
        using (kit.At(-.18f, .05f, .08f)) kit.Lathe([(.04f, 0), (.11f, .06f), (.04f, .13f)], 7, 0xFFC9DA);
    }

    static void Pebbles(this Kit kit, Paint paint)
    {
        for (int i = 0; i < 5; i++)
        {
            float size = kit.Random(.05f, .12f);
            // The middle is at .4 of the size but the ball reaches down by .6, so the pebble is
            // sunk into the ground: at size .1, its lowest point is at -.02.
            using (kit.At(kit.Random(-.24f, .24f), size * .4f, kit.Random(-.2f, .2f), kit.Random(0, 90)))
                kit.Ball(size, size * .6f, size * .8f, paint * kit.Random(.85f, 1.05f), 1, .2f);
        }
    }
}
