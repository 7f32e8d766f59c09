namespace Corvane.Bake.Models;

/// <summary>Builds the farm's barn, with a silo and hay bales next to it.</summary>
/// <remarks>The barn stands on y = 0 and faces +z. A farm cell is 1.65 units wide.</remarks>
static class Barns
{
    /// <summary>The size of the walls, seen from above.</summary>
    const float Width = 3.1f, Depth = 3.1f;

    /// <summary>The height of the foot of the walls, a little below the top of the stone base.</summary>
    const float Foot = .2f;

    /// <summary>The heights of the front wall above its foot: at the eaves, the bends and the ridge. The rises are the differences between them.</summary>
    const float Eaves = 1.5f, LowerRise = 1.05f, UpperRise = .6f, Bend = Eaves + LowerRise, Ridge = Bend + UpperRise;

    /// <summary>The horizontal distance between the middle of the front wall and its bends, in units and as a share of the barn's width.</summary>
    const float BendX = Width * BendShare, BendShare = .34f;

    /// <summary>Builds the barn and what stands around it. Its two doors are parts that can open.</summary>
    public static void Barn(this Kit kit, Paint walls, Paint roof)
    {
        using (kit.At(-.45f, 0, -.3f))
            Building(kit, walls, roof);
        using (kit.At(1.75f, 0, -1.4f))
            Silo(kit, roof);
        HayBales(kit);
    }

    /// <summary>Builds the barn itself, with its middle at the current position.</summary>
    static void Building(Kit kit, Paint walls, Paint roof)
    {
        kit.StoneBase(3.3f, 3.3f, .24f);
        Walls(kit, walls);
        using (kit.At(0, Foot, 0))
            Roof(kit, roof);
        foreach (int side in Solids.Sides)
        {
            Door(kit, side, walls.Lighter(.12f));
            using (kit.At(Width / 2, .85f, side * .7f, yaw: 90))
                kit.Window(.5f, .5f, Palette.White);
        }
        using (kit.At(0, 2, Depth / 2))
            HayLoft(kit);
    }

    /// <summary>Builds the walls, with grooves between the boards of the front and of the right wall.</summary>
    static void Walls(Kit kit, Paint paint)
    {
        const int boards = 8;
        const float grooveFoot = .24f;
        Vector2[] front =
        [
            new(-Width / 2, 0), new(Width / 2, 0), new(Width / 2, Eaves), new(BendX, Bend),
            new(0, Ridge), new(-BendX, Bend), new(-Width / 2, Eaves)
        ];
        using (kit.At(0, Foot, 0))
            kit.Extrude(front, Depth, paint, paint);
        var groove = paint * .78f;
        for (int board = 1; board < boards; board++)
        {
            float at = (board / (float)boards - .5f) * Width;
            using (kit.At(at, grooveFoot, Depth / 2))
                kit.Box(.03f, GetWallHeight(at) - .1f, .02f, groove, 0);
            using (kit.At(Width / 2, grooveFoot, at))
                kit.Box(.02f, 1.45f, .03f, groove, 0);
        }
    }

    /// <summary>Builds the roof, which is a little larger than the walls.</summary>
    static void Roof(Kit kit, Paint paint)
    {
        Vector2 eaves = new(Width / 2 + .28f, 1.42f), bend = new(BendX + .06f, 2.62f);
        kit.Gambrel(eaves, bend, ridge: 3.28f, length: Depth + .5f, paint, trim: Palette.White);
    }

    /// <summary>Returns the height of the front wall at a horizontal position.</summary>
    static float GetWallHeight(float x)
    {
        float beyondBend = MathF.Abs(x) - BendX;
        return beyondBend > 0
            ? Bend - beyondBend / (Width * (.5f - BendShare)) * LowerRise
            : Bend - beyondBend / BendX * UpperRise;
    }

    /// <summary>Builds one half of the double door. Its hinge is at the outer edge.</summary>
    /// <param name="side">-1 for the left half, 1 for the right one.</param>
    static void Door(Kit kit, int side, Paint paint)
    {
        const float width = .86f;
        using (kit.Part(side < 0 ? "leftDoor" : "rightDoor", side * .87f, .22f, Depth / 2 + .03f))
        using (kit.At(-side * width / 2, 0, 0))
            DoorLeaf(kit, width, 1.35f, paint);
    }

    /// <summary>Builds a door with a white frame and two white boards that cross each other.</summary>
    static void DoorLeaf(Kit kit, float width, float height, Paint paint)
    {
        kit.Box(width, height, .06f, paint, .01f);
        float side = width / 2 - .05f, low = .05f, high = height - .05f;
        kit.Beam(new(-side, low, .06f), new(side, high, .06f), .05f, .1f, Palette.White);
        kit.Beam(new(side, low, .06f), new(-side, high, .06f), .05f, .1f, Palette.White);
        foreach (int end in Solids.Sides)
            kit.Beam(new(end * side, 0, .07f), new(end * side, height, .07f), .06f, .1f, Palette.White);
        foreach (float y in (ReadOnlySpan<float>)[low, high])
            kit.Beam(new(-width / 2, y, .07f), new(width / 2, y, .07f), .06f, .1f, Palette.White);
    }

    /// <summary>Builds the dark opening under the roof, with hay in it.</summary>
    static void HayLoft(Kit kit)
    {
        kit.Box(.9f, .8f, .1f, Palette.White, .02f);
        using (kit.At(0, .08f, .04f)) kit.Box(.74f, .64f, .04f, Palette.WoodDark, 0);
        for (int i = 0; i < 7; i++)
            using (kit.At(-.28f + i * .093f, .14f + i % 3 * .05f, .13f))
                kit.Ball(.14f, .11f, .1f, i % 2 == 0 ? Palette.Straw : Palette.Wheat, lumps: .2f);
    }

    /// <summary>Builds a round tower of five light rings, with a domed roof.</summary>
    static void Silo(Kit kit, Paint roof)
    {
        const float radius = .62f, height = 2.6f;
        kit.Lathe([(radius, 0), (radius, .5f), (radius, 1), (radius, 1.5f), (radius, 2), (radius, height)], 12,
            ring => ring % 2 == 0 ? Palette.Cream : 0xEAD3AC);
        using (kit.At(0, height, 0))
            kit.Lathe([(.72f, 0), (.68f, .14f), (.5f, .42f), (.22f, .6f), (0, .66f)], 12, roof);
    }

    /// <summary>Builds two hay bales in front of the silo, and one on top of them.</summary>
    static void HayBales(Kit kit)
    {
        using (kit.At(1.3f, 0, 1.75f, yaw: 8)) kit.HayBale();
        using (kit.At(2, 0, 1.45f, yaw: -70)) kit.HayBale();
        using (kit.At(1.6f, .42f, 1.65f, yaw: -18)) kit.HayBale();
    }
}
