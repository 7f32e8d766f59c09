/*
 * Models headwear in the head's own frame, whose origin is the middle of the head and whose face
 * looks to +z. FigureHeads.Head calls Hat last; Hat sends caps and helmets to the detailed
 * builders here and leaves other choices to Heads.Hat. The builders add their parts straight to
 * the kit. Nested using scopes decide where a part lands, so moving a call across a scope moves
 * the part.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds hats for the large pictures of people. Caps and helmets have more details than in the town, all others are the same.</summary>
static class FigureHats
{
    public static void Hat(Kit kit, PersonLook look)
    {
        switch (look.Hat)
        {
            case Headwear.Cap or Headwear.Captain:
                Cap(kit, look, look.Hat == Headwear.Captain);
                break;
            case Headwear.Pilot or Headwear.Racer:
                Helmet(kit, look, look.Hat == Headwear.Racer);
                break;
            default:
                Heads.Hat(kit, look);
                break;
        }
    }

    static void Cap(Kit kit, PersonLook look, bool isCaptain)
    {
        // This tilted frame lasts until the method ends, so band, crown, visor, cord and badge
        // lean together. In both variants the crown starts slightly below the band's upper edge,
        // which leaves no gap.
        using var _ = kit.At(0, .175f, -.03f, 0, -11);
        if (isCaptain)
        {
            kit.Lathe([(.42f, -.03f), (.44f, -.02f), (.445f, .09f), (.43f, .1f)], 14, look.HatBand, 60);
            kit.Lathe([(.43f, .08f), (.5f, .14f), (.545f, .195f), (.545f, .235f), (.5f, .268f), (.36f, .3f), (.18f, .318f), (0, .322f)], 14, look.HatPaint, 80);
        }
        else
        {
            kit.Lathe([(.42f, -.03f), (.442f, -.02f), (.446f, .06f), (.44f, .075f)], 14, look.HatBand, 60);
            kit.Lathe([(.438f, .065f), (.47f, .12f), (.475f, .18f), (.43f, .27f), (.32f, .34f), (.16f, .37f), (0, .378f)], 14, look.HatPaint, 80);
        }
        // The visor is part of a ring that slopes down towards the front.
        kit.Surface((u, v) =>
        {
            // Turn runs from -1.15 to 1.15 radians. The root of the cosine narrows the visor from
            // .19 in front to about .033 at its ends, where 1.15 * 1.34 = 1.54 is just below a
            // quarter turn. With a wider span, Max would keep the root from giving NaN.
            float turn = (u - .5f) * 2.3f, out_ = v * .19f * MathF.Sqrt(MathF.Max(0, MathF.Cos(turn * 1.34f)));
            return new(MathF.Sin(turn) * (.43f + out_), -.015f - out_ * .42f + .03f * turn * turn * v, MathF.Cos(turn) * (.43f + out_));
        }, 30, 8, (_, _) => look.HatBand * .8f, new(0, -9, 0), 80, twoSided: true);
        // The cord reaches 1.02 radians to each side, just outside the band. The two balls below
        // cover its ends: sin(1.02) * .452 is about .385.
        kit.Tube([.. Enumerable.Range(0, 13)
            .Select(i => (i - 6) * .17f)
            .Select(turn => (new Vector3(MathF.Sin(turn) * .452f, .012f, MathF.Cos(turn) * .452f), .014f))
        ], Palette.Wheat, facets: 10);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .39f, .012f, .235f)) kit.Ball(.024f, .024f, .024f, Palette.Wheat, 3, smooth: true);
        // Anchor and Horn use coordinates relative to this frame, so they must be called after it.
        // The captain's crown flares outwards here, hence the different tilt.
        using var badge = kit.At(0, isCaptain ? .105f : .12f, isCaptain ? .475f : .468f, 0, isCaptain ? 22 : 2);
        kit.Ball(.066f, .066f, .02f, isCaptain ? look.HatBand : Palette.Wheat, 3, smooth: true);
        if (isCaptain)
            Anchor(kit);
        else
            Horn(kit);
    }

    static void Anchor(Kit kit)
    {
        kit.Tube([(new(0, .05f, .02f), .009f), (new(0, -.045f, .024f), .009f)], Palette.Wheat, facets: 10);
        kit.Tube([(new(-.026f, .028f, .022f), .008f), (new(.026f, .028f, .022f), .008f)], Palette.Wheat, facets: 10);
        kit.Tube([
            (new(-.045f, -.012f, .02f), .006f),
            (new(-.028f, -.04f, .022f), .009f),
            (new(0, -.05f, .024f), .01f),
            (new(.028f, -.04f, .022f), .009f),
            (new(.045f, -.012f, .02f), .006f)
        ], Palette.Wheat, facets: 10);
    }

    /// <summary>Adds a post horn, the emblem of the post office.</summary>
    static void Horn(Kit kit)
    {
        // The postman's badge is plain Wheat, so the horn needs a darker shade to stand out on it.
        var brass = ((Paint)Palette.Wheat) * .62f;
        kit.Tube([
            (new(-.044f, .012f, .018f), .005f), (new(-.012f, .026f, .022f), .006f), (new(.018f, .01f, .022f), .007f), (new(.006f, -.02f, .022f), .008f),
            (new(-.02f, -.014f, .022f), .008f), (new(-.012f, .016f, .022f), .009f), (new(.03f, .03f, .02f), .017f)
        ], brass, facets: 10);
    }

    /// <summary>Adds a cap with ear flaps, and goggles on the forehead.</summary>
    static void Helmet(Kit kit, PersonLook look, bool isRacer)
    {
        var (paint, trim) = (look.HatPaint, look.HatBand);
        // Returns Scalp.Up for the lower edge of the cap, which runs above the forehead, and below the ears at the sides and the back.
        static float Edge(float turn)
        {
            // Side is 0 up to 42 degrees from the front and 1 from 78 degrees on, with a smooth
            // cubic between. The edge drops from 31 to -27; at 60 degrees, side is .5 and the
            // result is 31 - 29 = 2.
            float side = Math.Clamp((MathF.Abs(turn) - 42) / 36, 0, 1);
            return 31 - 58 * side * side * (3 - 2 * side);
        }
        kit.Surface((u, v) =>
        {
            float turn = u * 360 - 180;
            return new Scalp(turn, float.Lerp(Edge(turn), 90, v), .055f).At;
        }, 90, 24, (_, _) => paint, default, 80);
        kit.Tube([.. Enumerable.Range(0, 49).Select(i => i * 7.5f - 180).Select(turn => (new Scalp(turn, Edge(turn), .045f).At, .021f))],
            isRacer ? trim : paint * .8f, facets: 10);
        // This line runs over the top: past 90, the turn flips to the back and the height falls
        // again. The term with 31 starts it at the front edge and fades towards the top, so 42
        // becomes 42 + 16.5 = 58.5.
        kit.Tube([.. Enumerable.Range(0, 13)
            .Select(i => i * 14f)
            .Select(up => (new Scalp(up < 90 ? 0 : 180, (up < 90 ? up : 180 - up) + (up < 90 ? 31 * (1 - up / 90) : 0), .056f).At, isRacer ? .034f : .008f))
        ], isRacer ? trim : paint * .75f, .5f, facets: 12);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .445f, -.11f, .02f, side * 6)) kit.Ball(.05f, .15f, .115f, paint * .95f, 4, smooth: true);
            using (kit.At(side * .488f, -.13f, .03f)) kit.Ball(.014f, .024f, .024f, Palette.Wheat, 3, smooth: true);
            if (!isRacer)
                kit.Tube([(new(side * .46f, -.22f, .04f), .013f), (new(side * .44f, -.32f, .1f), .012f), (new(side * .41f, -.39f, .12f), .011f)],
                    paint * .75f, facets: 10);
            kit.Tube([.. Enumerable.Range(0, 9).Select(i => (new Scalp(side * (38 + i * 17), 47 - i * 3, .062f).At, .024f))], Palette.Ink, .5f, facets: 10);
            var at = new Scalp(side * 21, 47, .07f).At;
            using var _ = kit.Turned(at, at with { Z = at.Z - .9f }, at + new Vector3(0, -.04f, .12f));
            // Lathe builds around y, so a quarter turn makes the goggles face outwards. Both
            // frames last until the end of this pass, so parts added below belong to the goggles.
            using var flat = kit.At(0, 0, 0, 0, 90);
            kit.Lathe([(.1f, -.03f), (.122f, -.01f), (.122f, .028f), (.1f, .04f), (.092f, .03f)], 12, isRacer ? Palette.Wheat : 0xC9954A, 60);
            kit.Lathe([(.095f, .02f), (.08f, .034f), (.045f, .044f), (0, .047f)], 12, ring => ring > 1 ? Palette.GlassLight : Palette.Glass, 80);
            using (kit.At(-.03f, .043f, -.03f, 40)) kit.Ball(.034f, .006f, .014f, 0xFFFFFF, 3, smooth: true);
        }
        if (isRacer)
            foreach (int side in Solids.Sides)
            {
                var star = new Scalp(side * 66, 44, .07f).At;
                using (kit.Turned(star, Vector3.UnitY, star)) kit.Star(.075f, Palette.Wheat);
            }
    }
}
