/*
 * Adds four decorative models to a kit, each through its own extension method that stands alone
 * and holds no state outside the kit passed in. Every shape is placed in the frame opened by the
 * surrounding kit.At, so nested blocks add their offsets and turns to the outer one, and leaving a
 * block returns to the frame before it. Random draws vary sizes, shades and tilts, while the fixed
 * numbers keep touching pieces together.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds things that other people left on the land long ago.</summary>
static class Relics
{
    /// <summary>Builds an old cart that has lost a wheel. Flowers grow on it.</summary>
    public static void OldCart(this Kit kit)
    {
        // Only the body and its load share this tilt. The wheels and the last flower are placed
        // after the block ends, in the model's own frame.
        using (kit.At(0, .3f, 0, 0, 9, -7))
        {
            kit.Box(2, .14f, 1.1f, Palette.Wood, .02f);
            using (kit.At(0, .12f, 0)) kit.Box(1.85f, .2f, .95f, Palette.Soil, .02f);
            foreach (int side in Solids.Sides)
            {
                foreach (float y in (ReadOnlySpan<float>)[.08f, .3f])
                    using (kit.At(0, y, side * .55f)) kit.Box(2.05f, .18f, .07f, ((Paint)Palette.WoodLight) * kit.Random(.85f, 1), .015f);
                using (kit.At(side * 1, .08f, 0)) kit.Box(.07f, .36f, 1.1f, Palette.WoodLight, .015f);
                kit.Beam(new(1, .05f, side * .34f), new(2, -.2f, side * .28f), .08f, .08f, Palette.Wood);
            }
            // The remainder picks one of five columns and the whole-number division one of three
            // rows: flower 7 gets column 2 and row 1, so z is 0 and x is 0 before the random
            // shift.
            for (int i = 0; i < 15; i++)
                using (kit.At(-.8f + i % 5 * .4f + kit.Random(-.08f, .08f), .3f, -.32f + i / 5 * .32f)) kit.Flower(i);
            foreach (int side in Solids.Sides)
                using (kit.At(side * .86f, .32f, -.3f * side)) kit.Ball(.24f, .16f, .2f, Palette.Leaf, 1, .2f);
        }
        using (kit.At(-.1f, .42f, .68f, 0, 8)) kit.SpokedWheel(.44f, Palette.WoodDark, Palette.Wood);
        using (kit.At(.75f, .07f, 1.25f, 20, -84)) kit.SpokedWheel(.44f, Palette.WoodDark, Palette.Wood);
        // This repeats the x and z of the fallen wheel above, so the flower grows through it. Move
        // both together.
        using (kit.At(.75f, 0, 1.25f)) kit.Flower(2);
    }

    /// <summary>Builds a ring of standing stones around some flowers.</summary>
    public static void StoneRing(this Kit kit)
    {
        const int stones = 7;
        for (int i = 0; i < stones; i++)
        {
            // The angle here is in radians and the yaw below in degrees, so both need the same .3
            // offset for each stone to keep one side towards the centre.
            var (sin, cos) = MathF.SinCos((i + .3f) * MathF.Tau / stones);
            // Stones 0, 3 and 6 are the tall ones, and 6 and 0 are neighbours because the ring
            // closes.
            float height = i % 3 == 0 ? 1.25f : kit.Random(.7f, 1);
            using (kit.At(cos * 1.05f, -.05f, sin * 1.05f, 90 - (i + .3f) * 360 / stones, kit.Random(-7, 7), kit.Random(-7, 7)))
            {
                kit.Box(.5f, height, .34f, ((Paint)0xAFA99E) * kit.Random(.92f, 1.05f), .09f, taper: .12f);
                using (kit.At(0, height - .04f, 0)) kit.Ball(.21f, .07f, .15f, 0x7FA85A, 1, .2f);
                using (kit.At(.1f, 0, .16f)) kit.Ball(.2f, .13f, .08f, 0x6E9850, 1, .25f);
            }
        }
        kit.Flowers(8, .5f);
    }

    /// <summary>Builds a hollow tree stump with a tiny door and a window.</summary>
    public static void HollowStump(this Kit kit)
    {
        // The profile climbs the outside, crosses the rim at .95 and drops inside to .78, which
        // makes the hollow. Ring 3 is the flat rim between the fourth and fifth points, so
        // inserting a point shifts the colours.
        kit.Lathe([(.82f, -.03f), (.62f, .16f), (.55f, .5f), (.58f, .95f), (.46f, .95f), (.42f, .8f), (0, .78f)], 9,
            ring => ring < 3 ? ((Paint)Palette.Wood) * (.86f + ring * .07f) : ring == 3 ? 0xE3C08A : 0x6B4A35);
        foreach (var (turn, length) in (ReadOnlySpan<(float, float)>)[(15, 1.05f), (120, .95f), (215, 1.1f), (290, 1)])
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            // Each root starts at radius .45, inside the trunk, which hides its end.
            kit.Limb(new(cos * .45f, .16f, sin * .45f), new(cos * length, 0, sin * length), .17f, .07f, Palette.Wood, 6);
        }
        using (kit.At(0, .06f, .56f))
        {
            kit.Extrude(Outlines.Arch(.42f, .5f), .1f, 0xE3C08A);
            // The door is shallower than its frame, but the shift of .04 still brings its front
            // forward of the frame's.
            using (kit.At(0, 0, .04f)) kit.Extrude(Outlines.Arch(.32f, .44f), .08f, Palette.Teal);
            using (kit.At(.09f, .22f, .1f)) kit.Ball(.03f, .03f, .03f, Palette.Honey);
        }
        using (kit.At(.53f, .5f, .2f, 70)) kit.Window(.16f, .18f, 0xE3C08A);
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-.72f, .62f, 1), (-.95f, .4f, .7f), (.8f, .72f, .8f)])
            using (kit.At(x, 0, z, scale: size * 1.3f))
            {
                kit.Lathe([(.06f, 0), (.05f, .2f)], 6, Palette.Cream);
                using (kit.At(0, .17f, 0)) kit.Lathe([(.04f, 0), (.18f, .02f), (.12f, .12f), (0, .17f)], 8, ring => ring == 0 ? Palette.Cream : 0xD9604A);
            }
        // The z range stays negative, which keeps the leaves at the back, away from the door.
        for (int i = 0; i < 5; i++)
            using (kit.At(kit.Random(-.42f, .42f), .92f, kit.Random(-.4f, -.1f)))
                kit.Ball(.17f, .13f, .15f, i % 2 == 0 ? Palette.Leaf : Palette.LeafDark, 1, .2f);
    }

    /// <summary>Builds the ruin of a garden gate.</summary>
    public static void Ruin(this Kit kit)
    {
        var arch = new List<Vector2>();
        // Nine points run from (-.46, 1) over (0, 1.46) at i = 4 to (.46, 1). They must go left to
        // right to fit the outline below.
        for (int i = 0; i <= 8; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / 8);
            arch.Add(new(-cos * .46f, 1 + sin * .46f));
        }
        // The opening reaches the ground, so one unbroken outline describes wall and archway:
        // along the foot, through the arch, then back over the jagged top.
        kit.Extrude([
            new(-1.5f, 0), new(-.46f, 0), .. arch, new(.46f, 0), new(1.15f, 0),
            new(1.1f, .85f), new(.85f, 1.05f), new(.82f, 1.6f), new(.4f, 1.85f),
            new(-.35f, 1.8f), new(-.8f, 1.55f), new(-1.05f, .95f), new(-1.45f, .7f)
        ], .42f, 0xC9BFAE, 0xA79C8C);
        for (int i = 0; i < 16; i++)
        {
            // The widest stone reaches .14 to each side, so even at x = .62 it ends at .48, just
            // outside the opening's edge at .46.
            float x = kit.Random(.62f, .98f) * (i % 2 == 0 ? -1 : 1), y = kit.Random(.08f, .9f);
            using (kit.At(x, y, .2f)) kit.Box(kit.Random(.18f, .28f), .13f, .06f, ((Paint)0xD8CFBE) * kit.Random(.88f, 1.02f), .02f);
        }
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(1.35f, .5f, 20), (.95f, .85f, -35), (-1.2f, .6f, 10)])
            using (kit.At(x, 0, z, turn)) kit.Box(.4f, .24f, .3f, 0xC9BFAE, .05f);
        // The ivy climbs from the right side of the wall to its top.
        for (int i = 0; i < 20; i++)
        {
            // Dividing by 19, the last index, lets the ivy reach exactly 1, at a height of 1.8.
            float up = i / 19f;
            using (kit.At(.62f - up * kit.Random(.1f, .8f), .15f + up * 1.65f, .23f))
                kit.Ball(.17f, .15f, .1f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), 0);
        }
        using (kit.At(-.9f, 0, .75f)) kit.Flower(3);
        using (kit.At(.3f, 0, .8f)) kit.Flower(1);
    }
}
