/*
 * Builds small objects from a few kit shapes each, with fixed numbers instead of random ones.
 * Every object can be built by a method that takes only the kit, so callers can treat them alike;
 * the position, turn and size come from the scopes that the caller has opened. Lathe profiles
 * start at or near y = 0, so methods built around one first move down by about half the object's
 * height to centre it. Parts that touch overlap slightly, so keep those overlaps when you change a
 * size.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds small objects for signs and shop windows. They are about one unit wide, and their middle is at the current position.</summary>
static class Emblems
{
    public static void Loaf(Kit kit)
    {
        // The colour depends on how far the surface faces up. The clamp gives the sides and the
        // underside the plain crust colour, because their value is 0 or less.
        kit.Ball(.5f, .23f, .17f, (_, facing) => ((Paint)0xC8742F).Mix(0xF0B65A, Math.Clamp(facing.Y, 0, 1)), 2, smooth: true);
        for (int i = -1; i <= 1; i++)
            using (kit.At(i * .24f, .13f, .1f, 0, 25, 30)) kit.Box(.06f, .1f, .12f, Palette.WheatLight, .02f);
    }

    public static void MilkCan(Kit kit)
    {
        using var _ = kit.At(0, -.3f, 0);
        kit.Lathe([(.2f, 0), (.22f, .28f), (.12f, .42f), (.12f, .5f), (.16f, .54f), (0, .56f)], 10, ring => ring < 2 ? 0xD5E2EC : 0xEEF5FA, 50);
        // These profiles begin at -.14, which cancels the .14 of the scope, so both stand level
        // with the can.
        foreach (int side in Solids.Sides)
            using (kit.At(side * .44f, .14f, 0)) kit.Lathe([(.1f, -.14f), (.12f, .1f), (.05f, .2f), (0, .2f)], 8, Palette.White, 50);
    }

    public static void SugarCubes(Kit kit)
    {
        // The lower cubes end at -.28 + .27 = -.01, and the upper one begins at -.02, so it rests
        // on them without a gap.
        foreach (var (x, y, turn) in (ReadOnlySpan<(float, float, float)>)[(-.24f, -.28f, 14), (.2f, -.28f, -10), (-.02f, -.02f, 28)])
            using (kit.At(x, y, 0, turn)) kit.Box(.28f, .27f, .24f, Palette.White, .05f);
    }

    /// <summary>
    /// An overload instead of an optional parameter lets this method also fit a delegate that takes
    /// only a kit.
    /// </summary>
    public static void Bottle(Kit kit) => Bottle(kit, Palette.Orange);

    public static void Bottle(Kit kit, Paint juice)
    {
        using var _ = kit.At(0, -.31f, 0);
        // Rings 0 to 2 reach up to the shoulder and show the juice. The neck above stays pale.
        kit.Lathe([(.17f, 0), (.19f, .06f), (.19f, .3f), (.08f, .42f), (.08f, .54f), (0, .54f)], 10, ring => ring < 3 ? juice : 0xDDF3F2, 50);
        using (kit.At(0, .53f, 0)) kit.Lathe([(.1f, 0), (.1f, .08f), (0, .08f)], 8, Palette.Red);
        using (kit.At(.34f, .12f, 0)) kit.Ball(.15f, .15f, .15f, juice, 2, smooth: true);
    }

    public static void Popcorn(Kit kit)
    {
        using (kit.At(0, -.32f, 0)) kit.Lathe([(.18f, 0), (.26f, .38f)], 10, Palette.Red);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .1f, -.31f, .19f, 0, -8, side * -6)) kit.Box(.07f, .37f, .02f, Palette.White, 0);
        // Steps of 1.9 radians don't divide a full turn evenly, so the seven pieces all get
        // different places on the ellipse. Their heights repeat as .1, .17 and .24.
        for (int i = 0; i < 7; i++)
            using (kit.At(.2f * MathF.Cos(i * 1.9f), .1f + i % 3 * .07f, .12f * MathF.Sin(i * 1.9f)))
                kit.Ball(.11f, .1f, .1f, i % 2 == 0 ? Palette.WheatLight : Palette.White, 1, .1f);
    }

    public static void Jar(Kit kit) => Jar(kit, 0xE0394E);

    public static void Jar(Kit kit, Paint jam)
    {
        using var _ = kit.At(0, -.3f, 0);
        kit.Lathe([(.2f, 0), (.26f, .06f), (.26f, .36f), (.2f, .42f), (0, .42f)], 10, jam, 50);
        using (kit.At(0, .42f, 0)) kit.Lathe([(.24f, 0), (.25f, .12f), (0, .14f)], 10, Palette.White);
        // The label covers heights .1 to .3, inside the straight part of the glass between .06 and
        // .36, so it can be flat and upright.
        using (kit.At(0, .1f, .25f)) kit.Box(.24f, .2f, .03f, Palette.Cream, .01f);
    }

    public static void Yarn(Kit kit)
    {
        // The sign of the sine changes whenever x + y grows by pi / 32, about .1, which gives
        // diagonal stripes.
        kit.Ball(.3f, .3f, .22f, (at, _) => MathF.Sin((at.X + at.Y) * 32) > 0 ? 0xE97C9B : 0xD9546A, 2);
        // The needles cross inside the ball, near y = .07, so only their ends stick out.
        foreach (int side in Solids.Sides) kit.Limb(new(-side * .4f, -.28f, .1f), new(side * .3f, .34f, .16f), .025f, .025f, Palette.WoodLight, 6);
    }

    public static void Pot(Kit kit)
    {
        using var _ = kit.At(0, -.26f, 0);
        kit.Lathe([(.28f, 0), (.34f, .08f), (.34f, .3f), (0, .32f)], 12, 0x3E8E86, 40);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .4f, .2f, 0)) kit.Box(.14f, .07f, .08f, Palette.Iron, .02f);
        // The lid's radius of .35 is slightly more than the pot's .34, so it covers the rim. Rings
        // 2 and 3 are the knob.
        using (kit.At(0, .32f, 0))
            kit.Lathe([(.35f, 0), (.24f, .1f), (.05f, .14f), (.07f, .2f), (0, .22f)], 12, ring => ring < 2 ? 0x5DB5AB : Palette.Wheat, 40);
    }

    public static void PaperLantern(Kit kit)
    {
        // The threshold of .4 instead of 0 makes the light bands narrower than the red ones, about
        // 37% of each period of .14.
        kit.Ball(.26f, .28f, .2f, (at, _) => MathF.Sin(at.Y * 44) > .4f ? 0xFFC27A : 0xE8503A, 2);
        using (kit.At(0, .25f, 0)) kit.Box(.2f, .08f, .16f, Palette.Wheat, .01f);
        using (kit.At(0, -.35f, 0)) kit.Box(.2f, .08f, .16f, Palette.Wheat, .01f);
    }

    public static void Teacup(Kit kit)
    {
        using var _ = kit.At(0, -.24f, 0);
        kit.Lathe([(.4f, 0), (.42f, .05f), (0, .06f)], 12, Palette.Wheat);
        // Ring 3 is the tea: it runs from the inner edge of the rim to the middle, .04 lower.
        kit.Lathe([(.14f, .05f), (.27f, .2f), (.3f, .42f), (.26f, .42f), (0, .38f)], 12, ring => ring == 3 ? 0xB5743C : Palette.White, 40);
        // The handle is two limbs that share the point (.42, .26). Move it in both, or the handle
        // breaks apart.
        kit.Limb(new(.28f, .34f, 0), new(.42f, .26f, 0), .035f, .035f, Palette.White, 6);
        kit.Limb(new(.42f, .26f, 0), new(.26f, .16f, 0), .035f, .035f, Palette.White, 6);
    }

    public static void Kettle(Kit kit)
    {
        using var _ = kit.At(0, -.28f, 0);
        kit.Lathe([(.26f, 0), (.34f, .1f), (.28f, .34f), (.1f, .42f), (.05f, .46f), (.07f, .52f), (0, .54f)], 12,
            ring => ring < 4 ? 0x4C9BD6 : Palette.Wheat, 40);
        kit.Limb(new(.28f, .16f, 0), new(.5f, .4f, 0), .07f, .04f, 0x4C9BD6, 7);
        // The handle is on the side opposite the spout, and its two limbs also share their outer
        // point.
        kit.Limb(new(-.26f, .34f, 0), new(-.46f, .3f, 0), .035f, .035f, Palette.Wood, 6);
        kit.Limb(new(-.46f, .3f, 0), new(-.3f, .1f, 0), .035f, .035f, Palette.Wood, 6);
    }

    public static void Book(Kit kit)
    {
        // The opposite turns bring the outer edges of the pages forward and leave the fold at the
        // back, like an open book.
        foreach (int side in Solids.Sides)
            using (kit.At(side * .25f, -.2f, 0, side * -14)) kit.Box(.48f, .42f, .06f, side < 0 ? Palette.White : Palette.Cream, .01f);
        using (kit.At(0, -.26f, -.03f)) kit.Box(1.08f, .5f, .04f, Palette.Red, .01f);
    }

    public static void Compasses(Kit kit)
    {
        foreach (int side in Solids.Sides) kit.Limb(new(0, .26f, 0), new(side * .24f, -.26f, 0), .045f, .02f, Palette.Iron, 6);
        using (kit.At(0, .28f, 0)) kit.Ball(.07f, .07f, .05f, Palette.Wheat);
    }

    public static void Masks(Kit kit)
    {
        foreach (int side in Solids.Sides)
            using (kit.At(side * .26f, side * .03f, 0, 0, 0, side * 8))
            {
                kit.Ball(.22f, .27f, .08f, side < 0 ? Palette.Wheat : Palette.White, 2, smooth: true);
                // The eyes and the mouth are built in the tilted scope, so they follow the mask.
                // Their z is close to the face's depth of .08; further from the middle the face
                // curves back, and they would float.
                foreach (int eye in Solids.Sides)
                    using (kit.At(eye * .08f, .06f, .08f)) kit.Ball(.035f, .03f, .02f, Palette.Ink);
                using (kit.At(0, -.1f, .075f)) kit.Ball(.08f, .03f, .02f, Palette.Red);
            }
    }
}
