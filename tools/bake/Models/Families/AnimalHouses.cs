namespace Corvane.Bake.Models;

/// <summary>Builds the yards and houses of the farm's animals.</summary>
/// <remarks>They stand on y = 0 and face +z. A farm cell is 1.65 units wide.</remarks>
static class AnimalHouses
{
    /// <summary>The width and depth of a yard. They are a little less than three farm cells.</summary>
    const float YardSize = 4.75f;

    /// <summary>Builds a shed in a fenced yard, in which the game places the animals and their bowls.</summary>
    /// <param name="walls">The colour of the walls.</param>
    /// <param name="roof">The colour of the roof.</param>
    /// <param name="ground">The colour of the ground.</param>
    /// <param name="extra">Builds something in the back right corner of the yard.</param>
    public static void Pen(this Kit kit, Paint walls, Paint roof, Paint ground, Action<Kit> extra)
    {
        kit.Box(YardSize, .07f, YardSize, ground, .03f);
        Fence(kit);
        using (kit.At(-.55f, .05f, -1.15f)) Shed(kit, walls, roof);
        using (kit.At(1.55f, .05f, -1.45f)) extra(kit);
    }

    /// <summary>Builds a shed whose ridge runs along x.</summary>
    static void Shed(Kit kit, Paint walls, Paint roof)
    {
        const float width = 3, height = 1.5f, depth = 1.8f;
        kit.Box(width, height, depth, walls);
        Grooves();
        // Roofs are built with their ridge along z.
        using (kit.At(0, height - .05f, 0, yaw: 90)) Roof();
        using (kit.At(0, 0, depth / 2)) Entrance(kit, frame: new(1.36f, 1.3f), opening: new(1.14f, 1.18f), depth: .08f, lift: .03f);
        using (kit.At(width / 2, .6f, 0, yaw: 90)) kit.Window(.5f, .42f, Palette.White);

        // Builds the dark lines between the seven boards at the front.
        void Grooves()
        {
            const int boards = 7;
            // The width of the wall divided by the number of boards, rounded. The last board is slightly narrower.
            const float boardWidth = .43f;
            for (int groove = 1; groove < boards; groove++)
                using (kit.At(-width / 2 + groove * boardWidth, 0, depth / 2))
                    kit.Box(.03f, height - .02f, .02f, walls * .82f, 0);
        }

        void Roof()
        {
            // The gables are a little wider than the walls below them, and the roof reaches beyond the gables.
            const float gableWidth = 1.84f;
            using (kit.At(0, -.08f, 0))
                kit.GableWalls(reach: width / 2 - .04f, gableWidth, height: .93f, walls);
            kit.Gable(halfWidth: gableWidth / 2 + .4f, rise: 1, length: width + .5f, roof,
                rows: 5, columns: 8, trim: Palette.White, sag: .05f);
        }
    }

    /// <summary>Builds a white fence around the yard.</summary>
    static void Fence(Kit kit)
    {
        // The distance between the middle of the yard and each side of the fence.
        const float half = YardSize / 2 - .095f;
        foreach (int side in Solids.Sides)
        {
            foreach (float height in (ReadOnlySpan<float>)[.34f, .66f])
            {
                kit.Beam(new(-half, height, side * half), new(half, height, side * half), .06f, .12f, Palette.White);
                kit.Beam(new(side * half, height, -half), new(side * half, height, half), .06f, .12f, Palette.White);
            }
            for (int post = -2; post <= 2; post++)
            {
                Post(post * half / 2, side * half);
                // The posts at the corners belong to two sides.
                if (post is not (-2 or 2))
                    Post(side * half, post * half / 2);
            }
        }

        void Post(float x, float z)
        {
            using (kit.At(x, 0, z)) kit.Box(.15f, .88f, .15f, Palette.White, .03f);
        }
    }

    /// <summary>Builds a doghouse with a bone above its entrance, and a bowl next to it.</summary>
    public static void Doghouse(this Kit kit, Paint roof, Paint walls)
    {
        const float width = 1.25f, height = .9f, depth = 1.3f;
        // The gable is .12 thick, so it stands out slightly from the wall below it. The middle of the entrance's frame is at its front.
        const float gableMiddle = .6f, gableFront = gableMiddle + .06f;
        using (kit.At(0, 0, -.1f))
        {
            kit.Box(width, height, depth, walls);
            using (kit.At(0, height - .02f, 0)) Roof();
            using (kit.At(0, .02f, gableFront)) Entrance(kit, frame: new(.8f, .84f), opening: new(.62f, .74f), depth: .06f, lift: .02f);
            using (kit.At(0, height + .06f, .7f)) Bone(kit);
        }
        using (kit.At(.78f, 0, .85f)) FullBowl(kit);

        void Roof()
        {
            using (kit.At(0, 0, gableMiddle)) kit.GableWall(width, .55f, walls);
            kit.Gable(halfWidth: width / 2 + .235f, rise: .68f, length: 2 * (gableMiddle + .25f), roof,
                rows: 4, columns: 5, thickness: .09f, trim: Palette.White, sag: .04f);
        }
    }

    static void Bone(Kit kit)
    {
        kit.Limb(new(-.14f, 0, 0), new(.14f, 0, 0), .035f, .035f, Palette.White, 6);
        foreach (int x in Solids.Sides)
            foreach (int y in Solids.Sides)
                using (kit.At(x * .17f, y * .035f, 0)) kit.Ball(.05f, .05f, .04f, Palette.White);
    }

    /// <summary>Builds a red bowl with brown feed.</summary>
    static void FullBowl(Kit kit)
    {
        const float rim = .13f, innerRadius = .16f;
        kit.Lathe([(.24f, 0), (.2f, rim), (innerRadius, rim)], 10, Palette.Red);
        kit.Lathe([(innerRadius, rim), (0, .1f)], 10, 0xB5743C);
    }

    /// <summary>Builds a dark entrance with a round top and a white frame.</summary>
    /// <param name="frame">The width and height including the frame.</param>
    /// <param name="opening">The width and height without the frame.</param>
    /// <param name="depth">The thickness of the frame and of the dark shape in it.</param>
    /// <param name="lift">How far the dark shape stands out, so that the frame doesn't cover it.</param>
    static void Entrance(Kit kit, Vector2 frame, Vector2 opening, float depth, float lift)
    {
        kit.Extrude(Outlines.Arch(frame.X, frame.Y), depth, Palette.White);
        using (kit.At(0, 0, lift)) kit.Extrude(Outlines.Arch(opening.X, opening.Y), depth, Palette.WoodDark);
    }
}
