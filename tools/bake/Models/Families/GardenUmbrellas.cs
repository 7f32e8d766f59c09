namespace Corvane.Bake.Models;

/// <summary>Builds a large umbrella for gardens.</summary>
/// <remarks>The umbrella stands on y = 0 and is about 3.5 units high. A farm cell is 1.65 units wide.</remarks>
static class GardenUmbrellas
{
    /// <summary>The height of the lower edge of the cloth, and of the top above it.</summary>
    const float Rim = 2.15f, CanopyHeight = 1.05f;

    const float Radius = 1.6f;

    /// <summary>Builds an umbrella from cloths of many colours, which stands in a flower bed.</summary>
    public static void GardenUmbrella(this Kit kit)
    {
        using (kit.Part(BuriedFinds.Stand, 0, 0, 0)) RoundBed(kit);
        Canopy(kit);
        // This is the tip above the cloth.
        using (kit.At(0, Rim + CanopyHeight - .03f, 0)) kit.Lathe([(.12f, 0), (.07f, .12f), (.05f, .34f), (0, .38f)], 8, Palette.Wood, 40);
        kit.Limb(new(0, .95f, 0), new(0, Rim + CanopyHeight, 0), .065f, .06f, Palette.White);
        Handle(kit);
    }

    /// <summary>Builds a round flower bed with a stone edge.</summary>
    static void RoundBed(Kit kit)
    {
        kit.Lathe([(1.05f, 0), (1, .2f), (.84f, .24f), (.8f, .16f), (0, .18f)], 14, ring => ring < 3 ? Palette.Stone : Palette.Soil);
        const int flowers = 9;
        for (int i = 0; i < flowers; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / flowers + .3f);
            using (kit.At(cos * .6f, .16f, sin * .6f, scale: .8f)) kit.Flower(i);
        }
    }

    /// <summary>Builds the cloths, a ball at the lower end of each rib, and a strut from the pole towards each rib.</summary>
    static void Canopy(Kit kit)
    {
        ReadOnlySpan<int> paints = [Palette.Red, Palette.Wheat, Palette.Teal, Palette.White, Palette.Orange, Palette.Blue, Palette.Pink, Palette.Leaf];
        int cloths = paints.Length;
        for (int i = 0; i < cloths; i++)
        {
            Cloth(kit, i, cloths, paints[i]);
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / cloths);
            using (kit.At(cos * Radius, Rim, sin * Radius)) kit.Ball(.07f, .07f, .07f, Palette.WoodLight, smooth: true);
            kit.Limb(new(0, Rim - .25f, 0), new(cos * Radius * .62f, Rim + .52f, sin * Radius * .62f), .025f, .025f, Palette.White, 4);
        }
    }

    /// <summary>Builds one of the cloths. It sags between its ribs, and its lower edge curves upwards.</summary>
    static void Cloth(Kit kit, int index, int count, Paint paint)
    {
        // Each rib is an arc with this angle, in radians.
        const float arc = 1.35f;
        kit.Surface(Point, 6, 6, (_, _) => paint, inside: new(0, Rim - 1, 0), smoothBelow: 40, twoSided: true);

        // Returns a point of the cloth. "Around" leads from one rib to the next, "down" from the top to the lower edge. Both range from 0 to 1.
        Vector3 Point(float around, float down)
        {
            var (sin, cos) = MathF.SinCos((index + around) * MathF.Tau / count);
            // The slack is 0 at the ribs and 1 halfway between them.
            float slack = 4 * around * (1 - around);
            float distance = Radius * MathF.Sin(down * arc) / MathF.Sin(arc) * (1 - .07f * slack * down);
            float height = CanopyHeight * (MathF.Cos(down * arc) - MathF.Cos(arc)) / (1 - MathF.Cos(arc));
            return new(cos * distance, Rim + height + .16f * slack * down * down * down, sin * distance);
        }
    }

    /// <summary>Builds the wooden handle, which curves to the left at its lower end.</summary>
    static void Handle(Kit kit)
    {
        const float radius = .1f;
        kit.Tube([
            (new(0, 1.08f, 0), radius), (new(0, .6f, 0), radius), (new(-.1f, .34f, 0), radius),
            (new(-.34f, .24f, 0), radius), (new(-.58f, .36f, 0), radius), (new(-.64f, .62f, 0), radius)
        ], (Paint)Palette.Wood, facets: 10);
    }
}
