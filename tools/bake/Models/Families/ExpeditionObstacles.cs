/*
 * Draws the obstacles that block an expedition, each as one method that adds solids to the kit it
 * receives and returns nothing. Most are built from short tables of positions and sizes, walked in
 * a loop, with colours chosen by band number or by the direction a face looks. Scopes from kit.At
 * place each part and end before the next one. Some obstacles also draw on kit.Random for shades
 * or angles, so their details depend on the state of the kit's random source.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds the obstacles of expeditions. Each kind has its own colour and outline, because hundreds of them are visible together.</summary>
static class ExpeditionObstacles
{
    /// <summary>Builds driftwood: logs without bark, bleached by the sun.</summary>
    public static void DriftLog(this Kit kit)
    {
        // A lathe stands upright, so a lean near -90 degrees lays the log along x: the first runs
        // from -.95 to about .95. Bands 0 and 5 are the pale sawn ends. The cast of paint is
        // needed because multiplying the bare int would change a number and not shade a colour.
        foreach (var (x, y, z, turn, lean, length, radius, paint) in (ReadOnlySpan<(float, float, float, float, float, float, float, int)>)[
            (-.95f, .22f, .28f, 12, -88, 1.9f, .23f, 0xB89A78),
            (-.72f, .2f, -.4f, -14, -90, 1.5f, .2f, 0xA58A70),
            (-.62f, .52f, .12f, 34, -80, 1.35f, .17f, 0xCBAE86)
        ])
            using (kit.At(x, y, z, turn, 0, lean))
                kit.Lathe([
                    (0, 0), (radius * .7f, 0), (radius, .05f), (radius * .88f, length * .5f),
                    (radius * .96f, length - .05f), (radius * .66f, length), (0, length)
                ], 7, ring => ring is 0 or 5 ? 0xEBD2A8 : (Paint)paint * (ring == 3 ? 1.06f : 1));
        // The second branch starts about two thirds of the way up the first, which makes a fork.
        foreach (var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)[
            (new(.1f, .36f, .2f), new(.3f, 1.02f, .4f)),
            (new(.24f, .8f, .34f), new(.56f, 1.08f, .3f)),
            (new(-.35f, .3f, -.4f), new(-.62f, .82f, -.62f))
        ])
            kit.Limb(from, to, .08f, .045f, 0xB89A78, 5);
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(-.5f, .42f, .34f), (.5f, .38f, -.3f)])
            using (kit.At(x, y, z)) kit.Ball(.2f, .09f, .15f, 0x5F9A4A, 1, .25f);
    }

    /// <summary>Builds an old fishing net on a frame. Most of the net has fallen to the ground.</summary>
    public static void OldNet(this Kit kit)
    {
        // Both must stay constants while the loop below compares against across in a pattern,
        // since patterns accept only constant values.
        const int across = 8, down = 6;
        foreach (int side in Solids.Sides)
            kit.Limb(new(side * .74f, 0, -.36f), new(side * .84f, 1.25f, -.42f), .075f, .055f, Palette.Wood, 6);
        kit.Limb(new(-.95f, 1.04f, -.42f), new(.95f, 1.12f, -.42f), .055f, .055f, Palette.WoodLight, 6);
        Paint cord = 0xF0BC62;
        // The sign of the product of two sine waves picks one of two shades, which breaks the
        // heaps up into a mesh-like pattern.
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-.34f, .28f, .42f), (.4f, .2f, .5f), (0, .5f, .36f)])
            using (kit.At(x, .1f, z))
                kit.Ball(size, size * .62f, size * .75f,
                    (at, _) => cord * (MathF.Sin(at.X * 31 + at.Y * 23) * MathF.Sin(at.Z * 29 - at.Y * 17) > 0 ? .98f : .78f), 2, .2f);
        // Returns the position of a knot in the part of the net that hangs from the frame.
        Vector3 At(int column, int row)
        {
            // The casts force a division with fractions. Between ints, the result would be 0 for
            // all but the last column and row.
            float u = column / (float)across, v = row / (float)down;
            // From top to bottom the net narrows from 1.55 to 1.3, drops from 1.07 to .09 and
            // swings .5 forwards. The sine adds folds of up to .06.
            return new((u - .5f) * (1.55f - .25f * v), 1.07f - v * .98f, -.37f + v * .5f + .06f * MathF.Sin(u * 13));
        }
        // Starts only at knots whose column and row add up to an even number, and runs a cord to
        // both neighbours one row down, so the cords cross as diamonds. Knot (0, 0) leads to (1,
        // 1), where column 1 begins; its other neighbour, column -1, is outside the net and is
        // skipped.
        for (int column = 0; column <= across; column++)
            for (int row = column % 2; row < down; row += 2)
                foreach (int side in Solids.Sides)
                    if (column + side is >= 0 and <= across)
                        kit.Beam(At(column, row), At(column + side, row + 1), .05f, .05f, cord);
        foreach (var (x, y, z, paint) in (ReadOnlySpan<(float, float, float, int)>)[
            (-.66f, .13f, .58f, 0xF0603A),
            (-.12f, .2f, .82f, Palette.White),
            (.42f, .15f, .72f, 0xF0603A),
            (.8f, .13f, .42f, Palette.White),
            (.2f, .44f, .34f, 0x3FA5C9)
        ])
            using (kit.At(x, y, z)) kit.Ball(.16f, .14f, .16f, paint, 1, smooth: true);
    }

    /// <summary>Builds a stack of slate slabs.</summary>
    public static void SlateBlock(this Kit kit)
    {
        Paint slate = 0x8AA5C6;
        // Holds the height at which the next slab rests. It grows by each thickness to .22, .4, .6
        // and .76, so the table has to list the slabs from the bottom up.
        float top = 0;
        foreach (var (width, depth, thick, turn, x) in (ReadOnlySpan<(float, float, float, float, float)>)[
            (1.36f, 1, .22f, 8, 0),
            (1.16f, .94f, .18f, -9, -.06f),
            (1.1f, .72f, .2f, 14, .05f),
            (.74f, .66f, .16f, -16, -.1f)
        ])
        {
            using (kit.At(x, top, -.12f, turn)) kit.Box(width, thick, depth, slate * kit.Random(.9f, 1.06f), .045f, shine: .34f);
            top += thick;
        }
        // One slab has slid off the stack.
        using (kit.At(.3f, .06f, .52f, 14, -38)) kit.Box(.82f, .15f, .86f, slate.Lighter(.1f), .04f, shine: .34f);
        using (kit.At(-.62f, 0, .56f, 30)) kit.Box(.34f, .16f, .26f, slate * .9f, .04f, shine: .3f);
    }

    /// <summary>Builds a pine broken by a storm, with resin running down its stump.</summary>
    public static void FallenPine(this Kit kit)
    {
        using (kit.At(-.62f, 0, .3f))
        {
            kit.Lathe([(.4f, 0), (.28f, .14f), (.25f, .5f), (0, .5f)], 8, ring => ring == 2 ? 0xF0CC92 : Palette.Wood);
            // The splinters start at .46, inside the stump that ends at .5, so they seem to grow
            // out of it.
            foreach (var (x, z, high) in (ReadOnlySpan<(float, float, float)>)[(-.14f, -.06f, .34f), (.02f, -.15f, .24f), (.13f, -.02f, .16f)])
                using (kit.At(x, .46f, z)) kit.Lathe([(.08f, 0), (0, high)], 4, 0xE3B67A);
            foreach (var (x, y, z, wide, high) in (ReadOnlySpan<(float, float, float, float, float)>)[
                (.03f, .53f, .1f, .17f, .07f),
                (.1f, .38f, .25f, .1f, .19f),
                (.26f, .42f, .06f, .08f, .14f),
                (.16f, .04f, .42f, .22f, .06f)
            ])
                using (kit.At(x, y, z))
                    kit.Ball(wide, high, wide, (_, facing) => ((Paint)0xF08A12).Mix(0xFFE08A, Math.Clamp(facing.Y * .8f + .25f, 0, 1)), 1, smooth: true);
        }
        using (kit.At(-.5f, .34f, -.28f, 14, 0, -93))
        {
            kit.Lathe([(0, -.08f), (.15f, 0), (.17f, .05f), (.14f, .6f)], 7, ring => ring < 2 ? 0xF0CC92 : Palette.Wood);
            for (int tier = 0; tier < 3; tier++)
            {
                // The tiers shrink from .56 to .43 and .3.
                float radius = .56f - tier * .13f;
                // Tiers are .68 long but only .36 apart, so each covers the start of the next.
                // Band 0, the underside, is darkened to .7, and the lighter green grows towards
                // the tip: at most 2 * .24 + .14 = .62.
                using (kit.At(0, .34f + tier * .36f, 0, kit.Random(0, 90), kit.Random(-4, 4)))
                    kit.Lathe([(radius * .5f, .05f), (radius, 0), (radius * .6f, .28f), (0, .68f)], 8,
                        ring => ((Paint)0x2F7F5B).Mix(0x7CC36A, tier * .24f + (ring == 2 ? .14f : 0)) * (ring == 0 ? .7f : 1));
            }
        }
    }

    /// <summary>Builds a heap of glass pieces, polished by the river.</summary>
    public static void GlassHeap(this Kit kit)
    {
        kit.Lathe([(.86f, 0), (.72f, .05f), (0, .07f)], 9, 0xF0DAA2);
        // The kind column of the table below is an index into this list, so it must stay between 0
        // and 5.
        ReadOnlySpan<int> paints = [0x2FC4BE, 0x7FE0D6, 0x49B5E8, 0x2A9E96, 0xA9EDE6, 0x6FD69A];
        foreach (var (x, y, z, size, kind) in (ReadOnlySpan<(float, float, float, float, int)>)[
            (0, .3f, -.05f, .42f, 0), (-.45f, .2f, .12f, .3f, 1), (.42f, .2f, .15f, .32f, 2),
            (.05f, .18f, .45f, .27f, 4), (-.2f, .62f, -.05f, .28f, 3), (.24f, .6f, -.1f, .24f, 1),
            (.02f, .86f, -.06f, .19f, 4), (-.62f, .1f, .45f, .15f, 5), (.55f, .1f, .55f, .14f, 0)
        ])
        {
            // The colour is copied out first because a lambda can't capture a span. The shade is
            // darkest where a face looks almost sideways, at facing.Y = -.1, and gains up to .55
            // towards the top and .45 towards the bottom.
            Paint glass = paints[kind];
            // The glass is bright at the bottom, where light shines through, and has one white highlight.
            using (kit.At(x, y, z, kit.Random(0, 90), kit.Random(-20, 20), kit.Random(-25, 25)))
                kit.Ball(size, size * .7f, size * .85f,
                    (_, facing) => facing.Y > .55f && facing.Z > .15f ? 0xFFFFFF : glass.Lighter(.5f * MathF.Abs(facing.Y + .1f)), 1, .24f);
        }
    }

    /// <summary>Builds a heap of apples.</summary>
    public static void AppleHeap(this Kit kit)
    {
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.05f + .4f);
            using (kit.At(cos * .72f, .03f, sin * .68f, i * 50)) kit.Ball(.2f, .03f, .1f, i % 2 == 0 ? Palette.Leaf : 0xE0B04A, 0);
        }
        // Counts across all layers, so the colour pattern carries on from one layer to the next
        // and doesn't restart with each ring.
        int apple = 0;
        foreach (var (count, radius, height) in (ReadOnlySpan<(int, float, float)>)[(7, .52f, .19f), (1, 0, .2f), (4, .27f, .48f), (1, 0, .76f)])
            for (int i = 0; i < count; i++, apple++)
            {
                // Adding the height to the angle turns each layer a little differently, so apples
                // don't line up above each other. The single apples have radius 0, where the angle
                // has no effect.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / count + height);
                Paint skin = apple % 5 == 3 ? 0xB8D64B : apple % 5 == 1 ? 0xF0603A : Palette.Apple;
                using (kit.At(cos * radius, height, sin * radius))
                    kit.Ball(.23f, .21f, .23f, (_, facing) => skin.Lighter(Math.Clamp(facing.Y * .25f, 0, 1)), 1, smooth: true);
            }
        kit.Limb(new(0, .92f, 0), new(.05f, 1.1f, 0), .025f, .02f, Palette.WoodDark, 4);
        using (kit.At(.14f, 1.04f, 0, 0, 0, -20)) kit.Ball(.13f, .025f, .07f, Palette.LeafLight, 0);
    }

    /// <summary>Builds a heap of things that the river has washed ashore.</summary>
    public static void Flotsam(this Kit kit)
    {
        kit.Lathe([(.9f, 0), (.76f, .05f), (0, .07f)], 9, 0xF0DAA2);
        using (kit.At(-.22f, -.06f, -.18f, 24, -12, 10)) kit.Crate(.8f);
        using (kit.At(.4f, .42f, .3f, 30, -24)) LifeRing(kit);
        // This is a message in a bottle.
        using (kit.At(-.5f, .12f, .55f, 30, 0, -80))
        {
            kit.Lathe([(.1f, -.2f), (.12f, -.16f), (.12f, .1f), (.05f, .2f), (.05f, .32f), (0, .33f)], 8, ring => ring > 3 ? 0xC99355 : 0x5FBF8A);
            // The label's radius is .003 larger than the bottle's .12, so it lies just outside the
            // glass and stays visible.
            using (kit.At(0, -.08f, 0)) kit.Lathe([(.123f, 0), (.123f, .13f)], 8, Palette.White);
        }
        kit.Limb(new(-.9f, .1f, -.1f), new(-.2f, .9f, -.62f), .05f, .04f, Palette.Wood, 5);
        using (kit.At(-.14f, .93f, -.66f, 36, 0, -40)) kit.Box(.2f, .34f, .05f, Palette.Teal, .02f);
        using (kit.At(.1f, .74f, -.22f, 20, 0, 12)) kit.Ball(.15f, .15f, .15f, Palette.Wheat, 1, smooth: true);
    }

    /// <summary>
    /// Draws an upright ring around the origin from eight straight pieces; the caller leans it.
    /// Neighbours share end points and thickness, and the last piece ends at a full turn, where the
    /// first began. The number of pieces must be even, or two of the same colour would meet there.
    /// </summary>
    static void LifeRing(Kit kit)
    {
        const int pieces = 8;
        for (int i = 0; i < pieces; i++)
        {
            var (from, to) = (MathF.SinCos(i * MathF.Tau / pieces), MathF.SinCos((i + 1) * MathF.Tau / pieces));
            kit.Limb(new(.36f * from.Cos, .36f * from.Sin, 0), new(.36f * to.Cos, .36f * to.Sin, 0), .12f, .12f, i % 2 == 0 ? Palette.Red : Palette.White, 6);
        }
    }
}
