namespace Corvane.Bake.Models;

/// <summary>Builds parts that many buildings share. They stand on y = 0 and face +z.</summary>
static class Details
{
    public static void Window(this Kit kit, float width, float height, Paint frame, Paint? shutters = null, bool flowers = false)
    {
        kit.Box(width + .16f, height + .16f, .12f, frame, .03f);
        using (kit.At(0, .08f, .07f))
        {
            kit.Box(width, height, .01f, Palette.Glass, 0);
            // This light stripe is a reflection in the glass.
            kit.Face(new(0, 0, -1), Palette.GlassLight,
                new(-width * .5f, height * .35f, .012f), new(-width * .5f, height * .75f, .012f),
                new(-width * .1f, height, .012f), new(width * .3f, height, .012f));
            kit.Box(.06f, height, .05f, frame, 0);
            using (kit.At(0, height / 2 - .03f, 0)) kit.Box(width, .06f, .05f, frame, 0);
        }
        using (kit.At(0, -.06f, .07f)) kit.Box(width + .3f, .09f, .2f, frame, .025f);
        if (shutters is { } paint)
            foreach (int side in Solids.Sides)
                using (kit.At(side * (width * .74f + .08f), .02f, .05f)) Shutter(kit, width * .44f, height, paint);
        if (flowers)
            using (kit.At(0, -.22f, .17f)) FlowerBox(kit, width + .16f);
    }

    static void Shutter(Kit kit, float width, float height, Paint paint)
    {
        kit.Box(width, height + .12f, .07f, paint, .02f);
        for (int slat = 0; slat < 4; slat++)
            using (kit.At(0, .08f + slat * height * .25f, .03f)) kit.Box(width * .73f, height * .1f, .04f, paint * .86f, 0);
    }

    public static void FlowerBox(this Kit kit, float width)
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

