namespace Corvane.Bake.Models;

/// <summary>Builds shops, workshops and cafés. They have a wide window under a striped awning, and a sign that shows what they make.</summary>
/// <remarks>They stand on y = 0 and face +z. A farm cell is 1.65 units wide.</remarks>
static class Shops
{
    /// <summary>The size of the walls on the ground floor, and the height at which they begin.</summary>
    const float Width = 3.7f, Height = 1.9f, Depth = 2.7f, Foot = .26f;

    /// <summary>The positions of the front wall and the right wall, relative to the middle of the ground floor.</summary>
    const float Front = Depth / 2, Right = Width / 2;

    /// <summary>The size of the white cornice above the ground floor. It is wider than the walls on all sides.</summary>
    const float CorniceWidth = 4.1f, CorniceDepth = 3.1f;

    /// <summary>The height of the ground floor with its cornice, and the height that the upper room adds.</summary>
    const float GroundFloorHeight = 2.3f, UpperFloorHeight = 1.45f;

    /// <summary>The z position of the upper room, which is smaller than the ground floor.</summary>
    const float UpperRoomZ = -.2f;

    /// <summary>Builds a shop, a café or a workshop, with a paved area in front of it.</summary>
    public static void Shop(this Kit kit, ShopLook look)
    {
        using (kit.At(0, -.02f, 1.75f)) kit.Box(4.4f, .07f, 1.3f, Palette.Stone, .03f);
        // The building stands further back, so that there is space for the paved area.
        using var _ = kit.At(0, 0, -.4f);
        Walls(kit, look.Walls);
        float eaves = GroundFloorHeight;
        if (look.HasUpperRoom)
        {
            using (kit.At(0, GroundFloorHeight, UpperRoomZ)) UpperRoom(kit, look);
            eaves += UpperFloorHeight;
        }
        using (kit.At(0, eaves, 0)) Roof(kit, look);
        if (look.Machine is { } machine)
            using (kit.At(1.3f, 0, -1.5f)) SmokingMachine(kit, machine);
        else
            using (kit.At(1.2f, eaves + .1f, -.7f)) Chimney(kit, look.IsCafe);
        FrontWall(kit, look);
        RightWall(kit, look);
        // The game hides this part while the building is under construction. In the town, the part has another name than on the farm.
        using (kit.Part(look.IsCafe ? "disableOnConstruct" : "parts", 0, 0, 0)) Forecourt(kit, look);
    }

    /// <summary>Builds a wooden sign that stands on y = 0.</summary>
    /// <param name="emblem">Builds the emblem in the middle of the sign, about one unit wide.</param>
    public static void Sign(this Kit kit, Action<Kit> emblem)
    {
        kit.Box(1.5f, .82f, .14f, Palette.WoodDark, .06f);
        using (kit.At(0, .07f, .05f)) kit.Box(1.34f, .68f, .1f, Palette.Cream);
        using (kit.At(0, .41f, .16f)) emblem(kit);
    }

    /// <summary>Builds the walls on a stone base, and the white cornice above them.</summary>
    static void Walls(Kit kit, Paint paint)
    {
        kit.StoneBase(Width + .2f, Depth + .2f, .3f);
        using (kit.At(0, Foot, 0)) kit.Box(Width, Height, Depth, paint, .05f);
        Bricks(kit, paint * .93f);
        using (kit.At(0, 2.12f, 0)) kit.Box(CorniceWidth, .2f, CorniceDepth, Palette.White, .05f);
    }

    /// <summary>Builds single bricks that stand out from the two visible walls: at the top of the front, and anywhere on the right.</summary>
    static void Bricks(Kit kit, Paint paint)
    {
        for (int i = 0; i < 9; i++)
        {
            using (kit.At(kit.Random(-1.7f, 1.7f), kit.Random(1.7f, 2), Front)) Brick();
            using (kit.At(Right, kit.Random(.4f, 2), kit.Random(-1.2f, 1.2f), yaw: 90)) Brick();
        }

        void Brick() => kit.Box(.26f, .1f, .04f, paint, .015f);
    }

