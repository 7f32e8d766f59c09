/*
 * Covers the head with a plain ball of hair, and then adds the locks, curls, braids or puffs of
 * the person's style on top. Hair is the entry point: it selects the style and finally adds a
 * beard or moustache. Most styles describe locks by Scalp positions, which Tuft turns into tubes:
 * an angle around the head with 0 at the front, an angle upwards, and a distance from the scalp.
 * Sides are 1 for the person's left and -1 for the right, and mirrored styles multiply their
 * angles or x by them.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds the hair of figures from locks that lie on the head. Each lock is thicker in its middle.</summary>
static class FigureHair
{
    /// <summary>
    /// Adds a lock that narrows to .22 of its width, which is the usual, pointed form.
    /// </summary>
    static void Lock(Kit kit, Paint hair, float width, params ReadOnlySpan<Scalp> spots) => Tuft(kit, hair, width, .22f, spots);

    /// <summary>Adds one lock of hair.</summary>
    /// <param name="width">The radius of the lock in its middle.</param>
    /// <param name="tip">The radius at the end of the lock, as a share of <paramref name="width"/>.</param>
    /// <param name="spots">The points through which the lock runs.</param>
    static void Tuft(Kit kit, Paint hair, float width, float tip, params ReadOnlySpan<Scalp> spots)
    {
        // The radius is .7 of the width at the root, the full width between, and the tip's share
        // at the end. A Lock of width .088 with three spots thus gets .062, .088 and .019. The
        // last point is tested first, so a single spot would count as the tip.
        var points = new (Vector3, float)[spots.Length];
        for (int i = 0; i < points.Length; i++)
            points[i] = (spots[i].At, width * (i == points.Length - 1 ? tip : i == 0 ? .7f : 1));
        // The hair is lighter where it faces upwards.
        kit.Tube(points, (at, facing) => hair * (.93f + .13f * facing.Y), .55f, new(0, -.02f, -.05f));
    }

    /// <summary>
    /// Builds all hair of a person, including the beard. The face is needed only for the moustache,
    /// which follows its surface.
    /// </summary>
    public static void Hair(Kit kit, PersonLook look, Skin face)
    {
        var hair = look.Hair;
        // This is slightly darker than the paint of the locks in Tuft, so the locks stand out from
        // the ball beneath them.
        Brush strands = (_, facing) => hair * (.9f + .12f * facing.Y);
        using (kit.At(0, .065f, -.075f)) kit.Ball(.432f, .39f, .378f, strands, 4, smooth: true);
        switch (look.Style)
        {
            // Only short hair adapts to a hat. Without a hat, or with flowers, short hair fails
            // this condition and reaches the default case, which combs it across the forehead.
            case HairStyle.Short when look.Hat is not (Headwear.None or Headwear.Flowers):
                UnderHat(kit, hair, look.Hat);
                break;
            case HairStyle.Bob:
                Bob(kit, hair);
                break;
            case HairStyle.Bun:
                Parted(kit, hair);
                Bun(kit, hair);
                break;
            case HairStyle.Puffs:
                Parted(kit, hair);
                foreach (int side in Solids.Sides) Puff(kit, hair, look.HatBand, side);
                break;
            case HairStyle.Curls:
                Curls(kit, hair);
                break;
            case HairStyle.Wild:
                Wild(kit, hair);
                break;
            default:
                Swept(kit, hair);
                if (look.Style == HairStyle.Short)
                    // One short lock stands up, so that the hair isn't too tidy.
                    Lock(kit, hair, .06f, new(50, 74, .005f), new(20, 82, .05f), new(-40, 74, .085f));
                // The single braid hangs on the left. Both kinds of braids take the paint of the
                // hat band for their ribbons.
                if (look.Style == HairStyle.Braid)
                    Braid(kit, hair, look.HatBand, 1);
                if (look.Style == HairStyle.Braids)
                    foreach (int side in Solids.Sides) Braid(kit, hair, look.HatBand, side);
                // Four locks per side start at 62 to 128 degrees from the front, which leaves the
                // face free. Their ends are .3 away from the scalp, so they hang outside the neck
                // instead of following the head inwards.
                if (look.Style == HairStyle.Long)
                    foreach (int side in Solids.Sides)
                        for (int i = 0; i < 4; i++)
                            Lock(kit, hair, .1f, new(side * (62 + i * 22), 40), new(side * (72 + i * 20), 0, .06f), new(side * (70 + i * 20), -55, .3f));
                break;
        }
        // A beard always comes with a moustache, even if HasMoustache is false.
        if (look.HasBeard) Beard(kit, hair);
        if (look.HasMoustache || look.HasBeard) Moustache(kit, hair, face);
    }

    /// <summary>Adds hair that is combed across the forehead, from a parting on the left side of the head.</summary>
    static void Swept(Kit kit, Paint hair)
    {
        for (int i = 0; i < 6; i++)
        {
            // The roots stay close together, from 38 to 18 degrees, while the ends fan out from 34
            // to -66. The middle spot is halfway between them: for i = 5, it is at -24, between 18
            // and -66. Changing the step of the roots means changing the i * 2 there too.
            float end = 34 - i * 20;
            Lock(kit, hair, .088f + i % 2 * .012f,
                new(38 - i * 4, 68, .02f), new((38 + end) / 2 - i * 2, 50 - i * 1.5f, .065f), new(end, 25 + i % 2 * 3, .035f));
        }
        foreach (int side in Solids.Sides)
        {
            Lock(kit, hair, .07f, new(side * 58, 48), new(side * 70, 22, .045f), new(side * 72, -6, .02f));
            Lock(kit, hair, .085f, new(side * 78, 50), new(side * 92, 14, .04f), new(side * 100, -22, .02f));
        }
    }

    /// <summary>Adds only the hair that is visible below a hat.</summary>
    static void UnderHat(Kit kit, Paint hair, Headwear hat)
    {
        // A hat is either a helmet, one with a wide brim, or neither. Below, root > 40 stands for
        // the wide brim.
        bool isHelmet = hat is Headwear.Pilot or Headwear.Racer;
        // Hats with a wide brim sit farther back on the head.
        float root = hat is Headwear.Straw or Headwear.Explorer ? 56 : 34;
        for (int i = 0; i < 6; i++)
        {
            float end = 44 - i * 17;
            // The roots lie .01 inside the scalp, hidden by the hat, and only the ends come out on
            // the forehead. Every other lock ends 3 degrees higher, which makes the edge uneven.
            Lock(kit, hair, .07f,
                new(end + 14, root, -.01f),
                new(end + 8, (root + 18) / 2, isHelmet ? .018f : root > 40 ? .04f : .004f),
                new(end, (isHelmet ? 17 : root > 40 ? 21 : 12) + i % 2 * 3, .018f));
        }
        // With a helmet, no hair is added at the sides.
        if (isHelmet)
            return;
        foreach (int side in Solids.Sides)
        {
            Lock(kit, hair, .062f, new(side * 62, 30, -.02f), new(side * 69, 12, .022f), new(side * 70, -11, .012f));
            Lock(kit, hair, .08f, new(side * 82, 24, -.01f), new(side * 93, 4, .03f), new(side * 100, -26, .02f));
        }
    }

    /// <summary>
    /// Adds hair that is parted in the middle, as the base for a bun or puffs. The locks of both
    /// sides start only 4 and 6 degrees from the middle and run backwards around the head.
    /// </summary>
    static void Parted(Kit kit, Paint hair)
    {
        foreach (int side in Solids.Sides)
        {
            Lock(kit, hair, .12f, new(side * 4, 62, .01f), new(side * 34, 42, .05f), new(side * 66, 20, .045f), new(side * 92, 4, .02f));
            Lock(kit, hair, .13f, new(side * 6, 78, .01f), new(side * 60, 52, .045f), new(side * 98, 26, .04f), new(side * 130, 8, .02f));
            // This thin lock hangs down beside the face.
            Lock(kit, hair, .034f, new(side * 70, 12, .04f), new(side * 76, -8, .05f), new(side * 66, -26, .05f), new(side * 74, -36, .07f));
        }
    }

    static void Bun(Kit kit, Paint hair)
    {
        using var _ = kit.At(0, .47f, -.09f);
        kit.Ball(.16f, .14f, .16f, (_, facing) => hair * (.92f + .12f * facing.Y), 4, smooth: true);
        // The hair is wound in a spiral, from the outside to the top.
        kit.Tube([.. Enumerable.Range(0, 22).Select(i => (MathF.SinCos(i * .62f), i / 21f)).Select(at =>
            (new Vector3(at.Item1.Cos * .165f * (1 - at.Item2 * .72f), -.05f + at.Item2 * .19f, at.Item1.Sin * .165f * (1 - at.Item2 * .72f)),
                .05f - at.Item2 * .014f))],
            (_, facing) => hair * (.95f + .13f * facing.Y), facets: 16);
    }

    static void Puff(Kit kit, Paint hair, Paint band, int side)
    {
        // The roll has the opposite sign of the side, so each puff leans outwards. The band and
        // the ball are placed in this tilted space.
        using var _ = kit.At(side * .37f, .3f, -.1f, 0, 0, side * -42);
        using (kit.At(0, -.01f, 0)) kit.Lathe([(.07f, 0), (.105f, .01f), (.11f, .035f), (.09f, .06f)], 12, band, 70);
        using var ball = kit.At(0, .19f, 0);
        kit.Ball(.17f, .165f, .17f, hair * .9f, 3, smooth: true);
        for (int i = 0; i < 60; i++)
        {
            // Spreads 60 small balls evenly over the puff: up falls in equal steps from .983 to
            // -.983, around is the radius of the sphere at that height, and each ball is a golden
            // angle further on. The 30 is half the number of balls; with more balls, up would drop
            // below -1 and the square root would be NaN.
            float up = 1 - (i + .5f) / 30, around = MathF.Sqrt(1 - up * up);
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            using (kit.At(cos * around * .165f, up * .16f, sin * around * .165f))
                kit.Ball(.046f, .046f, .046f, (_, facing) => hair * (.95f + .25f * facing.Y), 2, smooth: true);
        }
    }

    static void Bob(Kit kit, Paint hair)
    {
        // The fringe consists of 13 locks between 57 and -57 degrees. Their roots are at .7 of
        // these angles, so the locks fan out, and they end a little higher towards the sides.
        for (int i = 6; i >= -6; i--)
        {
            float turn = i * 9.5f;
            Lock(kit, hair, .06f, new(turn * .7f, 74, .02f), new(turn, 48, .055f), new(turn, 21 + MathF.Abs(i) * .4f, .045f));
        }
        // The ends are closer to the scalp than the spots before them, .07 instead of .1, so the
        // hair curves inwards at the bottom.
        foreach (int side in Solids.Sides)
            for (int i = 0; i < 6; i++)
                Lock(kit, hair, .1f,
                    new(side * (54 + i * 20), 62, .02f),
                    new(side * (68 + i * 20), 20, .07f),
                    new(side * (66 + i * 20), -24, .1f),
                    new(side * (56 + i * 21), -46, .07f));
    }

    /// <summary>Adds curls, each in the shape of a small spiral.</summary>
    static void Curls(Kit kit, Paint hair)
    {
        // The start angle grows with each curl that is built, so that neighbours don't look alike.
        float salt = 0;
        for (int row = 0; row < 6; row++)
        {
            int count = row == 5 ? 5 : 13 - row;
            for (int i = 0; i < count; i++)
            {
                // Odd rows are shifted by half a step, which closes the gaps of the row below. The
                // angles run from 0 to 360, so the check below folds them to at most 180 on either
                // side. In the lowest row, i = 2 is at 55 degrees and is skipped, while i = 3 at
                // 83 is kept. From 34 degrees upwards, the limit of 0 skips none.
                float turn = (i + row % 2 * .5f) * 360 / count, up = -38 + row * 22;
                // There are no curls in front of the face.
                if (MathF.Abs(turn > 180 ? turn - 360 : turn) < (up < 20 ? 64 : up < 34 ? 50 : 0))
                    continue;
                Curl(kit, hair, new Scalp(turn, up, .06f + (up < 0 ? .05f : 0)).At, .082f, salt += 1.7f);
            }
        }
        // Seven smaller curls form the hairline above the forehead.
        for (int i = -3; i <= 3; i++)
            Curl(kit, hair, new Scalp(i * 17, 36 - MathF.Abs(i) * 1.5f, .02f).At, .058f, salt += 1.7f);
    }

    static void Curl(Kit kit, Paint hair, Vector3 at, float size, float start)
    {
        // The curl faces away from the middle of the head. The double cross product gives the
        // upward direction along the scalp, but it shrinks to zero where the scalp faces straight
        // up or down, so the z axis replaces it near there.
        using var _ = kit.Turned(at, MathF.Abs(Vector3.Normalize(at).Y) > .95f ? Vector3.UnitZ : Vector3.Cross(at, Vector3.Cross(Vector3.UnitY, at)), at);
        // Eight points make slightly more than one turn. The spiral narrows to .15 of its size and
        // rises by half of it, so its middle stands out from the head.
        kit.Tube([.. Enumerable.Range(0, 8).Select(i => (MathF.SinCos(start + i * .95f), i / 7f)).Select(turn =>
            (new Vector3(turn.Item1.Cos, turn.Item1.Sin, 0) * size * (1 - turn.Item2 * .85f) + new Vector3(0, 0, turn.Item2 * size * .5f),
                size * (.62f - turn.Item2 * .2f)))],
            (_, facing) => hair * (.93f + .16f * facing.Y), facets: 12);
    }

    /// <summary>Adds hair that sticks out in all directions. It is thinner on top.</summary>
    static void Wild(Kit kit, Paint hair)
    {
        for (int row = 0; row < 5; row++)
        {
            int count = 15 - row * 2;
            for (int i = 0; i < count; i++)
            {
                // off is the angle from the front on either side. Tufts too close to the face are
                // skipped; the limit shrinks in the higher rows, and the top row goes all the way
                // round.
                float turn = (i + row % 2 * .5f) * 360 / count, up = -24 + row * 20, off = MathF.Abs(turn > 180 ? turn - 360 : turn);
                if (off < (row < 2 ? 66 : row == 2 ? 58 : row == 3 ? 38 : 0))
                    continue;
                // The same wind bends the middle and the end of a tuft, so it leans without a
                // kink. side moves the end 9 degrees further towards the back.
                float side = turn > 180 ? -1 : 1, wind = kit.Random(-7, 7), far = row < 4 ? kit.Random(.19f, .25f) : .12f;
                Tuft(kit, hair, .135f, .42f, new(turn, up - 4, .02f), new(turn + wind, up + 2, far * .65f), new(turn + side * 9 + wind, up + 12, far));
            }
        }
        // Three shorter tufts per side fill the hairline above the forehead.
        foreach (int side in Solids.Sides)
            for (int i = 0; i < 3; i++)
                Tuft(kit, hair, .085f, .35f,
                    new(side * (8 + i * 17), 46 - i * 3, .01f),
                    new(side * (18 + i * 17), 50 - i * 5, .07f),
                    new(side * (34 + i * 17), 46 - i * 7, .11f));
    }

    static void Braid(Kit kit, Paint hair, Paint ribbon, int side)
    {
        ReadOnlySpan<Vector3> path =
        [
            new(side * .34f, -.16f, -.04f),
            new(side * .41f, -.33f, .09f),
            new(side * .37f, -.52f, .2f),
            new(side * .33f, -.72f, .25f)
        ];
        const int knots = 9;
        for (int i = 0; i < knots; i++)
        {
            // The factor stays just below 3 because (int)at + 1 must not exceed 3, the last index
            // of the path. For i = 4, at is 1.495, which is about halfway between points 1 and 2.
            float at = i / (float)(knots - 1) * 2.99f;
            var (low, high) = (path[(int)at], path[(int)at + 1]);
            var middle = Vector3.Lerp(low, high, at - (int)at);
            float size = .088f - i * .0035f;
            // Each knot is a pair of balls tilted in opposite directions, one of them slightly
            // higher, so that the pairs look interwoven. They shrink from .088 to .06 towards the
            // end.
            foreach (int strand in Solids.Sides)
                using (kit.At(middle.X + strand * size * .42f, middle.Y + (strand > 0 ? .018f : 0), middle.Z, 0, 0, strand * 38))
                    kit.Ball(size * .62f, size * .95f, size * .72f, (_, facing) => hair * (.93f + .14f * facing.Y), 3, smooth: true);
        }
        // The ribbon and the loose tail hang from the last point of the path, so they follow if
        // the path changes.
        var end = path[3];
        using (kit.At(end.X, end.Y - .05f, end.Z)) kit.Ball(.052f, .03f, .052f, ribbon, 3, smooth: true);
        kit.Tube([
            (end + new Vector3(0, -.06f, 0), .03f),
            (end + new Vector3(side * .005f, -.12f, .005f), .05f),
            (end + new Vector3(side * -.01f, -.19f, 0), .012f)
        ], hair);
    }

    static void Beard(Kit kit, Paint hair)
    {
        for (int i = -6; i <= 6; i++)
        {
            // off is the distance from the chin in steps. Near the chin, the roots are low and the
            // ends stand .13 off; towards the ears, the roots climb from -26 over -14 to -2
            // degrees, and the locks become thinner and flatter.
            float off = MathF.Abs(i);
            Tuft(kit, hair, off > 4 ? .062f : .086f, .3f,
                new(i * 13, off < 2 ? -43 : off < 4 ? -34 : -2 - (6 - off) * 12, .008f),
                new(i * 12, off < 4 ? -50 : -36, .045f),
                new(i * 9.5f, -66 + off * 1.2f, .13f - off * .012f));
        }
    }

    static void Moustache(Kit kit, Paint hair, Skin face)
    {
        // Both halves start .012 from the middle of the face, so their thick inner ends overlap
        // and leave no gap. The outer ends become thin and turn upwards.
        foreach (int side in Solids.Sides)
            kit.Tube([
                (face.At(side * .012f, -.128f, .02f), .034f),
                (face.At(side * .08f, -.146f, .024f), .04f),
                (face.At(side * .15f, -.138f, .018f), .026f),
                (face.At(side * .196f, -.1f, .016f), .009f)
            ], (_, facing) => hair * (.96f + .1f * facing.Y), .8f);
    }
}
