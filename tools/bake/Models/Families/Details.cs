namespace Corvane.Bake.Models;

/// <summary>Builds parts that many buildings share, such as windows, doors and awnings.</summary>
/// <remarks>Parts of a wall face +z, with the wall's surface at z = 0 and their middle at x = 0. A farm cell is 1.65 units wide.</remarks>
static class Details
{
    /// <summary>Builds a window, whose frame begins at y = 0. The sill and the flowers are a little below it.</summary>
    /// <param name="width">The width of the glass.</param>
    /// <param name="height">The height of the glass.</param>
    /// <param name="frame">The colour of the frame.</param>
    /// <param name="shutters">The colour of the shutters, or null for a window without shutters.</param>
    /// <param name="flowers">Whether a box of flowers hangs below the window.</param>
    public static void Window(this Kit kit, float width, float height, Paint frame, Paint? shutters = null, bool flowers = false)
    {
        const float front = .07f, border = .08f;
        kit.Box(width + 2 * border, height + 2 * border, .12f, frame, .03f);
        using (kit.At(0, border, front)) Pane(kit, width, height, frame);
        using (kit.At(0, -.06f, front)) kit.Box(width + .3f, .09f, .2f, frame, .025f);
        if (shutters is { } paint)
            foreach (int side in Solids.Sides)
                using (kit.At(side * (width * .74f + .08f), .02f, .05f)) Shutter(kit, width * .44f, height, paint);
        if (flowers)
            using (kit.At(0, -.22f, .17f)) FlowerBox(kit, width + .16f);
    }

    /// <summary>Builds a door with a round top. It stands on y = 0, with a stone step in front.</summary>
    /// <param name="width">The width without the frame.</param>
    /// <param name="height">The height without the frame.</param>
    /// <param name="paint">The colour of the door itself.</param>
    /// <param name="frame">The colour of the frame.</param>
    /// <param name="opens">Whether <see cref="Mechanics.Door"/> can open the door.</param>
    public static void Door(this Kit kit, float width, float height, Paint paint, Paint frame, bool opens = false)
    {
        kit.Extrude(Outlines.Arch(width + .22f, height + .11f), .14f, frame);
        if (opens)
        {
            // The dark face is visible behind the open door.
            using (kit.At(0, 0, .062f)) kit.Extrude(Outlines.Arch(width, height), .03f, paint * .35f);
            // The joint of this part is at the left edge of the door.
            const float hinge = .1f;
            using (kit.Part("door", -width / 2, 0, hinge))
            using (kit.At(width / 2, 0, -hinge)) Leaf(kit, width, height, paint);
        }
        else
            Leaf(kit, width, height, paint);
        using (kit.At(0, -.02f, .2f)) kit.Box(width + .5f, .12f, .4f, Palette.Stone);
    }

    /// <summary>Builds a square chimney that stands on y = 0, with a pot on top.</summary>
    /// <param name="height">The height of the bricks. The top of the pot is .38 higher.</param>
    public static void Chimney(this Kit kit, float height, Paint paint)
    {
        kit.Box(.5f, height, .5f, paint, .05f);
        // Some bricks stand out from the front.
        for (int i = 0; i < 5; i++)
            using (kit.At(kit.Random(-.1f, .1f), kit.Random(.2f, height - .3f), .24f)) kit.Box(.16f, .09f, .04f, paint * .82f, .01f);
        using (kit.At(0, height, 0)) kit.Box(.64f, .16f, .64f, Palette.Stone);
        using (kit.At(0, height + .14f, 0))
            kit.Lathe([(.13f, 0), (.11f, .2f), (.14f, .24f), (.1f, .24f), (.09f, .1f)], 8, Palette.Terracotta);
    }

    /// <summary>Adds an empty part from which smoke rises in the game.</summary>
    /// <param name="kit">The kit. The current position must be the top of the chimney.</param>
    public static void ChimneyMouth(this Kit kit)
    {
        using var _ = kit.Part("chimney", 0, 0, 0);
    }

    /// <summary>Builds a base of field stones, which should be a little wider than the walls above it.</summary>
    public static void StoneBase(this Kit kit, float width, float depth, float height)
    {
        const int stonesPerSide = 7;
        kit.Box(width, height, depth, Palette.Stone, .05f);
        for (int i = 0; i < 2 * stonesPerSide; i++)
        {
            // The stones are only on the two sides that players can see: the front and the right.
            float along = (i / 2 + .5f) / stonesPerSide - .5f, up = kit.Random(.03f, height * .4f);
            using (i % 2 == 0 ? kit.At(along * width * .95f, up, depth / 2) : kit.At(width / 2, up, along * depth * .95f, yaw: 90))
                kit.Box(kit.Random(.2f, .36f), kit.Random(.12f, .17f), .07f, ((Paint)Palette.StoneDark).Mix(Palette.Stone, kit.Random(0, .9f)), .03f);
        }
    }

    /// <summary>Builds the triangular wall below a gable roof.</summary>
    public static void GableWall(this Kit kit, float width, float height, Paint paint) =>
        kit.Extrude([new(-width / 2, 0), new(width / 2, 0), new(0, height)], .12f, paint);

