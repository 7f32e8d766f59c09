namespace Corvane.Bake.Models;

/// <summary>The look of a house.</summary>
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
static class Houses
{
    public static void House(this Kit kit, HouseLook look)
    {
        Garden(kit, look);
        using var _ = kit.At(-.1f, 0, -.35f);
        kit.StoneBase(3.3f, 2.7f, .34f);
        float wall = look.Level >= 4 ? 2.75f : 1.55f, eaves = wall + .2f;
        using (kit.At(0, .3f, 0)) kit.Box(3.1f, wall, 2.5f, look.Walls, .05f);
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * 1.5f, .3f, z * 1.2f)) kit.Box(.2f, wall, .2f, Palette.Wood, .03f);

        using (kit.At(0, eaves, 0, 90))
        {
            kit.GableWalls(1.49f, 2.5f, 1.5f, look.Walls);
            kit.Gable(1.72f, 1.82f, 3.75f, look.Roof, 7, 9, .12f, Palette.White, .06f);
        }
        using (kit.At(.95f, eaves + .65f, -.5f))
        {
            kit.Chimney(1.35f, Palette.Brick);
            using (kit.At(0, 1.8f, 0)) kit.ChimneyMouth();
        }

        Porch(kit, look);
        if (look.Level >= 4) UpperFloor(kit, look);
        if (look.Level >= 3) Dormer(kit, look, eaves);
        if (look.Level >= 2) Wing(kit, look);

        using (kit.At(.78f, .85f, 1.25f))
        {
            kit.Window(.58f, .62f, Palette.White, look.Trim, flowers: true);
            if (look.HasWatcher) kit.Watcher();
        }
        if (look.Level < 2)
            using (kit.At(1.55f, .85f, 0, 90)) kit.Window(.6f, .62f, Palette.White, look.Trim, flowers: true);
        using (kit.At(1.56f, eaves + .3f, 0, 90)) kit.Window(.36f, .4f, Palette.White);
        if (look.IsOvergrown) Ivy(kit, wall);
    }

    static void Porch(Kit kit, HouseLook look)
    {
        using var _ = kit.At(-.55f, 0, 0);
        using (kit.At(0, .3f, 1.28f)) kit.Door(.72f, 1.25f, look.Trim, Palette.White, opens: true);
        using (kit.At(0, 1.72f, 1.45f))
        {
            kit.Gable(.86f, .62f, 1.15f, look.Roof, 4, 3, .09f, Palette.White);
            using (kit.At(0, 0, .42f)) kit.GableWall(1.25f, .46f, look.Walls);
        }
        foreach (int side in Solids.Sides) kit.Beam(new(side * .55f, 0, 1.9f), new(side * .55f, 1.8f, 1.9f), .1f, .1f, Palette.White);
    }

    static void UpperFloor(Kit kit, HouseLook look)
    {
        using (kit.At(0, 1.72f, 0)) kit.Box(3.2f, .12f, 2.6f, Palette.Wood, .03f);
        using (kit.At(.78f, 2.1f, 1.25f)) kit.Window(.58f, .58f, Palette.White, look.Trim, flowers: true);
        using (kit.At(1.55f, 2.05f, 0, 90)) kit.Window(.6f, .58f, Palette.White, look.Trim);
    }

    /// <summary>Builds a small window in the roof.</summary>
    static void Dormer(Kit kit, HouseLook look, float eaves)
    {
        using var _ = kit.At(.72f, eaves + .42f, .72f);
        kit.Box(.8f, .62f, .9f, look.Walls, .03f);
        using (kit.At(0, .08f, .44f)) kit.Window(.36f, .34f, Palette.White);
        using (kit.At(0, .6f, .05f)) kit.Gable(.58f, .42f, 1.1f, look.Roof, 3, 2, .08f, Palette.White);
    }

    /// <summary>Builds a low room at the side, with its own roof.</summary>
    static void Wing(Kit kit, HouseLook look)
    {
        using var _ = kit.At(1.95f, 0, .1f);
        using (kit.At(0, 0, 0)) kit.Box(1.1f, .3f, 1.9f, Palette.Stone, .04f);
        using (kit.At(0, .26f, 0)) kit.Box(1f, 1.15f, 1.75f, look.Walls, .04f);
        using (kit.At(0, 1.36f, 0))
        {
            kit.Gable(.8f, .72f, 2.05f, look.Roof, 4, 5, .1f, Palette.White);
            using (kit.At(0, 0, .83f)) kit.GableWall(1f, .62f, look.Walls);
        }
        using (kit.At(0, .62f, .88f)) kit.Window(.5f, .5f, Palette.White, flowers: true);
        using (kit.At(.5f, .62f, 0, 90)) kit.Window(.5f, .5f, Palette.White, look.Trim);
    }

    /// <summary>Builds the garden, which the game hides while the house is under construction.</summary>
    static void Garden(Kit kit, HouseLook look)
    {
        using var _ = kit.Part("disableOnConstruct", 0, 0, 0);
        foreach (var (x, z, radius, paint) in (ReadOnlySpan<(float, float, float, int)>)[
            (1.9f, 1.75f, .36f, Palette.Leaf),
            (1.45f, 1.95f, .26f, Palette.LeafDark),
            (-1.75f, 1.6f, .34f, Palette.Leaf),
            (-2.1f, -.9f, .4f, Palette.LeafDark)
        ])
            using (kit.At(x, 0, z)) kit.Bush(radius, paint);
        for (int i = 0; i < 3; i++)
            using (kit.At(-.62f + i % 2 * .14f, -.03f, 1.95f + i * .26f, i * 25)) kit.Box(.52f, .07f, .24f, Palette.Stone, .03f);
        if (look.Level < 3) return;
        // Only houses from level 3 on have a fence.
        for (int post = 0; post < 3; post++)
            using (kit.At(.38f + post * .76f, 0, 2.35f))
            {
                kit.Box(.1f, .5f, .08f, Palette.White, .02f);
                if (post < 2) kit.Beam(new(0, .34f, 0), new(.76f, .34f, 0), .05f, .08f, Palette.White);
            }
    }

    static void Ivy(Kit kit, float wall)
    {
        for (int i = 0; i < 26; i++)
        {
            float up = kit.Random(0, 1);
            bool isFront = i % 2 == 0;
            using (isFront ? kit.At(1.45f - up * kit.Random(0, .9f), .4f + up * wall, 1.28f) : kit.At(1.58f, .4f + up * wall, 1.2f - up * kit.Random(0, 1.4f)))
                kit.Ball(.17f, .14f, .12f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), 0);
        }
    }
}
