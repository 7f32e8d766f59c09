/*
 * Turns the measures and paints of a HallLook into a building that stands at y = 0 with its front
 * at +z. Hall works out the height of the walls, places walls and roof, and hands the same look to
 * Windows, Porch and, if there is one, Tower. Porch and Tower build around the origin set by the
 * surrounding kit.At, so their numbers hold only inside that scope. Clock, Flag and Pennants need
 * no look and can be placed on their own.
 */
namespace Corvane.Bake.Models;

/// <summary>The look of a public building.</summary>
sealed record HallLook(float Width, float Depth, int Floors, Paint Walls, Paint Roof, Paint Trim)
{
    /// <summary>The height of the clock tower on the roof, or 0 for none.</summary>
    public float Tower { get; init; }
    /// <summary>
    /// The position of the tower along x, from the middle of the roof. It has no effect while Tower
    /// is 0.
    /// </summary>
    public float TowerX { get; init; }

    /// <summary>Builds the emblem for the sign above the porch. Null for no sign.</summary>
    public Action<Kit>? Emblem { get; init; }

    /// <summary>Whether the front is decorated with pennants.</summary>
    public bool IsFestive { get; init; }
}

/// <summary>Builds public buildings, such as the town hall and the school. They have rows of windows, a porch with columns, and sometimes a tower.</summary>
static class Halls
{
    const float Floor = 1.45f;