    /// <summary>Builds a door with a round top.</summary>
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
            using (kit.Part("door", -width / 2, 0, .1f))
            using (kit.At(width / 2, 0, -.1f)) Leaf(kit, width, height, paint);
        }
        else
            Leaf(kit, width, height, paint);
        using (kit.At(0, -.02f, .2f)) kit.Box(width + .5f, .12f, .4f, Palette.Stone);
    }

    static void Leaf(Kit kit, float width, float height, Paint paint)
    {
        using (kit.At(0, 0, .06f)) kit.Extrude(Outlines.Arch(width, height), .08f, paint);
        for (int groove = -1; groove <= 1; groove++)
            using (kit.At(groove * width * .27f, .08f, .105f)) kit.Box(.025f, height - .3f, .01f, paint * .72f, 0);
        using (kit.At(width * .32f, height * .42f, .13f)) kit.Ball(.05f, .05f, .05f, Palette.Wheat);
    }

    public static void Chimney(this Kit kit, float height, Paint paint)
    {
        kit.Box(.5f, height, .5f, paint, .05f);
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

    public static void Bush(this Kit kit, float radius, Paint? paint = null)
    {
        var leaves = paint ?? Palette.Leaf;
        using (kit.At(0, radius * .6f, 0))
            kit.Ball(radius, radius * .85f, radius, (_, facing) => leaves * (.98f + .12f * facing.Y), 1, .16f);
    }

    public static void FlowerPot(this Kit kit, float radius)
    {
        kit.Lathe([(.2f, 0), (.26f, .32f), (.28f, .34f), (.24f, .34f)], 8, Palette.Terracotta);
        using (kit.At(0, .3f, 0)) kit.Bush(radius);
    }

    /// <summary>Builds a base of field stones, which should be a little wider than the walls above it.</summary>
    public static void StoneBase(this Kit kit, float width, float depth, float height)
    {
        kit.Box(width, height, depth, Palette.Stone, .05f);
        for (int i = 0; i < 14; i++)
        {
            float along = (i / 2 + .5f) / 7 - .5f;
            float up = kit.Random(.03f, height * .4f);
            using (i % 2 == 0 ? kit.At(along * width * .95f, up, depth / 2) : kit.At(width / 2, up, along * depth * .95f, 90))
                kit.Box(kit.Random(.2f, .36f), kit.Random(.12f, .17f), .07f, ((Paint)Palette.StoneDark).Mix(Palette.Stone, kit.Random(0, .9f)), .03f);
        }
    }

    /// <summary>Builds the triangular wall below a gable roof.</summary>
    public static void GableWall(this Kit kit, float width, float height, Paint paint) =>
        kit.Extrude([new(-width / 2, 0), new(width / 2, 0), new(0, height)], .12f, paint);

    /// <summary>Builds a striped awning with a scalloped edge.</summary>
    /// <param name="paint">The colour of every second stripe. The others are white.</param>
    /// <param name="reach">How far the awning extends from the wall.</param>
    /// <param name="drop">How much lower its front edge is than its back edge.</param>
    public static void Awning(this Kit kit, float width, Paint paint, float reach = .7f, float drop = .39f)
    {
        int count = (int)(width / .33f) | 1;
        for (int i = 0; i < count; i++)
        {
            float left = (i / (float)count - .5f) * width, right = ((i + 1) / (float)count - .5f) * width;
            Paint stripe = i % 2 == 0 ? paint : Palette.White;
            Vector3 a = new(left, 0, 0), b = new(right, 0, 0), c = new(right, -drop, reach), d = new(left, -drop, reach);
            var below = new Vector3(0, -.05f, -.03f);
            kit.Face(new(0, -9, 0), stripe, a, b, c, d);
            kit.Face(new(0, 9, 0), stripe * .7f, a + below, b + below, c + below, d + below);
            Span<Vector3> hem = [d, c, default, default, default, default, default];
            for (int point = 0; point < 5; point++)
                hem[point + 2] = Vector3.Lerp(c, d, point / 4f) - new Vector3(0, .12f + .08f * MathF.Sin(point * MathF.PI / 4), 0);
            kit.Face(new(0, 0, -9), stripe * .97f, hem);
            if (kit.IsFar) continue;
            foreach (ref var point in hem) point.Z -= .02f;
            kit.Face(new(0, 0, 9), stripe * .75f, hem);
        }
    }

    public static void Crate(this Kit kit, float size, Paint? paint = null)
    {
        var wood = paint ?? Palette.WoodLight;
        kit.Box(size, size * .92f, size, wood, .03f);
        if (kit.IsFar) return;
        foreach (int side in Solids.Sides)
            using (kit.At(side * size * .42f, 0, size / 2)) kit.Box(size * .14f, size * .92f, .03f, wood * .85f, 0);
        using (kit.At(0, size * .38f, size / 2)) kit.Box(size * .7f, size * .14f, .025f, wood * .9f, 0);
    }

    public static void Barrel(this Kit kit, float radius)
    {
        float height = radius * 2.1f;
        kit.Lathe([
            (radius * .78f, 0), (radius * .95f, height * .25f), (radius, height * .5f),
            (radius * .95f, height * .75f), (radius * .78f, height), (0, height * .96f)
        ], 10, ring => ring == 4 ? Palette.WoodLight : ring % 2 == 0 ? Palette.Wood : ((Paint)Palette.Wood).Lighter(.12f));
        foreach (float at in (ReadOnlySpan<float>)[.2f, .72f])
            using (kit.At(0, height * at, 0)) kit.Lathe([(radius * .97f, 0), (radius * 1.01f, height * .08f)], 10, Palette.Iron);
    }

    public static void Sack(this Kit kit, float size, Paint? paint = null)
    {
        var cloth = paint ?? 0xE3C490;
        kit.Lathe([
            (size * .6f, 0), (size * .95f, size * .3f), (size * .8f, size * .95f),
            (size * .34f, size * 1.35f), (size * .46f, size * 1.6f), (0, size * 1.5f)
        ], 8, ring => ring == 3 ? cloth * .8f : cloth, 50);
    }

    public static void HayBale(this Kit kit, float width = .72f)
    {
        kit.Box(width, width * .58f, width * .64f, Palette.Straw, .07f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * width * .25f, -.01f, 0)) kit.Box(.05f, width * .58f + .02f, width * .64f + .02f, Palette.WheatDark, .07f);
    }

    /// <summary>Builds a wheel with spokes that faces +z. Its hub is at the current position.</summary>
    public static void SpokedWheel(this Kit kit, float radius, Paint rim, Paint spokes)
    {
        using (kit.At(0, 0, 0, 0, 90))
            kit.Lathe([(radius * .8f, -.05f), (radius, -.05f), (radius, .05f), (radius * .8f, .05f), (radius * .8f, -.05f)], 14, rim);
        for (int spoke = 0; spoke < 3; spoke++)
            using (kit.At(0, 0, 0, 0, 0, spoke * 60)) kit.Beam(new(0, -radius * .85f, 0), new(0, radius * .85f, 0), .06f, .05f, spokes);
        kit.Ball(.09f, .09f, .07f, Palette.Honey);
    }

    /// <summary>Builds a wheel that rolls about the x axis.</summary>
    public static void Wheel(this Kit kit, float radius, float width, Paint hub)
    {
        using var _ = kit.At(0, 0, 0, 0, 0, 90);
        kit.Lathe([(radius * .8f, -width / 2), (radius, -width * .3f), (radius, width * .3f), (radius * .8f, width / 2)], 12, Palette.Ink, 40);
        foreach (int side in Solids.Sides)
            kit.Lathe(
                side > 0
                    ? [(radius * .8f, width / 2), (radius * .5f, width * .56f), (0, width * .5f)]
                    : [(0, -width * .5f), (radius * .5f, -width * .56f), (radius * .8f, -width / 2)],
                12, ring => ring == (side > 0 ? 0 : 1) ? Palette.Ink : hub);
    }
}
