namespace Corvane.Bake.Models;

/// <summary>The look of a house.</summary>
/// <param name="Trim">The colour of the door and the shutters.</param>
sealed record HouseLook(Paint Roof, Paint Trim)
{
    /// <summary>The level of the house. Level 2 adds a wing, level 3 a dormer and a fence, level 4 an upper floor.</summary>
    public int Level { get; init; } = 1;

    public Paint Walls { get; init; } = Palette.Cream;

    /// <summary>Whether ivy grows on the walls.</summary>
    public bool IsOvergrown { get; init; }

    /// <summary>Whether two eyes can look out of the front window, see <see cref="Mechanics.Watching"/>.</summary>
    public bool HasWatcher { get; init; }
}

/// <summary>Builds houses with a steep roof, a porch and flowers at the windows.</summary>
/// <remarks>They stand on y = 0 and face +z. A farm cell is 1.65 units wide.</remarks>
static class Houses
{
    /// <summary>The width and depth of the walls, and the height at which they begin.</summary>
    const float Width = 3.1f, Depth = 2.5f, Foot = .3f;

    /// <summary>The positions of the front wall and the right wall, relative to the middle of the house.</summary>
    const float Front = Depth / 2, Right = Width / 2;

    /// <summary>Builds a house with its garden.</summary>
    public static void House(this Kit kit, HouseLook look)
    {
        Garden(kit, hasFence: look.Level >= 3);
        // The house stands further back, so that there is space for the garden.
        using var _ = kit.At(-.1f, 0, -.35f);
        float wallHeight = look.Level >= 4 ? 2.75f : 1.55f, eaves = wallHeight + .2f;
        Walls(kit, look.Walls, wallHeight);
        using (kit.At(0, eaves, 0, yaw: 90)) Roof(kit, look);
        using (kit.At(.95f, eaves + .65f, -.5f)) Chimney(kit);
        using (kit.At(-.55f, 0, 0)) Porch(kit, look);
        if (look.Level >= 4) UpperFloor(kit, look);
        if (look.Level >= 3)
            using (kit.At(.72f, eaves + .42f, .72f)) Dormer(kit, look);
        if (look.Level >= 2)
            using (kit.At(1.95f, 0, .1f)) Wing(kit, look);
        Windows(kit, look, eaves);
        if (look.IsOvergrown) Ivy(kit, wallHeight);
    }

