namespace Corvane.Bake.Models;

/// <summary>Builds a hot-air balloon that players dig up, and then place as a decoration.</summary>
/// <remarks>The balloon stands on y = 0 and is about 4 units high. A farm cell is 1.65 units wide.</remarks>
static class LandedBalloons
{
    /// <summary>Builds a balloon that has landed on a round stone.</summary>
    public static void LandedBalloon(this Kit kit)
    {
        using (kit.Part(BuriedFinds.Stand, 0, 0, 0)) LandingPlace(kit);
        using (kit.At(0, .17f, 0))
        {
            Basket(kit);
            Ropes(kit);
        }
        Envelope(kit);
        using (kit.At(0, 3.95f, 0)) kit.Ball(.16f, .08f, .16f, Palette.Wheat, smooth: true);
    }

    /// <summary>Builds a flat stone with six sandbags on it.</summary>
    static void LandingPlace(Kit kit)
    {
        kit.Lathe([(1.1f, 0), (1.04f, .16f), (0, .18f)], 14, Palette.Stone);
        const int bags = 6;
        for (int i = 0; i < bags; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / bags + .5f);
            using (kit.At(cos * .8f, .28f, sin * .8f)) kit.Ball(.18f, .14f, .18f, i % 2 == 0 ? 0xD9B98A : 0xC7A271, lumps: .1f);
        }
    }

    /// <summary>Builds an open basket with a thick rim.</summary>
    static void Basket(Kit kit) =>
        kit.Lathe([(.36f, 0), (.46f, .5f), (.52f, .52f), (.52f, .62f), (.42f, .62f), (.38f, .3f), (0, .3f)], 12, ring => ring switch
        {
            0 => 0xC98F4E, // The outside.
            1 or 2 => Palette.Wood, // The rim.
            _ => 0x8A5A2E, // The inside, and the upper side of the rim.
        });

    /// <summary>Builds the ropes between the basket and the balloon.</summary>
    static void Ropes(Kit kit)
    {
        const int ropes = 8;
        for (int i = 0; i < ropes; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / ropes);
            kit.Limb(new(cos * .47f, .6f, sin * .47f), new(cos * .62f, 1.36f, sin * .62f), .025f, .025f, Palette.WoodDark, 4);
        }
    }

    /// <summary>Builds the balloon itself from red, white and yellow panels. It is round at the top and narrow at its opening.</summary>
    static void Envelope(Kit kit)
    {
        const int panels = 12;
        const float middle = 2.72f, radius = 1.36f, heightAboveMiddle = 1.26f, heightBelowMiddle = 1.42f;

        // The angle between the top and the opening, seen from the middle of the balloon. In radians.
        const float openingAngle = 2.62f;

        ReadOnlySpan<int> paints = [Palette.Red, Palette.White, Palette.Wheat, Palette.White];
        for (int i = 0; i < panels; i++) Panel(i, paints[i % paints.Length]);

        void Panel(int index, Paint paint)
        {
            kit.Surface(Point, 3, 10, (_, _) => paint, inside: new(0, 2.7f, 0), smoothBelow: 50);

            // Returns a point of the panel. "Around" leads from one edge to the other, "down" from the top to the opening. Both range from 0 to 1.
            Vector3 Point(float around, float down)
            {
                var (sin, cos) = MathF.SinCos((index + around) * MathF.Tau / panels);
                float angle = down * openingAngle, bulge = 1 + .05f * MathF.Sin(around * MathF.PI);
                float distance = radius * MathF.Sin(angle) * bulge;
                float height = angle < MathF.PI / 2 ? heightAboveMiddle : heightBelowMiddle;
                return new(cos * distance, middle + height * MathF.Cos(angle), sin * distance);
            }
        }
    }
}