    public static void Hall(this Kit kit, HallLook look)
    {
        // The walls start at 0.3, slightly inside the stone base, and end at height + 0.3. With
        // two floors, height is 2 * 1.45 + 0.2 = 3.1, so the roof begins at 3.4.
        var (width, depth, height) = (look.Width, look.Depth, look.Floors * Floor + .2f);
        kit.StoneBase(width + .4f, depth + .4f, .34f);
        using (kit.At(0, .3f, 0)) kit.Box(width, height, depth, look.Walls, .05f);
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * (width / 2 - .08f), .3f, z * (depth / 2 - .08f))) kit.Box(.3f, height, .3f, Palette.White, .04f);
        for (int floor = 1; floor < look.Floors; floor++)
            using (kit.At(0, .22f + floor * Floor, 0)) kit.Box(width + .14f, .1f, depth + .14f, Palette.White, .02f);
        Windows(kit, look);

        using (kit.At(0, height + .3f, 0))
        {
            kit.Box(width + .5f, .2f, depth + .5f, Palette.White, .05f);
            using (kit.At(0, .2f, 0)) kit.Hip(width + .4f, depth + .4f, 1.5f, look.Roof, 7, .25f);
            // The tower is measured from the foot of the roof, not from its ridge, so its lower
            // part is hidden inside the roof.
            if (look.Tower > 0)
                using (kit.At(look.TowerX, .2f, -.1f)) Tower(kit, look);
        }
        using (kit.At(0, 0, depth / 2 + .45f)) Porch(kit, look);
        using (kit.Part("disableOnConstruct", 0, 0, 0))
            foreach (int side in Solids.Sides)
                using (kit.At(side * (width / 2 - .35f), 0, depth / 2 + .6f)) kit.Bush(.32f, side < 0 ? Palette.Leaf : Palette.LeafDark);
        if (look.IsFestive)
            using (kit.At(0, height + .15f, depth / 2 + .32f)) kit.Pennants(width + .3f);
    }

    static void Windows(Kit kit, HallLook look)
    {
        // The number of windows follows from the size, but is at least 2. A front of 6 gives
        // (int)4.8 = 4 windows, at x = -2.25, -0.75, 0.75 and 2.25. On the ground floor the inner
        // two are then left out.
        int front = Math.Max(2, (int)(look.Width / 1.25f)), side = Math.Max(2, (int)(look.Depth / 1.3f));
        for (int floor = 0; floor < look.Floors; floor++)
        {
            float up = .78f + floor * Floor;
            for (int i = 0; i < front; i++)
            {
                float x = (i + .5f) * look.Width / front - look.Width / 2;
                // The porch covers the middle of the ground floor.
                if (floor == 0 && MathF.Abs(x) < 1.15f) continue;
                using (kit.At(x, up, look.Depth / 2)) kit.Window(.5f, .72f, look.Trim, flowers: floor == 0);
            }
            // Only the wall at +x gets side windows, turned by 90 degrees to face outwards. The
            // wall at -x and the back stay plain.
            for (int i = 0; i < side; i++)
                using (kit.At(look.Width / 2, up, (i + .5f) * look.Depth / side - look.Depth / 2, 90)) kit.Window(.46f, .72f, look.Trim);
        }
    }

    static void Porch(Kit kit, HallLook look)
    {
        using (kit.At(0, 0, .2f)) kit.Box(2.3f, .2f, 1.5f, Palette.Stone, .04f);
        using (kit.At(0, 0, 1)) kit.Box(1.7f, .1f, .4f, Palette.Stone, .03f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .85f, .2f, .5f))
                kit.Lathe([(.17f, 0), (.17f, .08f), (.12f, .12f), (.11f, 1.55f), (.17f, 1.66f), (.17f, 1.72f)], 10, Palette.White, 40);
        using (kit.At(0, 1.9f, .1f))
        {
            kit.Gable(1.25f, .75f, 1.5f, look.Roof, 4, 4, .1f, Palette.White);
            using (kit.At(0, 0, .6f)) kit.GableWall(1.95f, .58f, look.Walls);
        }
        using (kit.At(0, .2f, -.42f)) kit.Door(.95f, 1.5f, look.Trim, Palette.White, opens: true);
        // With one floor the slab under the roof is low and reaches 0.25 beyond the wall, so the
        // sign hangs 0.5 in front of the wall. With more floors it can stay closer, at 0.15.
        if (look.Emblem is { } emblem)
            using (kit.At(0, look.Floors > 1 ? 3.3f : 2.95f, look.Floors > 1 ? -.3f : .05f, scale: .95f)) kit.Sign(emblem);
    }

    static void Tower(Kit kit, HallLook look)
    {
        const float side = 1.7f;
        kit.Box(side, look.Tower, side, look.Walls, .05f);
        foreach (int x in Solids.Sides)
            using (kit.At(x * (side / 2 - .05f), 0, side / 2 - .05f)) kit.Box(.18f, look.Tower, .18f, Palette.White, .03f);
        // The clock reaches 0.78 + 0.52 = 1.3 below the top, so a lower tower would not hold all
        // of it.
        using (kit.At(0, look.Tower - .78f, side / 2 + .04f)) Clock(kit, .52f);
        using (kit.At(side / 2, look.Tower - 1.2f, 0, 90)) kit.Window(.5f, .65f, look.Trim);
        using (kit.At(0, look.Tower, 0))
        {
            kit.Box(side + .35f, .18f, side + .35f, Palette.White, .04f);
            using (kit.At(0, .18f, 0)) kit.Spire(side + .2f, 2, look.Roof);
            using (kit.At(0, 2, 0)) kit.Flag(look.Trim);
        }
    }

    public static void Clock(this Kit kit, float radius)
    {
        kit.Extrude(Outlines.Circle(radius, 16), .1f, Palette.White, Palette.WheatDark);
        using var _ = kit.At(0, 0, .06f);
        // The outer scope turns, and the inner one then moves along the turned axis, which spreads
        // the marks around the face. In the reverse order they would all sit at the top.
        for (int hour = 0; hour < 4; hour++)
            using (kit.At(0, 0, 0, 0, 0, hour * 90))
            using (kit.At(0, radius * .7f, 0)) kit.Box(.05f, radius * .18f, .02f, Palette.WheatDark, 0);
        using var kept = kit.Always();
        kit.Beam(new(0, 0, .02f), new(0, radius * .68f, .02f), .05f, .03f, Palette.Ink);
        kit.Beam(new(0, 0, .02f), new(radius * .45f, radius * .12f, .02f), .06f, .03f, Palette.Ink);
    }

    public static void Flag(this Kit kit, Paint paint)
    {
        kit.Limb(new(0, 0, 0), new(0, 1, 0), .035f, .03f, Palette.Wood, 6);
        // The wave is 0 at u = 0, so the cloth stays flat beside the pole, while its free end sags
        // by 0.05.
        kit.Surface((u, v) => new(.04f + u * .62f, .62f + v * .34f - u * .05f, .07f * MathF.Sin(u * 6)), 5, 1,
            (_, _) => paint, new(.3f, .8f, -5), twoSided: true);
        using (kit.At(0, 1.02f, 0)) kit.Ball(.06f, .06f, .06f, Palette.Wheat);
    }

    /// <summary>Builds a string of small coloured triangles.</summary>
    public static void Pennants(this Kit kit, float width)
    {
        ReadOnlySpan<int> paints = [Palette.Red, Palette.Wheat, Palette.Blue, Palette.LeafLight, Palette.Pink];
        int count = (int)(width / .36f);
        for (int i = 0; i < count; i++)
        {
            // The squared sine is never negative, so the triangles hang at or below y = 0, in
            // three sags. With 18 triangles, the lowest are i = 3, 9 and 15, at 0.16.
            float x = ((i + .5f) / count - .5f) * width, drop = .16f * MathF.Sin(i * MathF.PI * 3 / count) * MathF.Sin(i * MathF.PI * 3 / count);
            Vector3 left = new(x - .15f, -drop, 0), right = new(x + .15f, -drop, 0), tip = new(x, -drop - .34f, .05f);
            kit.Face(new(0, 0, -9), paints[i % 5], left, right, tip);
            kit.Face(new(0, 0, 9), (Paint)paints[i % 5] * .8f, left, right, tip);
        }
    }
}
