namespace Corvane.Bake.Models;

/// <summary>Builds the plane, the flags and the obstacles of the river race. <see cref="RaceMovements"/> contains their movements.</summary>
/// <remarks>Their middle is at the origin, and players see them from the front.</remarks>
static class RaceCourse
{
    /// <summary>The number of raindrops below a storm cloud.</summary>
    public const int Drops = 6;

    /// <summary>The colour of flags while they count twice.</summary>
    public const int Golden = 0xFFC21F;

    /// <summary>The scale of things to collect, and their rotation about x, in degrees. They lean back to face the camera, which is above them.</summary>
    const float Scale = .58f, Lean = -28;

    /// <summary>Builds a flag to collect. Its cloth is a part that can turn about the pole, and the tip of the cloth is another one.</summary>
    public static void RaceFlag(this Kit kit, Paint cloth)
    {
        const float poleHeight = 3.1f, clothHeight = 2.05f, clothLength = 1.1f, thickness = .12f;
        using var _ = kit.At(-.5f, -.95f, .5f, pitch: Lean, roll: 7, scale: Scale);
        kit.Limb(new(0, 0, 0), new(0, poleHeight, 0), .13f, .11f, Palette.White);
        using (kit.At(0, 3.2f, 0))
            kit.Ball(.22f, .22f, .22f, Palette.Wheat, 2, smooth: true);
        using (kit.Part("cloth", .08f, clothHeight, 0))
        {
            kit.Extrude([new(0, -1.05f), new(clothLength, -.46f), new(clothLength, .66f), new(0, .95f)], thickness, cloth);
            // The tip overlaps the rest of the cloth a little, so that no gap appears when the flag waves.
            using (kit.Part("tip", clothLength, 0, 0))
                kit.Extrude([new(-.02f, -.47f), new(1.2f, .2f), new(-.02f, .665f)], thickness, cloth);
        }
    }

    /// <summary>Builds a gull, an obstacle that comes from the right.</summary>
    public static void RaceGull(this Kit kit)
    {
        // The gull turns about the middle of its body, which is .3 above the origin of its model.
        const float middle = .3f;
        using (kit.At(0, -.5f, 0, scale: 1.8f))
        using (kit.Part("gull", 0, middle, 0))
        using (kit.At(0, -middle, 0))
            kit.Gull();
    }

    /// <summary>Builds a cloud. Storm clouds have lightning and rain.</summary>
    public static void RaceCloud(this Kit kit, bool isStormy)
    {
        using var _ = kit.At(0, isStormy ? -.5f : -.75f, 0, scale: 1.25f);
        kit.Cloud(isStormy);
        if (!isStormy)
            return;
        for (int i = 0; i < Drops; i++)
            using (kit.Part($"drop{i}", -.95f + i * .38f, .3f, i % 2 * .3f - .1f))
                kit.Limb(new(0, 0, 0), new(-.09f, -.36f, 0), .03f, .05f, 0xF4FCFF, 6);
    }

    /// <summary>Builds bright lines on the water. They make the speed of the plane visible.</summary>
    public static void RaceStreaks(this Kit kit)
    {
        Streak(0, 0, 1.5f, .085f);
        Streak(1.3f, .45f, .7f, .065f);
        Streak(-1.5f, -.6f, .5f, .055f);

        // Adds a line with pointed ends.
        void Streak(float x, float z, float halfLength, float halfWidth) =>
            kit.Flat([new(x - halfLength, z), new(x, z - halfWidth), new(x + halfLength, z), new(x, z + halfWidth)], .06f, 0xE4F8FC);
    }

    /// <summary>Builds the coin that doubles the points of flags for a limited time.</summary>
    public static void RaceDoubler(this Kit kit)
    {
        // The coin is a jagged disc with two smaller ones inside. These are thicker, so that each stands out from the one around it.
        using (kit.Part("coin", 0, 0, 0))
        using (kit.At(0, 0, 0, pitch: Lean, scale: Scale))
        {
            kit.Extrude(JaggedEdge(), .2f, Palette.WheatLight, Palette.Wheat);
            Disc(kit, 1.62f, .4f, ring => ring == 1 ? 0xF3E3C4 : Palette.White);
            Disc(kit, 1.36f, .52f, _ => 0xFFA626);
            foreach (int side in Solids.Sides)
                using (kit.At(0, 0, side * .28f, yaw: side < 0 ? 180 : 0))
                    TimesTwo(kit);
        }
    }

    /// <summary>Builds the plane, which flies to the right. It shows a small flag while collected flags count twice.</summary>
    public static void RacePlane(this Kit kit)
    {
        using (kit.At(0, 0, 0, scale: 1.1f))
        using (kit.Part("plane", 0, 0, 0))
        using (kit.At(0, -.9f, 0))
        {
            kit.Hydroplane(Palette.Red, Palette.Wheat);
            using (kit.Part("boosterFlag", 0, 1.7f, -1.3f))
                BoosterFlag(kit);
        }
    }

    static void BoosterFlag(Kit kit)
    {
        kit.Limb(new(0, 0, 0), new(0, .62f, -.1f), .035f, .035f, Palette.White, 6);
        using (kit.At(0, .42f, -.08f, yaw: 90))
            kit.Extrude([new(0, -.2f), new(.8f, 0), new(0, .22f)], .06f, Golden);
    }

    /// <summary>Builds a round disc that faces +z. Its middle is at the current position.</summary>
    /// <param name="ring">Returns the colour of the back (0), the edge (1) and the front (2).</param>
    static void Disc(Kit kit, float radius, float thickness, Func<int, Paint> ring)
    {
        using (kit.At(0, 0, -thickness / 2, pitch: 90))
            kit.Lathe([(0, 0), (radius, 0), (radius, thickness), (0, thickness)], 32, ring, 30);
    }

    /// <summary>Returns the outline of the coin, which is a star with twelve points.</summary>
    static Vector2[] JaggedEdge()
    {
        const int points = 12;
        const float outer = 2.15f, inner = 1.8f;
        return [.. Enumerable.Range(0, points * 2).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / points);
            return new Vector2(sin, cos) * (i % 2 == 0 ? outer : inner);
        })];
    }

    /// <summary>Builds the text "x2" on the coin.</summary>
    static void TimesTwo(Kit kit)
    {
        const float crossMiddle = -.12f, thickness = .14f, foot = -.6f;
        foreach (int side in Solids.Sides)
            kit.Limb(new(-.98f, -.3f * side + crossMiddle, 0), new(-.38f, .3f * side + crossMiddle, 0), .13f, .13f, Palette.White);
        // The digit is a curve and a straight line at its foot.
        kit.Tube([
            (new(-.06f, .36f, 0), thickness), (new(.1f, .68f, 0), thickness), (new(.48f, .76f, 0), thickness),
            (new(.74f, .46f, 0), thickness), (new(.56f, .06f, 0), thickness), (new(-.04f, -.58f, 0), thickness)
        ], (Paint)Palette.White, facets: 10);
        kit.Limb(new(-.04f, foot, 0), new(.8f, foot, 0), thickness, thickness, Palette.White, 10);
    }
}