    /// <summary>Builds the walls on a stone base, with a wooden post at each corner.</summary>
    static void Walls(Kit kit, Paint paint, float height)
    {
        kit.StoneBase(Width + .2f, Depth + .2f, .34f);
        using (kit.At(0, Foot, 0)) kit.Box(Width, height, Depth, paint, .05f);
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * (Right - .05f), Foot, z * (Front - .05f))) kit.Box(.2f, height, .2f, Palette.Wood, .03f);
    }

    /// <summary>Builds the roof and the walls below its gables. Relative to the current position, the ridge runs along z.</summary>
    static void Roof(Kit kit, HouseLook look)
    {
        kit.GableWalls(reach: 1.49f, width: Depth, height: 1.5f, look.Walls);
        kit.Gable(halfWidth: 1.72f, rise: 1.82f, length: 3.75f, look.Roof, rows: 7, columns: 9, thickness: .12f, trim: Palette.White, sag: .06f);
    }

    static void Chimney(Kit kit)
    {
        kit.Chimney(1.35f, Palette.Brick);
        using (kit.At(0, 1.8f, 0)) kit.ChimneyMouth();
    }

    /// <summary>Builds the door under a small roof on two posts. The middle of the door is at x = 0.</summary>
    static void Porch(Kit kit, HouseLook look)
    {
        const float roofHeight = 1.72f, postX = .55f, postZ = 1.9f;
        using (kit.At(0, Foot, Front + .03f)) kit.Door(.72f, 1.25f, look.Trim, Palette.White, opens: true);
        using (kit.At(0, roofHeight, 1.45f))
        {
            kit.Gable(halfWidth: .86f, rise: .62f, length: 1.15f, look.Roof, rows: 4, columns: 3, thickness: .09f, trim: Palette.White);
            using (kit.At(0, 0, .42f)) kit.GableWall(1.25f, .46f, look.Walls);
        }
        foreach (int side in Solids.Sides)
            kit.Beam(new(side * postX, 0, postZ), new(side * postX, 1.8f, postZ), .1f, .1f, Palette.White);
    }

    /// <summary>Builds the beam around an upper floor, and its windows.</summary>
    static void UpperFloor(Kit kit, HouseLook look)
    {
        using (kit.At(0, 1.72f, 0)) kit.Box(3.2f, .12f, 2.6f, Palette.Wood, .03f);
        using (kit.At(.78f, 2.1f, Front)) kit.Window(.58f, .58f, Palette.White, look.Trim, flowers: true);
        using (kit.At(Right, 2.05f, 0, yaw: 90)) kit.Window(.6f, .58f, Palette.White, look.Trim);
    }

    /// <summary>Builds a small window in the roof. It stands on the current position.</summary>
    static void Dormer(Kit kit, HouseLook look)
    {
        kit.Box(.8f, .62f, .9f, look.Walls, .03f);
        using (kit.At(0, .08f, .44f)) kit.Window(.36f, .34f, Palette.White);
        using (kit.At(0, .6f, .05f))
            kit.Gable(halfWidth: .58f, rise: .42f, length: 1.1f, look.Roof, rows: 3, columns: 2, thickness: .08f, trim: Palette.White);
    }

    /// <summary>Builds a low room at the side, with its own roof. Its middle is at the current position.</summary>
    static void Wing(Kit kit, HouseLook look)
    {
        const float width = 1, depth = 1.75f, windowHeight = .62f;
        kit.Box(width + .1f, .3f, depth + .15f, Palette.Stone, .04f);
        using (kit.At(0, .26f, 0)) kit.Box(width, 1.15f, depth, look.Walls, .04f);
        using (kit.At(0, 1.36f, 0))
        {
            kit.Gable(halfWidth: .8f, rise: .72f, length: 2.05f, look.Roof, rows: 4, columns: 5, thickness: .1f, trim: Palette.White);
            using (kit.At(0, 0, .83f)) kit.GableWall(width, .62f, look.Walls);
        }
        using (kit.At(0, windowHeight, .88f)) kit.Window(.5f, .5f, Palette.White, flowers: true);
        using (kit.At(width / 2, windowHeight, 0, yaw: 90)) kit.Window(.5f, .5f, Palette.White, look.Trim);
    }

    /// <summary>Builds the windows of the ground floor, and the small one below the ridge.</summary>
    static void Windows(Kit kit, HouseLook look, float eaves)
    {
        const float height = .85f;
        using (kit.At(.78f, height, Front))
        {
            kit.Window(.58f, .62f, Palette.White, look.Trim, flowers: true);
            if (look.HasWatcher) kit.Watcher();
        }
        // From level 2 on, the wing covers this part of the wall.
        if (look.Level < 2)
            using (kit.At(Right, height, 0, yaw: 90)) kit.Window(.6f, .62f, Palette.White, look.Trim, flowers: true);
        using (kit.At(Right + .01f, eaves + .3f, 0, yaw: 90)) kit.Window(.36f, .4f, Palette.White);
    }

    /// <summary>Builds the garden, which the game hides while the house is under construction.</summary>
    static void Garden(Kit kit, bool hasFence)
    {
        using var _ = kit.Part("disableOnConstruct", 0, 0, 0);
        Bush(1.9f, 1.75f, .36f, Palette.Leaf);
        Bush(1.45f, 1.95f, .26f, Palette.LeafDark);
        Bush(-1.75f, 1.6f, .34f, Palette.Leaf);
        Bush(-2.1f, -.9f, .4f, Palette.LeafDark);
        SteppingStones();
        if (hasFence) Fence(kit);

        void Bush(float x, float z, float radius, Paint paint)
        {
            using (kit.At(x, 0, z)) kit.Bush(radius, paint);
        }

        void SteppingStones()
        {
            for (int i = 0; i < 3; i++)
                using (kit.At(-.62f + i % 2 * .14f, -.03f, 1.95f + i * .26f, yaw: i * 25)) kit.Box(.52f, .07f, .24f, Palette.Stone, .03f);
        }
    }

    /// <summary>Builds a short white fence in front of the house.</summary>
    static void Fence(Kit kit)
    {
        const int posts = 3;
        const float distance = .76f, railHeight = .34f;
        for (int post = 0; post < posts; post++)
            using (kit.At(.38f + post * distance, 0, 2.35f))
            {
                kit.Box(.1f, .5f, .08f, Palette.White, .02f);
                if (post < posts - 1)
                    kit.Beam(new(0, railHeight, 0), new(distance, railHeight, 0), .05f, .08f, Palette.White);
            }
    }

    /// <summary>Builds ivy that climbs up the corner between the front and the right wall. The higher it is, the further it spreads on both walls.</summary>
    static void Ivy(Kit kit, float wallHeight)
    {
        for (int i = 0; i < 26; i++)
        {
            bool isOnFront = i % 2 == 0;
            float up = kit.Random(0, 1), y = .4f + up * wallHeight;
            float fromCorner = up * kit.Random(0, isOnFront ? .9f : 1.4f);
            using (isOnFront ? kit.At(1.45f - fromCorner, y, 1.28f) : kit.At(1.58f, y, 1.2f - fromCorner))
                kit.Ball(.17f, .14f, .12f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), 0);
        }
    }
}
