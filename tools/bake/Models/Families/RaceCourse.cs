namespace Corvane.Bake.Models;

/// <summary>Builds the plane, the flags and the obstacles of the river race. <see cref="RaceMovements"/> contains their movements.</summary>
/// <remarks>Their middle is at the origin, and players see them from the front.</remarks>
static class RaceCourse
{
    /// <summary>The number of raindrops below a storm cloud.</summary>
    public const int Drops = 6;

    /// <summary>The scale of things to collect, and their rotation about x, in degrees. They lean back to face the camera, which is above them.</summary>
    const float Size = .58f, Lean = -28;

    /// <summary>Builds a flag to collect. Its cloth is a part that can turn about the pole, and the tip of the cloth is another one.</summary>
    public static void RaceFlag(this Kit kit, Paint cloth)
    {
        using var _ = kit.At(-.5f, -.95f, .5f, pitch: Lean, roll: 7, scale: Size);
        kit.Limb(new(0, 0, 0), new(0, 3.1f, 0), .13f, .11f, Palette.White);
        using (kit.At(0, 3.2f, 0)) kit.Ball(.22f, .22f, .22f, Palette.Wheat, 2, smooth: true);
        const float length = 1.1f;
        using (kit.Part("cloth", .08f, 2.05f, 0))
        {
            kit.Extrude([new(0, -1.05f), new(length, -.46f), new(length, .66f), new(0, .95f)], .12f, cloth, cloth * .85f);
            // The tip overlaps the rest of the cloth a little, so that no gap appears when the flag waves.
            using (kit.Part("tip", length, 0, 0)) kit.Extrude([new(-.02f, -.47f), new(1.2f, .2f), new(-.02f, .665f)], .12f, cloth, cloth * .85f);
        }
    }

    /// <summary>Builds a gull, an obstacle that comes from the right.</summary>
    public static void RaceGull(this Kit kit)
    {
        // The gull turns about the middle of its body, which is .3 above the origin of its model.
        const float middle = .3f;
        using var large = kit.At(0, -.5f, 0, scale: 1.8f);
        using var whole = kit.Part("gull", 0, middle, 0);
        using var low = kit.At(0, -middle, 0);
        kit.Gull();
    }

    /// <summary>Builds a cloud. Storm clouds are obstacles, with lightning and rain.</summary>
    public static void RaceCloud(this Kit kit, bool isStormy)
    {
        using var large = kit.At(0, isStormy ? -.5f : -.75f, 0, scale: 1.25f);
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
        using var coin = kit.Part("coin", 0, 0, 0);
        using var _ = kit.At(0, 0, 0, pitch: Lean, scale: Size);
        kit.Extrude(JaggedEdge(), .2f, Palette.WheatLight, Palette.Wheat);
        // Each inner disc is thicker than what is around it.
        using (kit.At(0, 0, -.2f, pitch: 90)) kit.Lathe([(0, 0), (1.62f, 0), (1.62f, .4f), (0, .4f)], 32, ring => ring == 1 ? 0xF3E3C4 : Palette.White, 30);
        using (kit.At(0, 0, -.26f, pitch: 90)) kit.Lathe([(0, 0), (1.36f, 0), (1.36f, .52f), (0, .52f)], 32, (Paint)0xFFA626, 30);
        foreach (int side in Solids.Sides)
            using (kit.At(0, 0, side * .28f, yaw: side < 0 ? 180 : 0)) TimesTwo(kit);
    }

    /// <summary>Builds the plane, which flies to the right. It shows a small flag while collected flags count twice.</summary>
    public static void RacePlane(this Kit kit)
    {
        using var _ = kit.At(0, 0, 0, scale: 1.1f);
        using var plane = kit.Part("plane", 0, 0, 0);
        using var middle = kit.At(0, -.9f, 0);
        kit.Hydroplane(Palette.Red, Palette.Wheat);
        using (kit.Part("boosterFlag", 0, 1.7f, -1.3f))
        {
            kit.Limb(new(0, 0, 0), new(0, .62f, -.1f), .035f, .035f, Palette.White, 6);
            using (kit.At(0, .42f, -.08f, yaw: 90)) kit.Extrude([new(0, -.2f), new(.8f, 0), new(0, .22f)], .06f, 0xFFC21F);
        }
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
        foreach (int side in Solids.Sides) kit.Limb(new(-.98f, -.3f * side - .12f, 0), new(-.38f, .3f * side - .12f, 0), .13f, .13f, Palette.White);
        const float thickness = .14f;
        kit.Tube([
            (new(-.06f, .36f, 0), thickness), (new(.1f, .68f, 0), thickness), (new(.48f, .76f, 0), thickness),
            (new(.74f, .46f, 0), thickness), (new(.56f, .06f, 0), thickness), (new(-.04f, -.58f, 0), thickness)
        ], (Paint)Palette.White, facets: 10);
        kit.Limb(new(-.04f, -.6f, 0), new(.8f, -.6f, 0), thickness, thickness, Palette.White, 10);
    }
}
