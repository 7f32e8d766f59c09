/*
 * Models a cat that sleeps on top of a telephone switchboard with plugged cords and a hanging
 * receiver. Build places the switchboard first, then moves up to its lid and adds the body, tail,
 * paws and head relative to that point. Each using restores the position of the kit when its scope
 * ends, so moving a part into another scope also moves it in the model. Several numbers repeat the
 * radii of the body or the head, and must change together with them.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds the town's cat, asleep on the telephone switchboard.</summary>
static class SleepingCat
{
    /// <summary>
    /// Cast these to Paint before scaling them, as the body does. Multiplying the int would change
    /// the number instead of the brightness.
    /// </summary>
    const int Coat = 0xA9A09B, Stripe = 0x77706C, Fur = 0xFBF5EC;

    public static void Build(Kit kit)
    {
        Exchange(kit);
        // The height is that of the lid's upper side, and it applies until the end of the method.
        using var _ = kit.At(0, .94f, .02f);
        using (kit.At(.06f, .2f, -.04f))
        {
            // The press works on a ball of radius 1. Cutting it off at -.72 leaves .72 * .27 =
            // .194 below the centre, so the flat belly rests just above the lid, which is .2
            // below.
            kit.Ball(.5f, .27f, .36f, (_, facing) => ((Paint)Coat) * (.95f + .08f * facing.Y), 5, smooth: true,
                press: at => at with { Y = MathF.Max(at.Y, -.72f) });
            // Each stripe climbs from an angle of .25 near the front to 1.45 near the top of the
            // back, in radians, and gets thin at both ends.
            foreach (int i in (ReadOnlySpan<int>)[-1, 0, 1, 2])
                kit.Tube([.. Enumerable.Range(0, 7)
                    .Select(step => (.25f + step * .2f, i * .17f + .07f))
                    .Select(at => Over(at.Item2, at.Item1))
                    .Select((at, step) => (at, step is 0 or 6 ? .006f : .027f))
                ], Stripe, .3f, new(.1f, 0, 0), 12);
        }
        // The tail hangs over the edge of the switchboard.
        kit.Tube([
            (new(.46f, .1f, .05f), .07f), (new(.56f, .08f, .22f), .072f), (new(.5f, .04f, .36f), .07f),
            (new(.44f, -.14f, .41f), .066f), (new(.4f, -.32f, .4f), .06f), (new(.45f, -.42f, .4f), .05f)
        ], (at, _) => at.Y < -.36f ? Stripe : MathF.Sin(at.Y * 34) > .55f && at.Y < .05f ? Stripe : Coat, facets: 18);
        // Both paws start inside the body, so that only their front ends stick out.
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-.36f, .3f), (-.1f, .34f)])
            kit.Tube([(new(x + .1f, .06f, z - .16f), .07f), (new(x, .055f, z + .02f), .068f)], Fur, .8f, new(x, -1, z), 18);
        Head(kit);

        // Returns a point just outside the body, .002 beyond its radii of .27 and .36, so that the
        // stripes don't sink in. A turn of 0 is the front, and a quarter turn is the top.
        static Vector3 Over(float x, float turn)
        {
            // The cross-section shrinks towards the ends of the body, whose half length is .5,
            // hence .25 as its square. Beyond the ends, Max prevents the root of a negative
            // number.
            float round = MathF.Sqrt(MathF.Max(0, 1 - x * x / .25f));
            return new(x, MathF.Sin(turn) * .272f * round, MathF.Cos(turn) * .362f * round);
        }
    }

    static void Head(Kit kit)
    {
        using var head = kit.At(-.24f, .25f, .26f, -12, 8, 9);
        // This skin describes the front of the head, so that flat positions can be laid onto it.
        // The divisors are the rounded squares of the head's radii: .316, .257 and .268.
        var face = new Skin(position =>
        {
            // For example, (0, .23) gives a depth of about .12, and the middle of the face .268.
            // The minimum of .001 keeps the root real outside the outline.
            var at = new Vector3(position, MathF.Sqrt(MathF.Max(.001f, 1 - position.X * position.X / .1f - position.Y * position.Y / .066f)) * .268f);
            return (at, Vector3.Normalize(at / new Vector3(.1f, .066f, .072f)));
        });
        kit.Ball(.316f, .257f, .268f, (_, _) => Coat, 5, smooth: true);
        foreach (int side in Solids.Sides)
        {
            // These are the cheeks, the ears and the closed eyes.
            using (kit.At(side * .085f, -.085f, .2f)) kit.Ball(.1f, .075f, .085f, Fur, 4, smooth: true);
            using (kit.At(side * .2f, .17f, -.02f, side * 12, -6, side * -24))
            {
                // The press narrows only the upper half of the ear, down to 45% of its width at
                // the tip.
                kit.Ball(.1f, .17f, .05f, (_, _) => Coat, 4, smooth: true, press: at => at with { X = at.X * (1 - .55f * MathF.Max(0, at.Y)) });
                using (kit.At(0, -.005f, .03f))
                    kit.Ball(.062f, .12f, .03f, (_, _) => 0xF3B0A6, 3, smooth: true, press: at => at with { X = at.X * (1 - .55f * MathF.Max(0, at.Y)) });
            }
            // Both edges follow the same curve, from -.03 in the middle up to .004 at the corners,
            // which makes the eye look closed.
            kit.Patch(face, (side * .135f, .005f, 0), .12f,
                across => .034f * across * across - .03f - .01f * Skins.Round(across),
                across => .034f * across * across - .03f + .01f * Skins.Round(across),
                .004f, Palette.Ink);
            kit.Spot(face, side * .215f, -.07f, .09f, .06f, .002f, 0xD9A094);
            // The second whisker starts .03 lower but ends .06 lower, so the two fan out.
            for (int i = 0; i < 2; i++)
                kit.Tube([
                    (new(side * .14f, -.085f - i * .03f, .262f), .005f),
                    (new(side * .27f, -.075f - i * .045f, .27f), .0045f),
                    (new(side * .38f, -.1f - i * .06f, .24f), .002f)
                ], Palette.White, facets: 8);
            kit.Line(face, [(side * .075f, .23f, .012f), (side * .06f, .17f, .016f), (side * .055f, .11f, .005f)], Stripe);
        }
        // The middle stripe and the nose stay outside the loop, which would build them twice.
        kit.Line(face, [(0, .235f, .012f), (0, .17f, .018f), (0, .1f, .005f)], Stripe);
        using (kit.At(0, -.045f, .285f)) kit.Ball(.03f, .021f, .018f, 0xEE8F88, 3, smooth: true);
        foreach (int side in Solids.Sides)
            kit.Tube([(new(0, -.075f, .292f), .006f), (new(side * .025f, -.098f, .291f), .006f), (new(side * .055f, -.085f, .284f), .004f)],
                0x8F5A50, facets: 8);
    }

    /// <summary>Builds a telephone switchboard with three cords and a receiver.</summary>
    static void Exchange(Kit kit)
    {
        foreach (int side in Solids.Sides)
            foreach (int end in Solids.Sides)
                using (kit.At(side * .5f, 0, end * .22f)) kit.Ball(.07f, .07f, .07f, Palette.WoodDark, 3, smooth: true);
        using (kit.At(0, .05f, 0)) kit.Box(1.2f, .82f, .62f, Palette.Wood, .04f);
        // The lid ends at .86 + .08 = .94, where Build places the cat. Change both together.
        using (kit.At(0, .86f, 0)) kit.Box(1.32f, .08f, .74f, Palette.WoodDark, .03f);
        using (kit.At(0, .13f, .3f)) kit.Box(1.04f, .66f, .04f, Palette.Cream, .015f);
        // Sockets and cords share this function, so the plugs stay on their sockets when the grid
        // changes. Socket(2, 2) is at (-.08, .36).
        Vector3 Socket(int column, int row) => new(-.4f + column * .16f, .66f - row * .15f, .345f);
        for (int row = 0; row < 4; row++)
            for (int column = 0; column < 6; column++)
            {
                var at = Socket(column, row);
                // The rotation makes the axis of the lathe point out of the panel.
                using (kit.At(at.X, at.Y, at.Z, 0, 90))
                {
                    kit.Lathe([(.042f, -.02f), (.045f, .006f), (.03f, .01f), (.026f, -.004f), (0, -.004f)],
                        8, ring => ring > 2 ? Palette.Ink : Palette.Wheat, 40);
                }
            }
        foreach (var (from, to, paint) in (ReadOnlySpan<((int, int), (int, int), int)>)[
            ((0, 0), (2, 2), Palette.Red),
            ((1, 1), (4, 3), Palette.Teal),
            ((3, 0), (0, 3), Palette.Blue)
        ])
        {
            Vector3 a = Socket(from.Item1, from.Item2), b = Socket(to.Item1, to.Item2);
            // The cord sags below the midpoint and hangs away from the panel. The red one, between
            // heights .66 and .36, gets its low point at .51 - .17 = .34.
            var low = (a + b) / 2 + new Vector3(0, -.17f, .1f);
            kit.Tube([(a, .024f), (a + new Vector3(0, 0, .06f), .02f), (low, .014f), (b + new Vector3(0, 0, .06f), .02f), (b, .024f)], paint, facets: 12);
        }
        // The receiver has slipped off and hangs at the side.
        using var phone = kit.At(-.66f, .42f, .12f, 0, 0, 8);
        kit.Tube([(new(0, .12f, 0), .03f), (new(-.035f, 0, 0), .028f), (new(0, -.12f, 0), .03f)], Palette.Ink, facets: 14);
        // Only the position is mirrored, not the rotation, so both ends of the receiver face the
        // same side.
        foreach (int end in Solids.Sides)
            using (kit.At(.015f, end * .14f, 0, 0, 0, -90)) kit.Lathe([(.03f, -.03f), (.055f, .01f), (.062f, .045f), (0, .045f)], 10, Palette.Ink, 50);
        kit.Tube([(new(.01f, -.18f, 0), .01f), (new(-.05f, -.3f, .02f), .01f), (new(.06f, -.36f, .03f), .01f), (new(.1f, -.2f, .02f), .01f)],
            Palette.Ink, facets: 8);
    }
}