    /// <summary>Builds the triangular walls at both ends of a gable roof whose ridge runs along z.</summary>
    /// <param name="reach">The distance between the middle of the house and each wall.</param>
    public static void GableWalls(this Kit kit, float reach, float width, float height, Paint paint)
    {
        foreach (int end in Solids.Sides)
            using (kit.At(0, 0, end * reach)) kit.GableWall(width, height, paint);
    }

    /// <summary>Builds a striped awning with a scalloped edge. Its back edge is at y = 0.</summary>
    /// <param name="paint">The colour of every second stripe. The others are white.</param>
    /// <param name="reach">How far the awning extends from the wall.</param>
    /// <param name="drop">How much lower its front edge is than its back edge.</param>
    public static void Awning(this Kit kit, float width, Paint paint, float reach = .7f, float drop = .39f)
    {
        // The number of stripes is odd, so that both outer ones have the same colour.
        int count = (int)(width / .33f) | 1;
        for (int i = 0; i < count; i++)
        {
            float left = (i / (float)count - .5f) * width, right = ((i + 1) / (float)count - .5f) * width;
            Vector3 backLeft = new(left, 0, 0), backRight = new(right, 0, 0);
            Vector3 frontLeft = new(left, -drop, reach), frontRight = new(right, -drop, reach);
            Paint stripe = i % 2 == 0 ? paint : Palette.White;
            kit.Face(inside: new(0, -9, 0), stripe, backLeft, backRight, frontRight, frontLeft);
            // The underside is slightly lower, and darker.
            var lower = new Vector3(0, -.05f, -.03f);
            kit.Face(inside: new(0, 9, 0), stripe * .7f, backLeft + lower, backRight + lower, frontRight + lower, frontLeft + lower);
            Hem(kit, frontLeft, frontRight, stripe);
        }
    }

    /// <summary>Builds the glass of a window, with two bars that cross each other.</summary>
    static void Pane(Kit kit, float width, float height, Paint bars)
    {
        const float shine = .012f;
        kit.Box(width, height, .01f, Palette.Glass, 0);
        // This light stripe is a reflection in the glass.
        kit.Face(new(0, 0, -1), Palette.GlassLight,
            new(-width * .5f, height * .35f, shine), new(-width * .5f, height * .75f, shine),
            new(-width * .1f, height, shine), new(width * .3f, height, shine));
        kit.Box(.06f, height, .05f, bars, 0);
        using (kit.At(0, height / 2 - .03f, 0)) kit.Box(width, .06f, .05f, bars, 0);
    }

    static void Shutter(Kit kit, float width, float height, Paint paint)
    {
        kit.Box(width, height + .12f, .07f, paint, .02f);
        for (int slat = 0; slat < 4; slat++)
            using (kit.At(0, .08f + slat * height * .25f, .03f)) kit.Box(width * .73f, height * .1f, .04f, paint * .86f, 0);
    }

    /// <summary>Builds a wooden box with flowers in several colours.</summary>
    static void FlowerBox(Kit kit, float width)
    {
        kit.Box(width, .18f, .2f, Palette.Wood, .03f);
        ReadOnlySpan<int> petals = [Palette.Red, Palette.Wheat, Palette.Pink, Palette.White];
        int count = Math.Max(3, (int)(width / .13f));
        for (int i = 0; i < count; i++)
        {
            float x = (i + .5f) / count * width - width / 2;
            using (kit.At(x, .2f, .02f)) kit.Ball(.11f, .1f, .11f, i % 2 == 0 ? Palette.Leaf : Palette.LeafDark, 0);
            using (kit.At(x, .29f + i % 2 * .04f, .05f)) kit.Ball(.065f, .06f, .065f, petals[i % 4], 0);
        }
    }

    /// <summary>Builds the wooden part of a door, with three grooves and a knob.</summary>
    static void Leaf(Kit kit, float width, float height, Paint paint)
    {
        using (kit.At(0, 0, .06f)) kit.Extrude(Outlines.Arch(width, height), .08f, paint);
        for (int groove = -1; groove <= 1; groove++)
            using (kit.At(groove * width * .27f, .08f, .105f)) kit.Box(.025f, height - .3f, .01f, paint * .72f, 0);
        using (kit.At(width * .32f, height * .42f, .13f)) kit.Ball(.05f, .05f, .05f, Palette.Wheat);
    }

    /// <summary>Builds the rounded piece of cloth that hangs from the front edge of an awning's stripe.</summary>
    static void Hem(Kit kit, Vector3 left, Vector3 right, Paint paint)
    {
        const int steps = 4;
        Span<Vector3> outline = stackalloc Vector3[steps + 3];
        (outline[0], outline[1]) = (left, right);
        for (int i = 0; i <= steps; i++)
            outline[i + 2] = Vector3.Lerp(right, left, i / (float)steps) - new Vector3(0, .12f + .08f * MathF.Sin(i * MathF.PI / steps), 0);
        kit.Face(inside: new(0, 0, -9), paint * .97f, outline);
        if (kit.IsFar)
            return;
        // The back of the cloth is slightly behind its front.
        foreach (ref var point in outline) point.Z -= .02f;
        kit.Face(inside: new(0, 0, 9), paint * .75f, outline);
    }
}
