/*
 * Builds large town models from simple solids, each on a slab or foot at y = 0 with its front
 * towards +z. At and Part move the kit's position until their using scope ends, so inner
 * coordinates are relative to the enclosing block. Awnings, notes and lids are named parts that
 * can move separately; each part's origin is the point it turns about, so moving an origin means
 * correcting the coordinates inside it.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds the market, the order board and other unique places in the town.</summary>
static class TownPlaces
{
    public static void Market(this Kit kit)
    {
        kit.Box(4.6f, .1f, 4.1f, Palette.Stone, .03f);
        Stall(kit, -1.1f, -1.05f, Palette.Teal, 0);
        Stall(kit, 1.2f, -.95f, Palette.Red, 2);
        Stall(kit, .05f, 1, Palette.Honey, 3);
        using (kit.At(1.85f, .1f, 1.45f)) kit.Crate(.6f);
        using (kit.At(-1.8f, .1f, 1.25f)) kit.Barrel(.36f);
        using (kit.At(-1.5f, .1f, 1.75f)) kit.Sack(.3f);
    }

    /// <summary>
    /// Builds a stall around (x, z) on the market's slab, which is .1 thick. The fruit number
    /// selects the first colour of the goods and also names the awning's part, so each stall in a
    /// model needs a different one.
    /// </summary>
    static void Stall(Kit kit, float x, float z, Paint paint, int fruit)
    {
        using var _ = kit.At(x, .1f, z);
        // The back posts are higher than the front ones, because the awning slopes down towards
        // the front.
        foreach (int i in Solids.Sides)
            foreach (int j in Solids.Sides)
                using (kit.At(i * .95f, 0, j * .6f)) kit.Box(.11f, j < 0 ? 2.1f : 1.75f, .11f, Palette.Wood, .02f);
        using (kit.At(0, 0, .35f)) kit.Box(1.95f, .75f, .72f, Palette.WoodLight, .04f);
        using (kit.Part($"awning{fruit}", 0, 2.18f, -.72f)) kit.Awning(2.3f, paint, 1.85f, .5f);
        // Each box takes the next colour, wrapping round after five. With fruit = 3, the boxes get
        // Wheat, Purple and, since (2 + 3) % 5 = 0, Apple.
        ReadOnlySpan<int> paints = [Palette.Apple, Palette.Orange, Palette.Leaf, Palette.Wheat, Palette.Purple];
        for (int box = 0; box < 3; box++)
            using (kit.At(-.62f + box * .62f, .74f, .36f, 0, 14))
            {
                kit.Box(.54f, .16f, .6f, Palette.Wood, .02f);
                // Six fruits form two rows of three: i % 3 is the column and i / 3 the row, so i =
                // 4 lies at x = 0, z = .11.
                for (int i = 0; i < 6; i++)
                    using (kit.At(i % 3 * .16f - .16f, .17f, i / 3 * .22f - .11f)) kit.Ball(.1f, .1f, .1f, paints[(box + fruit) % 5], 1, smooth: true);
            }
    }

    /// <summary>Builds the order board.</summary>
    /// <param name="roof">The colour of the roof.</param>
    /// <param name="cover">The colour of petals or snow on the roof, or null if there are none.</param>
    public static void OrderBoard(this Kit kit, Paint roof, Paint? cover = null)
    {
        kit.Box(3, .1f, 2.2f, Palette.Stone, .03f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * 1.2f, 0, -.3f)) kit.Box(.2f, 2.25f, .2f, Palette.WoodDark, .03f);
        using (kit.At(0, .75f, -.3f))
        {
            kit.Box(2.4f, 1.35f, .14f, Palette.Wood, .03f);
            using (kit.At(0, .08f, .06f)) kit.Box(2.2f, 1.18f, .06f, 0xD9A766, .01f);
            ReadOnlySpan<int> notes = [Palette.White, 0xFFE08A, Palette.GlassLight, Palette.Pink, Palette.White, 0xC9E9A0];
            // The origin is near the upper edge of the board. The notes subtract the same 1.2 from
            // their height, so both numbers must change together.
            using var paper = kit.Part("notes", 0, 1.2f, .12f);
            for (int i = 0; i < 6; i++)
                using (kit.At(-.7f + i % 3 * .7f, .18f + i / 3 * .55f - 1.2f, 0, 0, 0, (i * 7 % 5 - 2) * 2))
                {
                    kit.Box(.5f, .42f, .04f, notes[i], 0);
                    using (kit.At(0, .36f, .03f)) kit.Ball(.035f, .035f, .03f, Palette.Red);
                    // At a distance only the writing is left out; the note and its pin are already
                    // built.
                    if (kit.IsFar) continue;
                    for (int line = 0; line < 3; line++)
                        using (kit.At(-.04f, .08f + line * .09f, .025f)) kit.Box(.3f, .03f, .01f, 0xB9A88C, 0);
                }
        }
        using (kit.At(0, 2.2f, -.3f, 90)) kit.Gable(.65f, .5f, 3, roof, 4, 7, .1f, Palette.White);
        if (cover is { } paint)
            for (int i = 0; i < 26; i++)
            {
                // The petals or the snow are thick on the ridge, and thinner towards the eaves.
                float down = i % 3 * .33f;
                // The row changes with each step along the ridge. For i = 2, down is .66, which
                // puts the ball .36 lower and .45 further forwards, with a radius of .15 instead
                // of .2.
                using (kit.At(-1.45f + i * .116f, 2.82f - down * .55f, -.3f + down * .68f)) kit.Ball(.2f - down * .08f, .1f, .19f - down * .06f, paint, 1, .1f);
            }
        using (kit.At(1.2f, 0, .62f)) Mailbox(kit);
    }

    /// <summary>Builds a round column for the town's newspaper and posters.</summary>
    /// <param name="isEmpty">Whether the boards on the column are without posters.</param>
    public static void NewsBoard(this Kit kit, bool isEmpty)
    {
        kit.Lathe([(.62f, 0), (.6f, .12f), (.46f, .16f), (.44f, .2f)], 14, Palette.Stone);
        // Each ring joins two neighbouring points of the profile, so ring 0 is the shaft and the
        // others form the rim.
        using (kit.At(0, .2f, 0)) kit.Lathe([(.42f, 0), (.42f, 1.6f), (.52f, 1.64f), (.54f, 1.74f)], 14, ring => ring == 0 ? 0x3E8E86 : Palette.White);
        using (kit.At(0, 1.94f, 0))
            kit.Lathe([(.6f, 0), (.56f, .08f), (.3f, .34f), (.08f, .46f), (0, .48f)], 14, ring => (Paint)Palette.Teal * (1 + ring * .04f));
        using (kit.At(0, 2.46f, 0)) kit.Ball(.09f, .11f, .09f, Palette.Wheat);
        ReadOnlySpan<int> posters = [Palette.White, 0xFFE08A, Palette.Pink, Palette.GlassLight, 0xC9E9A0];
        for (int i = 0; i < 5; i++)
        {
            // The angles run from -72 to 128 degrees, with 0 at the front, so the posters leave
            // part of the back bare. At a distance of .41 from the axis, they are partly sunk into
            // the shaft, whose radius is .42.
            float turn = -72 + i * 50;
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            using (kit.At(sin * .41f, .5f + i % 2 * .3f, cos * .41f, turn, 0, i * 3 - 6))
            {
                kit.Box(.38f, .56f, .05f, isEmpty ? 0x62ADA2 : posters[i], .01f);
                if (isEmpty) continue;
                using (kit.At(0, .3f, .028f)) kit.Box(.24f, .16f, .01f, i % 2 == 0 ? Palette.Red : Palette.Blue, 0);
                using (kit.At(0, .14f, .028f)) kit.Box(.26f, .04f, .01f, 0xB9A88C, 0);
            }
        }
    }

    static void Mailbox(Kit kit)
    {
        kit.Box(.12f, .8f, .12f, Palette.Wood, .02f);
        using (kit.At(0, .8f, 0)) kit.Box(.46f, .22f, .36f, Palette.Red, .03f);
        // The cylinder's axis lies at the top of the box and its radius equals the box's height.
        // The lower half is hidden inside, and the upper half forms the rounded lid.
        using (kit.At(0, 1.02f, 0, 90)) kit.Limb(new(-.14f, 0, 0), new(.14f, 0, 0), .22f, .22f, Palette.Red, 10);
    }

    /// <summary>Builds the drawing desk of the architecture bureau, under a small roof.</summary>
    public static void DrawingDesk(this Kit kit)
    {
        kit.Box(2.4f, .08f, 2, Palette.Stone, .03f);
        foreach (int side in Solids.Sides)
            using (kit.At(side, 0, -.7f)) kit.Box(.13f, 2.1f, .13f, Palette.WoodDark, .02f);
        using (kit.At(0, 2.2f, -.85f)) kit.Awning(2.6f, Palette.Plum, 1.3f, .35f);
        using (kit.At(0, .08f, 0))
        {
            foreach (int side in Solids.Sides)
                using (kit.At(side * .7f, 0, 0)) kit.Box(.12f, .8f, .7f, Palette.Wood, .02f);
            // The paper and its lines are inside this scope, so they tilt with the desk top.
            using (kit.At(0, .8f, 0, 0, 14))
            {
                kit.Box(2, .1f, 1.1f, Palette.WoodLight, .03f);
                using (kit.At(.1f, .1f, .05f)) kit.Box(1, .02f, .72f, Palette.White, 0);
                for (int i = 0; i < 3; i++)
                    using (kit.At(.1f, .12f, -.15f + i * .18f)) kit.Box(.7f - i * .15f, .01f, .05f, Palette.Blue, 0);
            }
            // The lower ends are .1 apart, twice the radius, and the upper ends .14, so the rolls
            // fan out. They start at .9, slightly inside the tilted desk top, which leaves no gap.
            for (int i = 0; i < 3; i++)
                kit.Limb(new(-.75f + i * .1f, .9f, -.2f), new(-.8f + i * .14f, 1.5f, -.25f), .05f, .05f, i == 1 ? Palette.Sky : Palette.White, 6);
        }
    }

    /// <summary>Builds the sorting yard, with three bins whose lids can open.</summary>
    public static void SortingYard(this Kit kit)
    {
        kit.Box(4.2f, .07f, 3.6f, 0xCDBFA9, .03f);
        ReadOnlySpan<int> bins = [Palette.Leaf, Palette.Blue, Palette.Wheat];
        for (int i = 0; i < 3; i++)
            using (kit.At(-1.4f + i * .95f, .06f, -1.15f))
            {
                kit.Box(.8f, .85f, .75f, bins[i], .05f, -.08f);
                // The origin is at the lid's back edge, and the next step goes half its depth of
                // .88 forwards. Turning the part therefore opens the lid like a hinge.
                using (kit.Part($"lid{i}", 0, .88f, -.44f))
                using (kit.At(0, -.03f, .44f, 0, -8)) kit.Box(.94f, .1f, .88f, (Paint)bins[i] * .8f, .03f);
            }
        using (kit.At(-1.45f, .06f, .6f)) kit.Crate(.7f);
        using (kit.At(-1.3f, .06f, 1.25f)) kit.Barrel(.3f);
        using (kit.At(1.6f, 0, -1.1f)) kit.SignPost();
    }
}
