/*
 * Models a head around the origin, with the face towards +z, from overlapping balls, limbs and
 * turned profiles. Head builds the skull and the ears, then calls Face, Hair and Hat, which all
 * read the same PersonLook. The parts share no computed sizes: their positions are fixed numbers
 * that fit the skull's radii of 0.41, 0.38 and 0.38, so a change to the skull means adjusting the
 * others too. Paired features are built in loops over Solids.Sides, where side mirrors x and the
 * turn.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds the heads of people, around the current position.</summary>
static class Heads
{
    public static void Head(Kit kit, PersonLook look)
    {
        kit.Ball(.41f, .38f, .38f, look.Skin, 3, smooth: true);
        foreach (int side in Solids.Sides)
            using (kit.At(side * .405f, -.03f, .02f)) kit.Ball(.06f, .085f, .06f, look.Skin * .97f, 2, smooth: true);
        Face(kit, look);
        Hair(kit, look);
        Hat(kit, look);
    }

    static void Face(Kit kit, PersonLook look)
    {
        foreach (int side in Solids.Sides)
        {
            using (kit.Always())
            using (kit.At(side * .148f, -.005f, .348f, side * 9))
            {
                kit.Ball(.053f, .075f, .028f, Palette.Ink, kit.IsFar ? 1 : 2, smooth: true);
                // This offset is not multiplied by side, so the glint sits on the same side in
                // both eyes, as if from one light.
                using (kit.At(.016f, .028f, .022f)) kit.Ball(.019f, .023f, .012f, 0xFFFFFF, 1, smooth: true);
            }
            kit.Limb(new(side * .095f, .112f, .352f), new(side * .195f, .108f, .325f), .016f, .013f, look.Hair * .8f, 6);
            using (kit.At(side * .235f, -.105f, .292f, side * 36)) kit.Ball(.066f, .044f, .014f, look.Skin.Mix(0xF06A5A, .38f), 2, smooth: true);
            if (look.HasFreckles)
                for (int i = 0; i < 3; i++)
                    using (kit.At(side * (.17f + i * .04f), -.075f - i % 2 * .03f, .335f - i * .016f)) kit.Ball(.009f, .009f, .007f, 0xC67B4C, 0);
            if (look.HasMoustache)
            {
                kit.Limb(new(side * .02f, -.118f, .365f), new(side * .115f, -.135f, .335f), .04f, .03f, look.Hair, 8);
                kit.Limb(new(side * .115f, -.135f, .335f), new(side * .18f, -.1f, .305f), .03f, .014f, look.Hair, 8);
            }
            if (look.HasGlasses) Lens(kit, side);
        }
        using (kit.At(0, -.055f, .378f)) kit.Ball(.036f, .03f, .03f, look.Skin.Mix(0xE07A55, .22f), 2, smooth: true);
        if (look.HasBeard) Beard(kit, look.Hair);
        // A moustache or a beard moves the mouth down from -0.15 to -0.185, below the hair on the
        // upper lip. The middle of the beard reaches z = 0.28 + 0.085 = 0.365, so with a beard the
        // mouth moves forward to 0.385 to stay visible.
        Mouth(kit, look.HasMoustache || look.HasBeard ? -.185f : -.15f, look.HasBeard ? .385f : .35f);
    }

    static void Lens(Kit kit, int side)
    {
        const int frame = 0xD9663C;
        int corners = kit.IsFar ? 7 : 12;
        using var kept = kit.Always();
        Vector3 Point(int corner)
        {
            var (sin, cos) = MathF.SinCos(corner * MathF.Tau / corners);
            float x = side * .15f + .1f * cos;
            // The rim bends back towards the temples: z is 0.389 at its inner edge, where x is
            // 0.05, and 0.365 at its outer edge, where x is 0.25.
            return new(x, -.005f + .098f * sin, .395f - MathF.Abs(x) * .12f);
        }
        void Wire(Vector3 from, Vector3 to)
        {
            if (kit.IsFar) kit.Beam(from, to, .026f, .026f, frame);
            else kit.Limb(from, to, .0115f, .0115f, frame, 4);
        }
        // The last wire ends at Point(corners), a full turn, which is the place of Point(0), so
        // the ring closes.
        for (int i = 0; i < corners; i++) Wire(Point(i), Point(i + 1));
        // Each side adds its half of the bridge, from the middle of the nose to the inner edge of
        // its lens.
        Wire(new(0, 0, .39f), new(side * .05f, 0, .39f));
    }

    static void Beard(Kit kit, Paint hair)
    {
        for (int i = -4; i <= 4; i++)
        {
            // Nine balls follow the jaw, over about 1 radian to each side. The middle one is at y
            // = -0.3 and z = 0.28, the outer ones at about y = -0.18 and z = 0.15, so the beard
            // rises towards the ears.
            float turn = i * .25f;
            using (kit.At(.33f * MathF.Sin(turn), -.2f - .1f * MathF.Cos(turn * 1.2f) + MathF.Abs(i) * .014f, .29f * MathF.Cos(turn) - .01f))
                kit.Ball(.11f, .115f, .085f, (_, facing) => hair * (.96f + .08f * facing.Y), 2, smooth: true);
        }
        foreach (int side in Solids.Sides) kit.Limb(new(side * .02f, -.115f, .37f), new(side * .12f, -.135f, .335f), .034f, .028f, hair * 1.05f, 8);
    }

    /// <summary>Builds a smile from short strokes.</summary>
    static void Mouth(Kit kit, float y, float z)
    {
        // The squares lift the corners of the mouth and move them back around the face. At i = 3
        // the point is 0.041 higher and 0.025 further back than at i = 0.
        Vector3 Point(int i) => new(i * .028f, y - .012f + i * i * .0046f, z - i * i * .0028f);
        for (int i = -3; i < 3; i++) kit.Limb(Point(i), Point(i + 1), .0125f, .0125f, 0x9E4637, 5);
    }

    static void Hair(Kit kit, PersonLook look)
    {
        var hair = look.Hair;
        Brush strands = (_, facing) => hair * (.94f + .1f * facing.Y);
        // This ball is larger than the skull but shifted up and back. It covers the top and the
        // back, while its front ends at z = 0.3, behind the face at 0.38. Every style shares it
        // and the fringe below.
        using (kit.At(0, .07f, -.075f)) kit.Ball(.43f, .385f, .375f, strands, 3, smooth: true);
        foreach (var (x, y, radius) in (ReadOnlySpan<(float, float, float)>)[(-.2f, .22f, .15f), (-.02f, .26f, .17f), (.18f, .22f, .15f)])
            using (kit.At(x, y, .22f)) kit.Ball(radius * 1.15f, radius * .72f, radius * .8f, strands, 2, smooth: true);

        // This switch adds styles that are built once, and the loop after it adds those that are
        // mirrored. A style without a case in either keeps just the base and the fringe.
        switch (look.Style)
        {
            case HairStyle.Bun:
                using (kit.At(0, .42f, -.12f)) kit.Ball(.18f, .155f, .18f, strands, 2, .06f, true);
                break;
            case HairStyle.Braid:
                // The braid hangs over the shoulder, where it is visible.
                Braid(kit, new(.34f, -.14f, .08f), 1, hair, look.HatBand);
                break;
            case HairStyle.Curls or HairStyle.Wild:
                for (int i = 0; i < 16; i++)
                {
                    // The curls run around the back of the head, from ear to ear.
                    float turn = (i / 15f - .5f) * 4.4f + MathF.PI, size = look.Style == HairStyle.Wild ? kit.Random(.13f, .22f) : .15f;
                    // Odd curls sit 0.2 higher than even ones, which gives two staggered rows.
                    using (kit.At(.4f * MathF.Sin(turn), i % 2 * .2f - .12f, .36f * MathF.Cos(turn) - .04f)) kit.Ball(size, size, size, strands, 1, .15f, true);
                }
                break;
        }
        foreach (int side in Solids.Sides)
            switch (look.Style)
            {
                case HairStyle.Braids:
                    Braid(kit, new(side * .37f, -.06f, -.02f), side, hair, look.HatBand);
                    break;
                case HairStyle.Puffs:
                    using (kit.At(side * .42f, .02f, -.1f)) kit.Ball(.2f, .21f, .2f, strands, 2, .12f, true);
                    break;
                case HairStyle.Long:
                    kit.Limb(new(side * .36f, .05f, -.05f), new(side * .4f, -.48f, .02f), .13f, .1f, hair, 10);
                    break;
                case HairStyle.Bob:
                    kit.Limb(new(side * .37f, .08f, -.07f), new(side * .39f, -.24f, -.02f), .12f, .1f, hair, 10);
                    break;
            }
    }

    /// <summary>
    /// Hangs two tapering limbs from the root, which share the point in the middle so that no gap
    /// opens. From the root (0.37, -0.06, -0.02) on side 1, the braid ends at (0.46, -0.5, 0.08).
    /// The ribbon sits 0.05 above the end, and callers paint it with the hat band even if no hat is
    /// worn.
    /// </summary>
    static void Braid(Kit kit, Vector3 root, int side, Paint hair, Paint ribbon)
    {
        Vector3 middle = root + new Vector3(side * .07f, -.2f, .05f), end = middle + new Vector3(side * .02f, -.24f, .05f);
        kit.Limb(root, middle, .105f, .09f, hair, 8);
        kit.Limb(middle, end, .092f, .06f, hair * .95f, 8);
        using (kit.At(end.X, end.Y + .05f, end.Z)) kit.Ball(.085f, .04f, .085f, ribbon, 1, smooth: true);
    }

    public static void Hat(Kit kit, PersonLook look)
    {
        var (paint, band) = (look.HatPaint, look.HatBand);
        switch (look.Hat)
        {
            case Headwear.Straw:
                // The profile lists radius and height, and ring n lies between points n and n + 1.
                // Rings 4 and 5 are the foot of the crown, so the band goes there. Inserting a
                // point before them shifts the band unless the numbers are changed as well, which
                // also holds for the other hats.
                using (kit.At(0, .215f, -.07f, 0, -20))
                    kit.Lathe([
                        (.38f, -.01f), (.68f, -.035f), (.72f, -.01f), (.68f, .02f), (.41f, .055f),
                        (.405f, .14f), (.395f, .21f), (.3f, .33f), (.12f, .365f), (0, .37f)
                    ], 22, ring => ring is 4 or 5 ? band : ring % 2 == 0 ? paint : paint.Lighter(.2f), 35);
                break;
            case Headwear.Explorer:
                // The last point is lower than the one before it, which leaves a dent in the top
                // of the crown.
                using (kit.At(0, .2f, -.05f, 0, -12))
                    kit.Lathe([(.4f, -.02f), (.62f, .03f), (.64f, .06f), (.42f, .06f), (.41f, .16f), (.36f, .34f), (.18f, .4f), (0, .36f)], 20,
                        ring => ring == 3 ? band : paint, 40);
                break;
            case Headwear.Cap or Headwear.Captain:
                using (kit.At(0, .17f, -.03f, 0, -9)) Cap(kit, paint, band, look.Hat == Headwear.Captain);
                break;
            case Headwear.HardHat:
                using (kit.At(0, .17f, -.03f, 0, -11))
                    kit.Lathe([(.42f, -.02f), (.52f, -.03f), (.53f, 0), (.44f, .04f), (.43f, .14f), (.37f, .28f), (.24f, .38f), (0, .415f)], 20, paint, 60);
                break;
            case Headwear.Pilot or Headwear.Racer:
                Helmet(kit, look);
                break;
            case Headwear.Flowers:
                for (int i = 0; i < 11; i++)
                {
                    // The step of 0.38 radians equals the 21.8 degrees by which each blossom is
                    // turned, so they all face outwards. Change both together. The wreath ends at
                    // 1.9 radians to each side, a little behind the ears.
                    var (sin, cos) = MathF.SinCos((i - 5) * .38f);
                    using (kit.At(.41f * sin, .25f + .03f * cos, .36f * cos - .07f, (i - 5) * 21.8f))
                        Blossom(kit, i % 3 == 0 ? 0xFFFFFF : i % 3 == 1 ? 0xFF9DB5 : 0xFFD65A);
                }
                break;
        }
    }

    static void Cap(Kit kit, Paint paint, Paint band, bool isCaptain)
    {
        if (isCaptain) kit.Lathe([(.435f, -.02f), (.44f, .1f), (.54f, .2f), (.5f, .28f), (0, .3f)], 22, ring => ring == 0 ? band : paint, 50);
        else kit.Lathe([(.435f, -.02f), (.44f, .06f), (.425f, .18f), (.35f, .31f), (.2f, .39f), (0, .41f)], 22, paint, 70);
        // The peak is a flattened ball whose rear half is hidden inside the cap, while its front
        // reaches z = 0.66.
        using (kit.At(0, .03f, .36f, 0, 10)) kit.Ball(.33f, .035f, .3f, band, 2, smooth: true);
        using (kit.At(0, .12f, .43f, 0, -10)) kit.Ball(.08f, .08f, .03f, isCaptain ? Palette.Wheat : band, 2, smooth: true);
    }

    /// <summary>Builds a leather cap or a racing helmet, with goggles on the forehead.</summary>
    static void Helmet(Kit kit, PersonLook look)
    {
        // The opening is only painted: the low front of the ball takes the colour of the hair. The
        // ball ends at z = 0.35, so the face, at 0.38, still comes through.
        using (kit.At(0, .09f, -.05f)) kit.Ball(.455f, .41f, .4f, (at, _) => at.Z > .24f && at.Y < .08f ? look.Hair : look.HatPaint, 3, smooth: true);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(side * .43f, -.1f, 0)) kit.Ball(.07f, .16f, .13f, look.HatPaint * .94f, 2, smooth: true);
            using (kit.At(side * .15f, .26f, .31f, side * 16, -32))
                kit.Lathe([(.13f, -.04f), (.14f, 0), (.12f, .04f), (0, .04f)], 12, ring => ring == 2 ? Palette.GlassLight : look.HatBand, 30);
            if (look.Hat == Headwear.Racer)
                using (kit.At(side * .34f, .3f, .12f, side * 62, -34)) kit.Star(.09f, Palette.Wheat);
        }
        kit.Limb(new(-.06f, .29f, .36f), new(.06f, .29f, .36f), .025f, .025f, look.HatBand, 6);
    }

    static void Blossom(Kit kit, Paint petals)
    {
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            // The petals are wider than the distance between their centres, about 0.059, so
            // neighbours overlap without gaps.
            using (kit.At(.05f * cos, .05f * sin, .03f)) kit.Ball(.042f, .042f, .03f, petals, 1, smooth: true);
        }
        using (kit.At(0, 0, .06f)) kit.Ball(.032f, .032f, .02f, 0xF29A2E, 1, smooth: true);
        using (kit.At(.08f, -.02f, -.01f)) kit.Ball(.06f, .035f, .03f, Palette.Leaf, 0);
    }
}
