namespace Corvane.Bake.Models;

/// <summary>Builds the farm's barn, with a silo and hay bales next to it.</summary>
/// <remarks>The barn stands on y = 0 and faces +z. A farm cell is 1.65 units wide.</remarks>
static class Barns
{
    const float Width = 3.1f, Depth = 3.1f;

    /// <summary>The heights of the roof's eaves, bends and ridge above the foot of the walls, and how far its lower and its upper part rise.</summary>
    const float Eaves = 1.5f, LowerRise = 1.05f, UpperRise = .6f, Bend = Eaves + LowerRise, Ridge = Bend + UpperRise;

    /// <summary>The horizontal distance between the ridge and the bends of the roof, in units and as a share of the barn's width.</summary>
    const float BendX = Width * BendShare, BendShare = .34f;

    /// <summary>Builds the barn. Its two doors are parts that can open.</summary>
    public static void Barn(this Kit kit, Paint walls, Paint roof)
    {
        using (kit.At(-.45f, 0, -.3f))
        {
            kit.StoneBase(3.3f, 3.3f, .24f);
            Walls(kit, walls);
            using (kit.At(0, .2f, 0)) kit.Gambrel(new(Width / 2 + .28f, 1.42f), new(BendX + .06f, 2.62f), 3.28f, Depth + .5f, roof, Palette.White);
            foreach (int side in Solids.Sides)
            {
                using (kit.Part(side < 0 ? "leftDoor" : "rightDoor", side * .87f, .22f, Depth / 2 + .03f))
                using (kit.At(side * -.43f, 0, 0)) CrossedDoor(kit, .86f, 1.35f, walls.Lighter(.12f));
                using (kit.At(Width / 2, .85f, side * .7f, yaw: 90)) kit.Window(.5f, .5f, Palette.White);
            }
            using (kit.At(0, 2, Depth / 2)) HayLoft(kit);
        }
        using (kit.At(1.75f, 0, -1.4f)) Silo(kit, roof);
        using (kit.At(1.3f, 0, 1.75f, yaw: 8)) kit.HayBale();
        using (kit.At(2, 0, 1.45f, yaw: -70)) kit.HayBale();
        using (kit.At(1.6f, .42f, 1.65f, yaw: -18)) kit.HayBale();
    }

    /// <summary>Builds the walls, with grooves between their boards.</summary>
    static void Walls(Kit kit, Paint paint)
    {
        const int boards = 8;
        using (kit.At(0, .2f, 0))
            kit.Extrude([
                new(-Width / 2, 0), new(Width / 2, 0), new(Width / 2, Eaves), new(BendX, Bend),
                new(0, Ridge), new(-BendX, Bend), new(-Width / 2, Eaves)
            ], Depth, paint, paint);
        var groove = paint * .78f;
        for (int board = 1; board < boards; board++)
        {
            float at = (board / (float)boards - .5f) * Width;
            using (kit.At(at, .24f, Depth / 2)) kit.Box(.03f, GetWallHeight(at) - .1f, .02f, groove, 0);
            using (kit.At(Width / 2, .24f, at)) kit.Box(.02f, 1.45f, .03f, groove, 0);
        }
    }

    /// <summary>Returns the height of the front wall at a horizontal position.</summary>
    static float GetWallHeight(float x)
    {
        float beyondBend = MathF.Abs(x) - BendX;
        return beyondBend > 0
            ? Bend - beyondBend / (Width * (.5f - BendShare)) * LowerRise
            : Bend - beyondBend / BendX * UpperRise;
    }

    /// <summary>Builds a door with a white frame and two white boards that cross each other.</summary>
    static void CrossedDoor(Kit kit, float width, float height, Paint paint)
    {
        kit.Box(width, height, .06f, paint, .01f);
        float side = width / 2 - .05f, low = .05f, high = height - .05f;
        kit.Beam(new(-side, low, .06f), new(side, high, .06f), .05f, .1f, Palette.White);
        kit.Beam(new(side, low, .06f), new(-side, high, .06f), .05f, .1f, Palette.White);
        foreach (int end in Solids.Sides) kit.Beam(new(end * side, 0, .07f), new(end * side, height, .07f), .06f, .1f, Palette.White);
        foreach (float y in (ReadOnlySpan<float>)[low, high]) kit.Beam(new(-width / 2, y, .07f), new(width / 2, y, .07f), .06f, .1f, Palette.White);
    }

    /// <summary>Builds the dark opening under the roof, with hay in it.</summary>
    static void HayLoft(Kit kit)
    {
        kit.Box(.9f, .8f, .1f, Palette.White, .02f);
        using (kit.At(0, .08f, .04f)) kit.Box(.74f, .64f, .04f, Palette.WoodDark, 0);
        for (int i = 0; i < 7; i++)
            using (kit.At(-.28f + i * .093f, .14f + i % 3 * .05f, .13f)) kit.Ball(.14f, .11f, .1f, i % 2 == 0 ? Palette.Straw : Palette.Wheat, lumps: .2f);
    }

    static void Silo(Kit kit, Paint roof)
    {
        const float radius = .62f, height = 2.6f;
        kit.Lathe([(radius, 0), (radius, .5f), (radius, 1), (radius, 1.5f), (radius, 2), (radius, height)], 12,
            ring => ring % 2 == 0 ? Palette.Cream : 0xEAD3AC);
        using (kit.At(0, height, 0)) kit.Lathe([(.72f, 0), (.68f, .14f), (.5f, .42f), (.22f, .6f), (0, .66f)], 12, roof);
    }
}