    /// <summary>Builds the smaller room on top of the ground floor. It stands on the current position.</summary>
    static void UpperRoom(Kit kit, ShopLook look)
    {
        const float width = 3.3f, depth = 2.2f, windowHeight = .45f;
        kit.Box(width, 1.35f, depth, look.Walls.Lighter(.2f), .05f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * 1.15f, windowHeight, depth / 2)) kit.Window(.5f, .58f, Palette.White, look.Awning, flowers: true);
        using (kit.At(width / 2, windowHeight, 0, yaw: 90)) kit.Window(.5f, .58f, Palette.White);
        using (kit.At(0, 1.3f, 0)) kit.Box(3.7f, .18f, 2.6f, Palette.White, .05f);
    }

    /// <summary>Builds the roof. The current position is at the height of the eaves, above the middle of the ground floor.</summary>
    static void Roof(Kit kit, ShopLook look)
    {
        if (look.HasGable)
        {
            // The ridge runs from left to right.
            using var turned = kit.At(0, 0, 0, yaw: 90);
            kit.GableWalls(reach: 1.75f, width: Depth, height: 1.1f, look.Walls);
            kit.Gable(halfWidth: 1.75f, rise: 1.35f, length: 4.2f, look.Roof, rows: 6, columns: 8, thickness: .12f, trim: Palette.White, sag: .04f);
        }
        else if (look.HasUpperRoom)
        {
            using (kit.At(0, 0, UpperRoomZ)) kit.Hip(width: 3.6f, depth: 2.5f, rise: 1.2f, look.Roof);
        }
        else
            kit.Hip(width: 4, depth: 3, rise: 1.2f, look.Roof);
    }

    /// <summary>Builds the machine of a workshop, with smoke above it.</summary>
    static void SmokingMachine(Kit kit, Action<Kit> machine)
    {
        machine(kit);
        using (kit.At(0, 3.85f, 0)) kit.Smoke();
    }

    /// <summary>Builds the chimney. The smoke of a workshop is part of the model, so that it can stop. The game adds that of a café.</summary>
    static void Chimney(Kit kit, bool isCafe)
    {
        kit.Chimney(1.5f, Palette.Brick);
        using var mouth = kit.At(0, 1.95f, 0);
        if (isCafe)
            kit.ChimneyMouth();
        else
            kit.Smoke();
    }

    /// <summary>Builds the window with the goods, the door to the right of it, and the awning and the sign above them.</summary>
    static void FrontWall(Kit kit, ShopLook look)
    {
        using (kit.At(-.62f, .62f, Front - .02f)) ShopWindow(kit, look);
        using (kit.At(1.15f, Foot, Front - .02f)) kit.Door(.74f, 1.25f, look.Awning, Palette.White, opens: true);
        using (kit.At(0, 2.05f, Front + .01f)) kit.Awning(3.6f, look.Awning);
        using (kit.At(0, 2.42f, CorniceDepth / 2 + .01f)) Sign(kit, look.Emblem);
    }

    /// <summary>Builds a small window, and the wheel of a workshop.</summary>
    static void RightWall(Kit kit, ShopLook look)
    {
        using (kit.At(Right + .02f, .75f, -.1f, yaw: 90)) kit.Window(.62f, .7f, Palette.White, flowers: true);
        if (!look.IsCafe)
            using (kit.At(Right + .01f, 1.32f, .86f, yaw: 90)) FlyWheel(kit, look.Awning);
    }

    /// <summary>Builds the wide window with the goods. That of a workshop also has a yellow pane, which looks like light.</summary>
    /// <remarks>The pane is visible only while the workshop produces something.</remarks>
    static void ShopWindow(Kit kit, ShopLook look)
    {
        const float width = 1.7f, height = .86f;
        kit.Window(width, height, Palette.White);
        if (look.Goods is { } goods)
            for (int i = 0; i < 5; i++)
                using (kit.At(-.64f + i * .32f, .09f, .16f)) goods(kit);
        if (look.IsCafe)
            return;
        // The joint of this part is near the middle of the window. The light shrinks towards it when the workshop stops.
        using var light = kit.Part("light", 0, .5f, .084f);
        using var lowerEdge = kit.At(0, -.42f, 0);
        kit.Box(width, height, .008f, 0xFFDF86, 0);
    }

    /// <summary>Builds a wheel on the wall, which turns while the workshop produces something.</summary>
    static void FlyWheel(Kit kit, Paint paint)
    {
        kit.Limb(default, new(0, 0, .2f), .07f, .07f, Palette.Iron, 6);
        using var wheel = kit.Part("wheel", 0, 0, .13f);
        kit.SpokedWheel(.4f, paint, Palette.White);
    }

    /// <summary>Builds what stands in front of the building: a bush, the wares, and possibly two tables.</summary>
    static void Forecourt(Kit kit, ShopLook look)
    {
        using (kit.At(-1.75f, 0, 2.25f)) kit.PottedBush(.34f);
        using (kit.At(1.95f, 0, 2.2f)) look.Wares?.Invoke(kit);
        if (look.HasTables)
            foreach (float x in (ReadOnlySpan<float>)[-1.5f, .35f])
                using (kit.At(x, 0, 2.15f)) kit.CafeTable(look.Awning);
    }
}
