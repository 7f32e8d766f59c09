namespace Corvane.Bake.Models;

/// <summary>Builds the fountain of the town, and a basin with paper boats. They stand on y = 0. A farm cell is 1.65 units wide.</summary>
static class Fountains
{
    const int Spray = 0xCFF2F0;

    /// <summary>Builds a fountain: a basin, a large bowl above it, and a small one on top.</summary>
    public static void Fountain(this Kit kit)
    {
        const float largeBowl = .4f, smallBowl = 1.5f;
        kit.Lathe([(2.3f, 0), (2.3f, .12f), (0, .12f)], 20, 0xE9DCC0);
        kit.Basin([(1.75f, .1f), (1.7f, .2f), (1.82f, .55f), (1.82f, .65f), (1.5f, .65f), (1.5f, .42f), (0, .42f)], 18, Palette.Stone, Palette.Water);
        using (kit.At(0, largeBowl, 0))
            kit.Basin([(.4f, 0), (.2f, .2f), (.18f, .85f), (.9f, 1.12f), (.94f, 1.2f), (.78f, 1.2f), (0, 1.12f)], 14, Palette.Cream, Palette.GlassLight);
        using (kit.At(0, smallBowl, 0))
            kit.Basin([(.16f, 0), (.1f, .6f), (.38f, .76f), (.36f, .82f), (0, .86f)], 10, Palette.Cream, Palette.GlassLight);
        FallingWater(kit);
        using (kit.At(0, 2.4f, 0)) kit.Ball(.12f, .2f, .12f, Spray);
    }

    /// <summary>Builds a round basin with three paper boats.</summary>
    public static void PaperBoats(this Kit kit)
    {
        const float water = .1f;
        using (kit.Part(BuriedFinds.Stand, 0, 0, 0))
            kit.Basin([(1.35f, 0), (1.3f, .2f), (1.08f, .2f), (1.05f, water), (0, water)], 16, Palette.Stone, Palette.Water);
        using (kit.At(-.52f, water, .3f, yaw: 48)) PaperBoat(kit, 0xF7B9C2);
        using (kit.At(.42f, water, .36f, yaw: 14)) PaperBoat(kit, 0xFFD9A0);
        using (kit.At(.16f, water, -.5f, yaw: 32)) PaperBoat(kit, Palette.White);
    }

    /// <summary>Builds a round basin with water.</summary>
    /// <param name="profile">The radius at each height: up the outside, and down the inside to the water, whose surface is the last ring.</param>
    static void Basin(this Kit kit, ReadOnlySpan<(float Radius, float Height)> profile, int facets, Paint stone, Paint water)
    {
        int surface = profile.Length - 2;
        kit.Lathe(profile, facets, ring => ring == surface ? water : stone);
    }

    /// <summary>Builds the jets that fall from the edge of the large bowl into the basin.</summary>
    static void FallingWater(Kit kit)
    {
        const int jets = 8;
        for (int i = 0; i < jets; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / jets);
            kit.Limb(new(cos * .9f, 1.58f, sin * .9f), new(cos * 1.16f, .42f, sin * 1.16f), .045f, .03f, Spray, 5);
        }
    }

    /// <summary>Builds a folded boat whose bow points towards +x.</summary>
    static void PaperBoat(Kit kit, Paint paint)
    {
        // The other measures are shares of this one, which is the height of the boat.
        const float size = .62f;
        Vector3 bow = new(size * .8f, size * .42f, 0), stern = new(-size * .8f, size * .42f, 0);
        foreach (int side in Solids.Sides)
        {
            Hull(side);
            Peak(side);
        }

        // The sides of the boat are almost upright. If they leaned outwards, the viewer would see only their dark undersides.
        void Hull(int side)
        {
            float bottomZ = side * size * .24f;
            kit.Sheet(paint * (side > 0 ? 1 : .94f),
                new(-.42f * size, 0, bottomZ), new(.42f * size, 0, bottomZ), bow, new(0, size * .34f, side * size * .27f), stern);
        }

        // The peak is the triangle in the middle of the boat.
        void Peak(int side)
        {
            float footX = size * .38f, footY = size * .12f, footZ = side * size * .12f;
            kit.Sheet(paint * (side > 0 ? .98f : .9f), new(-footX, footY, footZ), new(footX, footY, footZ), new(0, size, 0));
        }
    }
}
