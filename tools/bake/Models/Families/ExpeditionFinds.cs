/*
 * Assembles the special finds of an expedition from simple solids, with one method per find and
 * small helpers for parts that repeat or need many pieces. Nothing is returned: each method adds
 * shapes and colours to the kit it receives. kit.At opens a scope that shifts, turns and scales
 * what is drawn until it is disposed, so nested scopes add up, and a "using var" scope lasts to
 * the end of its block. Angles for At are in degrees, angles for sines and cosines in radians.
 * Touching parts are matched by their numbers alone, so moving one means moving its neighbours.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds unusual objects that players can find on an expedition. Most lie on a patch of sand, which makes them visible from a distance.</summary>
static class ExpeditionFinds
{
    /// <summary>
    /// Both are plain ints, so they can stand in the same tables and conditional expressions as
    /// literal colours and become a Paint only where one is needed.
    /// </summary>
    const int Gold = 0xFFC63A, Silver = 0xDCE8F1;

    /// <summary>
    /// Lays a low disc that rises from 0 at its edge to .045 in the middle, and sets three flowers
    /// at radius .88, near the rim, so that the centre stays free for the find. A turn of .5, for
    /// example, puts a flower at x = .77, z = .42.
    /// </summary>
    static void Patch(Kit kit)
    {
        kit.Lathe([(.96f, 0), (.84f, .035f), (0, .045f)], 11, 0xF3DFAE);
        foreach (var (turn, kind) in (ReadOnlySpan<(float, int)>)[(.5f, 0), (2.7f, 2), (4.4f, 1)])
            using (kit.At(MathF.Cos(turn) * .88f, 0, MathF.Sin(turn) * .88f, scale: .8f)) kit.Flower(kind);
    }

    /// <summary>Builds one half of a ferry, with a timetable.</summary>
    public static void HalfFerry(this Kit kit)
    {
        Patch(kit);
        using (kit.At(-.05f, .12f, -.1f, 52, -34))
        {
            // Gives a point of the hull, for along from 0 at the broken end to 1 at the bow, and
            // across from 0 to 1 between the sides. A share below 1 pulls the point towards the
            // middle, which lets the deck reuse this shape.
            static Vector3 Hull(float along, float across, float share)
            {
                // The factor .94 keeps the root above zero at the bow. The half width shrinks from
                // .72 to .72 * sqrt(.06) = .18, so the bow ends blunt and the surface doesn't
                // collapse into a point.
                float side = (across - .5f) * 2 * share, width = .72f * MathF.Sqrt(1 - along * along * .94f);
                // The fourth power leaves the bottom nearly flat and lifts only the sides: halfway
                // out the rise is .4 * .0625 = .025, at the edge it is .4. The along term raises
                // the bow by another .14.
                return new(side * width, .02f + .4f * MathF.Pow(side, 4) + .14f * along * along, along * 1.45f - .3f);
            }
            // Stripes are a third of a unit long. The cast rounds towards zero, so without the
            // added 3 the stripe around z = 0 would be twice as long as the others.
            kit.Surface((u, v) => Hull(u, v, 1), 7, 10,
                (at, _) => at.Y > .32f ? Palette.White : (int)((at.Z + 3) * 3) % 2 == 0 ? Palette.Blue : 0x5FA9E0, new(0, 1.6f, 0), twoSided: true);
            // The deck is level from side to side but rises with the bow. At a share of .8 the
            // hull is .02 + .4 * .41 = .184 high, just below the deck's .2, so the deck's edge
            // meets the hull without sticking out through it.
            kit.Surface((u, v) => Hull(u, v, .8f) with { Y = .2f + .14f * u * u }, 7, 1, (_, _) => Palette.WoodLight, new(0, -5, 0), twoSided: true);
            // The ends of the broken planks are uneven.
            for (int i = 0; i < 5; i++)
                using (kit.At(-.44f + i * .22f, .19f, -.36f)) kit.Box(.17f, .05f, .3f + i * 7 % 4 * .11f, Palette.Wood, .01f);
            using (kit.At(0, .25f, .35f)) kit.Box(1.1f, .07f, .24f, Palette.Wood, .02f);
            kit.Limb(new(0, .2f, .1f), new(0, 1.5f, .1f), .05f, .04f, Palette.WoodDark, 6);
            using (kit.At(0, 1.02f, .1f, -90)) kit.Extrude([new(.03f, 0), new(.62f, .1f), new(.5f, .2f), new(.6f, .28f), new(.03f, .42f)], .04f, Palette.Red);
        }
        // The timetable stands next to the ferry.
        using (kit.At(.7f, 0, .5f, 42))
        {
            kit.Beam(default, new(0, .78f, 0), .07f, .07f, Palette.Wood);
            using (kit.At(0, .5f, .05f)) kit.Box(.5f, .4f, .06f, Palette.White, .02f);
            // Boxes stand on their base, so the sheet reaches from .5 to .9, and the lines sit on
            // it at .58, .68 and .78. Their z of .09 brings them in front of the sheet's face at
            // .05 + .03 = .08.
            for (int line = 0; line < 3; line++)
                using (kit.At(line == 1 ? 0 : -.04f, .58f + line * .1f, .09f))
                    kit.Box(line == 1 ? .36f : .26f, .04f, .01f, line == 1 ? Palette.Red : Palette.Denim, 0);
        }
    }

    /// <summary>Builds a music box under a willow, with four notes above it.</summary>
    public static void MusicBox(this Kit kit)
    {
        Patch(kit);
        using (kit.At(-.25f, 0, -.3f))
        {
            kit.Lathe([(.26f, 0), (.16f, .2f), (.14f, .9f), (.2f, 1.35f)], 7, 0xA9825A);
            // The share of the second colour grows as a face looks further up. The clamp keeps
            // faces that look down at the first colour, where the share would otherwise be
            // negative.
            using (kit.At(0, 1.65f, 0)) kit.Ball(.72f, .5f, .66f, (_, facing) => ((Paint)0x7DB04A).Mix(0xC9E070, Math.Clamp(facing.Y + .2f, 0, 1)), 1, .14f);
            // The turns run from 1.9 to 6.1 radians, about 109 to 350 degrees. The gap that
            // remains is centred near 50 degrees, which is the direction from the trunk to the
            // music box.
            for (int i = 0; i < 11; i++)
            {
                // The twigs hang down at the back and the sides, so that they don't hide the music box.
                float turn = 1.9f + i * .42f, length = kit.Random(.7f, 1.05f);
                var (sin, cos) = MathF.SinCos(turn);
                // The profile starts with the tip at 0 and ends at length, so a start at 1.7 -
                // length hangs each twig from the same height of 1.7, whatever length was drawn.
                using (kit.At(cos * .66f, 1.7f - length, sin * .62f))
                    kit.Lathe([(0, 0), (.1f, length * .45f), (.13f, length)], 4, ring => ring == 0 ? 0xB9D765 : 0x8FBF52);
            }
        }
        using (kit.At(.3f, .04f, .36f, 42))
        {
            kit.Box(.78f, .36f, .5f, Palette.Red, .03f);
            using (kit.At(0, .13f, 0)) kit.Box(.8f, .09f, .52f, Gold, .02f);
            using (kit.At(0, .35f, 0)) kit.Box(.68f, .02f, .4f, 0x7A2E2A, 0);
            // The turn of -90 degrees lays the cylinder along x, from -.25 to .25. Its centre is
            // at .42 and its radius .12, so it sinks into the case, whose top is at .36.
            using (kit.At(-.25f, .42f, .02f, 0, 0, -90)) kit.Lathe([(0, 0), (.12f, 0), (.12f, .5f), (0, .5f)], 8, Gold);
            // The scope starts at the upper back edge of the case and so works as a hinge: -24
            // degrees tip the lid backwards, together with the panel on its inside.
            using (kit.At(0, .34f, -.25f, 0, -24))
            {
                kit.Box(.78f, .42f, .06f, Palette.Red, .02f);
                using (kit.At(0, .06f, .035f)) kit.Box(.64f, .3f, .02f, 0xFBE3C0, 0);
            }
            kit.Limb(new(.39f, .2f, 0), new(.56f, .2f, 0), .03f, .03f, Gold, 5);
            kit.Limb(new(.56f, .2f, 0), new(.56f, .36f, 0), .04f, .04f, Palette.White, 5);
        }
        // z falls by half of x, so the row of notes recedes towards the right: the first note is
        // at z = .62 + .15 = .77, the last at .62 - .475 = .145.
        foreach (var (x, y, size, paint) in (ReadOnlySpan<(float, float, float, int)>)[
            (-.3f, 1.1f, 1, Gold),
            (.12f, 1.32f, 1.1f, Gold),
            (.56f, 1.2f, 1, Gold),
            (.95f, 1.5f, .7f, 0xFFF3D0)
        ])
            using (kit.At(x, y, .62f - x * .5f, 42, scale: size)) Note(kit, paint);
    }

    /// <summary>
    /// Draws one note around the origin. Only the head is tilted, in a scope of its own; stem and
    /// flag stay outside it. The stem starts inside the head and the flag at the top of the stem,
    /// so the parts join without gaps.
    /// </summary>
    static void Note(Kit kit, Paint paint)
    {
        using (kit.At(0, 0, 0, 0, 0, 24)) kit.Ball(.11f, .08f, .05f, paint, 1, smooth: true);
        kit.Beam(new(.09f, .02f, 0), new(.09f, .38f, 0), .04f, .04f, paint);
        kit.Beam(new(.08f, .37f, 0), new(.24f, .26f, 0), .05f, .07f, paint);
    }

    /// <summary>Builds a race track for snails on a tree stump.</summary>
    public static void SnailTrack(this Kit kit)
    {
        // A ring number counts the bands between neighbouring profile points, starting at 0. Here
        // bands 0 and 1 are bark, and bands 2 and 3 form the cut top at .52. The first point is
        // below zero, so the stump reaches into the ground.
        kit.Lathe([(1.06f, -.02f), (.94f, .12f), (.92f, .5f), (.86f, .52f), (0, .52f)], 12, ring => ring < 2 ? Palette.Wood : 0xE9C78E);
        foreach (float turn in (ReadOnlySpan<float>)[.2f, 1.5f, 2.9f, 4.6f])
            kit.Limb(new(MathF.Cos(turn) * .8f, .14f, MathF.Sin(turn) * .8f), new(MathF.Cos(turn) * 1.14f, 0, MathF.Sin(turn) * 1.14f),
                .16f, .08f, Palette.Wood, 6);
        // This scope lasts to the end of the method, so track, snails and gate share .5 as their
        // base. The track adds .02 and thus starts exactly on the cut top at .52.
        using var _ = kit.At(0, .5f, 0);
        using (kit.At(0, .02f, 0))
        {
            kit.Lathe([(.82f, 0), (.82f, .05f), (.78f, .05f), (.78f, .02f)], 16, Palette.White);
            kit.Lathe([(.78f, .02f), (.36f, .021f)], 16, 0xE07A4A);
            // The line between the lanes is .03 high while the track surface is at about .02, so
            // it stands .01 proud and isn't covered.
            kit.Lathe([(.62f, 0), (.62f, .03f), (.585f, .03f), (.585f, 0)], 16, Palette.White);
            kit.Lathe([(.36f, 0), (.36f, .06f), (0, .07f)], 12, Palette.Leaf);
        }
        foreach (var (x, z, turn, paint) in (ReadOnlySpan<(float, float, float, int)>)[
            (.34f, .52f, 60, Palette.Red),
            (-.3f, .6f, 110, Palette.Sky),
            (-.68f, .08f, 170, Palette.Wheat)
        ])
            using (kit.At(x, .06f, z, turn)) Snail(kit, paint);
        using (kit.At(.56f, .02f, -.1f, 62))
        {
            foreach (int side in Solids.Sides)
                using (kit.At(side * .38f, 0, 0))
                    kit.Lathe([(.045f, 0), (.04f, .95f), (.07f, 1), (0, 1.06f)], 6, ring => ring == 0 ? Palette.White : Palette.Red);
            // Five columns (i / 2) of two rows (i % 2) form the banner, and squares whose column
            // and row add up to an even number are dark. For i = 7, column 3 and row 1 give 4: a
            // dark square at x = .15, y = .77. The spacing equals the size, so the squares touch.
            for (int i = 0; i < 10; i++)
                using (kit.At((i / 2 - 2) * .15f, .62f + i % 2 * .15f, 0)) kit.Box(.15f, .15f, .05f, (i / 2 + i % 2) % 2 == 0 ? Palette.Ink : Palette.White, 0);
        }
    }

    /// <summary>
    /// Draws a snail whose head points along +z, with its middle at x = 0. The factor side mirrors
    /// shell discs, feelers and eyes, so one set of numbers serves both halves.
    /// </summary>
    static void Snail(Kit kit, Paint shell)
    {
        using (kit.At(0, .05f, .02f)) kit.Ball(.09f, .06f, .26f, 0xF2D3A2, 1, smooth: true);
        using (kit.At(0, .19f, -.05f))
        {
            kit.Ball(.11f, .18f, .18f, shell, 1, smooth: true);
            foreach (int side in Solids.Sides)
                using (kit.At(side * .09f, 0, 0)) kit.Ball(.04f, .09f, .09f, shell.Lighter(.45f), 1);
        }
        foreach (int side in Solids.Sides)
        {
            kit.Limb(new(side * .04f, .08f, .22f), new(side * .07f, .22f, .28f), .02f, .015f, 0xF2D3A2, 4);
            using (kit.At(side * .07f, .24f, .28f)) kit.Ball(.03f, .03f, .03f, Palette.Ink, 0);
        }
    }

    /// <summary>Builds a lit oven that stands outdoors, with a pie on it.</summary>
    public static void LonelyOven(this Kit kit)
    {
        Patch(kit);
        using (kit.At(0, .03f, -.1f, 14))
        {
            // The heights build on each other: the base ends at .46, the slab on it at .46 + .08 =
            // .54, and dome, mouth and pie all start at .54. A change to either thickness has to
            // be carried through.
            kit.Box(1.3f, .46f, 1.15f, Palette.Stone, .05f);
            using (kit.At(0, .46f, 0)) kit.Box(1.38f, .08f, 1.22f, 0xE3D6C2, .03f);
            using (kit.At(0, .54f, -.08f))
                kit.Lathe([(.56f, 0), (.55f, .25f), (.42f, .5f), (.2f, .62f), (0, .64f)], 10, ring => ((Paint)0xF0A070).Lighter(ring * .08f));
            // Each further arch is smaller and set further forward, by .07 and then .09, so the
            // larger ones remain visible around it as a frame.
            using (kit.At(0, .54f, .42f))
            {
                kit.Extrude(Outlines.Arch(.6f, .46f), .16f, Palette.Brick);
                using (kit.At(0, 0, .07f)) kit.Extrude(Outlines.Arch(.42f, .35f), .06f, 0xFF9D3C);
                using (kit.At(0, 0, .09f)) kit.Extrude(Outlines.Arch(.24f, .22f), .05f, 0xFFE28A);
            }
            // The chimney starts at .95, inside the dome, so no gap shows where the round wall
            // falls away. It ends at .95 + .64 = 1.59, which is why the smoke below begins at
            // 1.58.
            using (kit.At(.3f, .95f, -.3f))
                kit.Lathe([(.14f, 0), (.13f, .5f), (.19f, .54f), (.17f, .64f), (0, .62f)], 7, ring => ring < 2 ? Palette.Brick : Palette.Terracotta);
            using (kit.At(.3f, 1.58f, -.3f, scale: .8f)) kit.Smoke();
            using (kit.At(.44f, .54f, .48f))
            {
                kit.Lathe([(.13f, 0), (.2f, .08f), (.17f, .1f), (0, .15f)], 9, ring => ring == 0 ? 0xC97B3A : 0xF6C25E);
                using (kit.At(0, .13f, 0)) kit.Ball(.045f, .035f, .045f, Palette.Red);
            }
        }
        // Leaning 1.2 by 16 degrees moves the upper end 1.2 * sin 16 = .33 sideways and to a
        // height of 1.2 * cos 16 = 1.15. The board in the next scope is placed at that point with
        // the same angles, so change both together.
        using (kit.At(-.82f, 0, .35f, 10, 0, -16)) kit.Beam(default, new(0, 1.2f, 0), .06f, .06f, Palette.Wood);
        using (kit.At(-.5f, 1.16f, .3f, 10, 0, -16)) kit.Box(.3f, .36f, .05f, Palette.WoodLight, .03f);
    }

    /// <summary>Builds a fenced-in footprint with a magnifying glass.</summary>
    public static void OwnFootprint(this Kit kit)
    {
        // The sand is drawn here and not by Patch, and its top at .06 sets the heights that
        // follow: the two flat outlines lie at .066, just above it, so that the sand doesn't hide
        // them.
        kit.Lathe([(1.02f, 0), (.9f, .05f), (0, .06f)], 11, 0xF0D8A0);
        using (kit.At(.12f, 0, .14f, -45))
        {
            kit.Flat(Oval(.36f, .46f, -.24f), .066f, 0x8F6238);
            kit.Flat(Oval(.27f, .24f, .52f), .066f, 0x8F6238);
            // The bars narrow towards both ends to follow the oval: their widths are .42, .49,
            // .56, .49 and .42.
            for (int i = 0; i < 5; i++)
                using (kit.At(0, .06f, -.54f + i * .155f)) kit.Box(.56f - MathF.Abs(i - 2) * .07f, .035f, .065f, 0xCFA067, 0);
            for (int i = 0; i < 2; i++)
                using (kit.At(0, .06f, .45f + i * .15f)) kit.Box(.36f, .035f, .06f, 0xCFA067, 0);
        }
        for (int i = 0; i < 5; i++)
        {
            // Pegs 0 to 4 stand at 2.1 to 6.3 radians on a circle of radius .92. The rest of the
            // circle, about 119 degrees, stays open towards the front.
            Vector3 Peg(int at) => new(MathF.Cos(at * 1.05f + 2.1f) * .92f, 0, MathF.Sin(at * 1.05f + 2.1f) * .92f);
            kit.Beam(Peg(i), Peg(i) + new Vector3(0, .5f, 0), .08f, .08f, i % 2 == 0 ? Palette.Red : Palette.White);
            // Five pegs need only four rails. Without this check the last peg would get a rail
            // that ends in the opening, where no peg stands.
            if (i < 4)
                kit.Beam(Peg(i) + new Vector3(0, .42f, 0), Peg(i + 1) + new Vector3(0, .42f, 0), .035f, .05f, i % 2 == 0 ? Palette.White : Palette.Red);
        }
        using (kit.At(-.42f, .5f, -.4f, 45, 62))
        {
            // The profile ends on its first point, which closes the cross-section and gives a
            // solid rim with a hole of radius .24.
            kit.Lathe([(.24f, -.05f), (.34f, -.04f), (.34f, .05f), (.24f, .05f), (.24f, -.05f)], 12, Gold);
            // With a radius of .25 the lens reaches slightly into the rim, so no gap shows between
            // them.
            kit.Lathe([(.25f, 0), (0, .03f)], 12, 0xD5F2F5);
            // The handle begins at a distance of .24 * sqrt(2) = .34 from the centre, which is the
            // outer edge of the rim.
            kit.Limb(new(.24f, 0, .24f), new(.5f, 0, .5f), .05f, .06f, Palette.Wood, 6);
        }
        // Returns twelve points around an ellipse, 30 degrees apart. Width and length are half
        // measures, and at shifts the middle along the foot: the larger oval reaches from -.24 -
        // .46 = -.7 to .22.
        static Vector2[] Oval(float width, float length, float at) =>
            [.. Enumerable.Range(0, 12).Select(i => MathF.SinCos(i * MathF.Tau / 12)).Select(turn => new Vector2(turn.Cos * width, at + turn.Sin * length))];
    }

    /// <summary>Builds a nest full of spoons, and the heron that guards it.</summary>
    public static void SpoonNest(this Kit kit)
    {
        Patch(kit);
        using (kit.At(.14f, 0, .16f))
        {
            kit.Lathe([(.4f, 0), (.26f, .16f), (.28f, .76f), (0, .76f)], 8, ring => ring == 2 ? Palette.WoodCut : Palette.Wood);
            // Raises the nest, the eggs and the spoons by .3 until the enclosing block ends. The
            // nest then starts at .3 + .42 = .72, a little below the post's top at .76. The heron
            // comes after the block and therefore stands on the ground.
            using var nest = kit.At(0, .3f, 0);
            using (kit.At(0, .42f, 0))
                kit.Lathe([(.3f, 0), (.6f, .2f), (.64f, .34f), (.5f, .38f), (.36f, .2f), (0, .17f)], 10,
                    ring => ((Paint)(ring % 2 == 0 ? 0xB98A4A : 0xD9AE62)) * (ring > 3 ? .8f : 1));
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-.13f, .02f), (.14f, -.06f), (.03f, .18f)])
                using (kit.At(x, .72f, z, x * 200, 0, 12)) kit.Ball(.13f, .17f, .13f, 0xA9DCE8, 1, smooth: true);
            // Nine spoons fan out in steps of 40 degrees, which closes the circle, and lean by 42,
            // 54 or 66 degrees in turn. Handles begin .34 away from the common centre, so they
            // don't all cross there.
            for (int i = 0; i < 9; i++)
                using (kit.At(0, .56f, 0, i * 40 + 14, 42 + i % 3 * 12))
                {
                    kit.Limb(new(0, .34f, 0), new(0, .74f, 0), .028f, .022f, Silver, 5);
                    using (kit.At(0, .86f, 0)) kit.Ball(.095f, .15f, .035f, i % 4 == 0 ? Gold : 0xF2F7FA, 1, smooth: true);
                }
        }
        using (kit.At(-.6f, 0, -.3f, 50, scale: 1.12f)) Heron(kit);
    }

    /// <summary>
    /// Draws the heron facing +z on a single leg at x = 0. The two neck pieces share the point (0,
    /// 1.3, .32) and the radius .055 there, so the bend has no step.
    /// </summary>
    static void Heron(Kit kit)
    {
        kit.Limb(new(0, 0, 0), new(0, .74f, 0), .028f, .03f, 0xE8A84A, 5);
        using (kit.At(0, .95f, -.04f, 0, 24)) kit.Ball(.17f, .2f, .34f, (_, facing) => facing.Y < -.3f ? Palette.White : 0x8FA9C4, 2, smooth: true);
        kit.Limb(new(0, 1.02f, .18f), new(0, 1.3f, .32f), .07f, .055f, Palette.White, 6);
        kit.Limb(new(0, 1.3f, .32f), new(0, 1.62f, .22f), .055f, .05f, Palette.White, 6);
        using (kit.At(0, 1.7f, .26f))
        {
            kit.Ball(.1f, .1f, .13f, Palette.White, 1, smooth: true);
            // A lathe grows along y, and 94 degrees tip it forwards and slightly down to make the
            // beak. The next one gets -105 degrees and so points backwards.
            using (kit.At(0, -.01f, .1f, 0, 94)) kit.Lathe([(.045f, 0), (0, .34f)], 5, 0xF2A83A);
            using (kit.At(0, .06f, -.08f, 0, -105)) kit.Lathe([(.05f, 0), (0, .3f)], 4, Palette.Ink);
            foreach (int side in Solids.Sides)
                using (kit.At(side * .085f, .02f, .05f)) kit.Ball(.02f, .025f, .02f, Palette.Ink, 0);
        }
    }

    /// <summary>Builds a bell that lies on its side, with a dormouse asleep in it.</summary>
    public static void SleepingBell(this Kit kit)
    {
        Patch(kit);
        using (kit.At(-.2f, .58f, -.22f, 38, 82))
        {
            // The profile climbs the outside to the lip at .62, then turns back inside to .2,
            // which makes the bell hollow. Bands 3 and 5 are the flare and the lip; band 7 is the
            // inner end.
            kit.Lathe([(.1f, -.42f), (.3f, -.36f), (.4f, -.1f), (.44f, .25f), (.62f, .55f), (.64f, .62f), (.52f, .62f), (.4f, .3f), (0, .2f)], 14,
                ring => ring > 6 ? 0xA9742A : ring is 3 or 5 ? 0xFFDC7A : 0xEBAE35, 40);
            using (kit.At(0, -.5f, 0)) kit.Ball(.12f, .1f, .12f, 0xEBAE35, 1, smooth: true);
        }
        // The blocks lie .54 to either side, square to the bell's axis: at 38 degrees that is .54
        // * cos 38 = .42 in x and .54 * sin 38 = .34 in z with the opposite sign. A new turn for
        // the bell needs new offsets here.
        foreach (int side in Solids.Sides)
            using (kit.At(side * .42f - .1f, 0, side * -.34f - .1f, 38)) kit.Box(.2f, .2f, .5f, Palette.Wood, .03f);
        // The dormouse is curled up, with its tail over its feet.
        using (kit.At(.2f, .34f, .3f, 38))
        {
            kit.Ball(.3f, .24f, .25f, (_, facing) => facing.Y < -.2f ? 0xF6E3C2 : 0xD98F52, 2, smooth: true);
            using (kit.At(.17f, .02f, .15f))
            {
                kit.Ball(.16f, .14f, .15f, 0xE09A5C, 2, smooth: true);
                using (kit.At(.04f, -.03f, .14f)) kit.Ball(.03f, .025f, .025f, Palette.Rose, 0);
                foreach (int side in Solids.Sides)
                {
                    using (kit.At(side * .11f, .13f, 0)) kit.Ball(.07f, .07f, .035f, 0xF2B98A, 1, smooth: true);
                    using (kit.At(side * .07f + .01f, .02f, .14f, 0, 0, side * 12)) kit.Box(.06f, .018f, .02f, Palette.Ink, 0);
                }
            }
            // The two tail pieces meet at the same point with the same radius of .09, so the tail
            // bends without a break while its colour changes.
            kit.Limb(new(-.22f, -.1f, .12f), new(-.02f, -.14f, .28f), .07f, .09f, 0xC97B3F, 6);
            kit.Limb(new(-.02f, -.14f, .28f), new(.24f, -.14f, .28f), .09f, .06f, 0xE8B98A, 6);
        }
        using (kit.At(.35f, .95f, .35f, scale: .8f)) kit.Snooze();
    }

    /// <summary>Builds an easel with the portrait of a llama.</summary>
    public static void LamaPortrait(this Kit kit)
    {
        Patch(kit);
        // Turns the whole easel until the method ends. The later "using var" scopes sit inside
        // this one and are closed in reverse order.
        using var _ = kit.At(0, 0, 0, 40);
        foreach (int side in Solids.Sides)
            kit.Beam(new(side * .5f, 0, .2f), new(side * .16f, 1.9f, -.14f), .08f, .08f, Palette.Wood);
        kit.Beam(new(0, 0, -.62f), new(0, 1.8f, -.16f), .08f, .08f, Palette.Wood);
        using (kit.At(0, .46f, .18f)) kit.Box(1.1f, .08f, .2f, Palette.WoodLight, .02f);
        // Starts on top of the ledge, at .46 + .08 = .54, and leans back by 11 degrees, close to
        // the slope of the front legs. The rest of the method draws inside this scope, so the
        // portrait tilts with its frame.
        using var picture = kit.At(0, .54f, .16f, 0, -11);
        // The three boxes show as nested borders because each is smaller and its face lies further
        // forward: .06, then .05 + .025 = .075, then .07 + .015 = .085. The canvas scope follows
        // at .09.
        kit.Box(1.14f, 1.38f, .12f, Gold, .05f);
        using (kit.At(0, .12f, .05f)) kit.Box(.9f, 1.14f, .05f, 0xC98A2B, .02f);
        using (kit.At(0, .15f, .07f)) kit.Box(.84f, 1.08f, .03f, 0x3E8E86, 0);
        using var canvas = kit.At(0, .15f, .09f);
        Paint wool = 0xFBF1DE;
        kit.Extrude([new(-.3f, 0), new(.3f, 0), new(.17f, .3f), new(.13f, .62f), new(-.13f, .62f), new(-.17f, .3f)], .04f, wool, wool);
        using (kit.At(0, .68f, .01f))
        {
            kit.Ball(.2f, .21f, .05f, wool, 2, smooth: true);
            foreach (int side in Solids.Sides)
            {
                using (kit.At(side * .15f, .23f, 0, 0, 0, side * -14)) kit.Ball(.055f, .16f, .03f, wool * .95f, 1, smooth: true);
                // The llama's eyes are half closed.
                using (kit.At(side * .1f, .02f, .045f)) kit.Ball(.036f, .03f, .015f, Palette.Ink, 1);
                using (kit.At(side * .1f, .05f, .05f, 0, 0, side * 10)) kit.Box(.1f, .025f, .02f, 0xC9A27A, 0);
            }
            using (kit.At(0, .2f, .02f)) kit.Ball(.13f, .09f, .04f, 0xF2DDBB, 1, .2f);
            using (kit.At(0, -.09f, .035f)) kit.Ball(.1f, .075f, .035f, 0xF2D3B0, 1, smooth: true);
            using (kit.At(0, -.06f, .07f)) kit.Ball(.03f, .018f, .01f, 0x8A5A4A, 0);
            using (kit.At(.02f, -.12f, .068f, 0, 0, 8)) kit.Box(.08f, .015f, .01f, 0x8A5A4A, 0);
        }
        // The beads hang in a shallow curve: 2 - |i - 2| is 0, 1, 2, 1, 0, so their heights are
        // .33, .3, .27, .3 and .33, with the red one lowest.
        for (int i = 0; i < 5; i++)
            using (kit.At(-.14f + i * .07f, .33f - .03f * (2 - MathF.Abs(i - 2)), .035f))
                kit.Ball(.035f, .035f, .025f, i == 2 ? Palette.Red : Palette.White, 0);
    }

    /// <summary>Builds a ladder that leans against a small cloud.</summary>
    public static void SkyLadder(this Kit kit)
    {
        Patch(kit);
        Vector3 foot = new(.3f, 0, .3f), top = new(-.16f, 2.85f, -.16f);
        foreach (int side in Solids.Sides)
        {
            // The ladder runs equally far in x and z, so an offset with opposite signs in x and z
            // is square to it. The factors 1.1 and .85 make the ladder narrower at the top.
            Vector3 beside = new(side * .21f, 0, side * -.21f);
            kit.Beam(foot + beside * 1.1f, top + beside * .85f, .08f, .08f, Palette.WoodLight);
        }
        for (int i = 0; i < 9; i++)
        {
            // The start of .7 and the divisor 9.2 keep rungs away from both ends: the first is at
            // .7 / 9.2 = .08 of the way, the last at 8.7 / 9.2 = .95.
            var at = Vector3.Lerp(foot, top, (i + .7f) / 9.2f);
            Vector3 beside = new(.215f, 0, -.215f);
            kit.Beam(at - beside, at + beside, .07f, .06f, i % 3 == 2 ? Palette.Red : Palette.Wood);
        }
        // The first and largest ball encloses the ladder's upper end at (-.16, 2.85, -.16), so the
        // rails vanish into the cloud.
        foreach (var (x, y, z, size) in (ReadOnlySpan<(float, float, float, float)>)[
            (-.3f, 2.75f, -.3f, .5f),
            (.2f, 2.68f, -.62f, .36f),
            (-.72f, 2.68f, .12f, .38f),
            (-.4f, 3.02f, -.5f, .36f)
        ])
            using (kit.At(x, y, z))
                kit.Ball(size, size * .78f, size,
                    (_, facing) => ((Paint)0xC3D5F2).Mix(0xFFFFFF, Math.Clamp(facing.Y * .8f + .65f, 0, 1)), 2, .03f, smooth: true);
        using (kit.At(.68f, 0, -.1f, 45, scale: .42f)) kit.SignPost();
    }

    /// <summary>
    /// Builds an open umbrella that leans by 15 degrees. Shaft, hooked handle and cloth are drawn
    /// upright around the y axis, and a single scope tilts them together.
    /// </summary>
    public static void Umbrella(this Kit kit)
    {
        Patch(kit);
        using var _ = kit.At(.1f, .1f, .1f, 45, 0, 15);
        kit.Limb(new(0, .16f, 0), new(0, 1.62f, 0), .035f, .035f, Palette.WoodDark, 6);
        // Five pieces of .7 radians bend the handle through 3.5 radians, a little over half a
        // circle. At angle 0 the formula gives (0, .16), the lower end of the shaft, so the hook
        // joins it.
        for (int i = 0; i < 5; i++)
        {
            var (from, to) = (MathF.SinCos(i * .7f), MathF.SinCos((i + 1) * .7f));
            kit.Limb(new(.15f - .15f * from.Cos, .16f - .15f * from.Sin, 0), new(.15f - .15f * to.Cos, .16f - .15f * to.Sin, 0),
                .045f, .045f, Palette.Honey, 6);
        }
        const int gores = 8;
        for (int i = 0; i < gores; i++)
        {
            // Gives a point on gore i, where side runs from 0 to 1 between its two seams. Side 1
            // of one gore is side 0 of the next, so neighbours share their edges.
            Vector3 At(float side, float radius, float height) =>
                new(MathF.Cos((i + side) * MathF.Tau / gores) * radius, height, MathF.Sin((i + side) * MathF.Tau / gores) * radius);
            Paint cloth = i % 2 == 0 ? 0x2FAE8F : Palette.WheatLight;
            Vector3 top = new(0, 1.56f, 0);
            kit.Sheet(cloth, top, At(0, .5f, 1.4f), At(1, .5f, 1.4f));
            // The points go round the outline in order. The middle one is further in and higher
            // (.8, 1.1) than the corners (.86, 1.02), which gives the hem its scallops.
            kit.Sheet(cloth * .97f, At(0, .5f, 1.4f), At(0, .86f, 1.02f), At(.5f, .8f, 1.1f), At(1, .86f, 1.02f), At(1, .5f, 1.4f));
        }
        using (kit.At(0, 1.54f, 0)) kit.Lathe([(.05f, 0), (0, .2f)], 6, Palette.Honey);
    }

    /// <summary>Builds a pair of red boots. One has fallen over.</summary>
    public static void Boots(this Kit kit)
    {
        Patch(kit);
        using (kit.At(-.28f, .04f, -.1f, 62, scale: 1.5f)) Boot(kit, Palette.Red);
        // Two scopes are needed: the inner one turns the boot about its own length and lowers it
        // by .2, then the outer one tips the result by 84 degrees about a point partway up the
        // shaft.
        using (kit.At(.42f, .22f, .42f, 20, 0, 84))
        using (kit.At(0, -.2f, 0, 40, scale: 1.5f)) Boot(kit, Palette.Red);
        // Flowers grow in the standing boot.
        using (kit.At(-.3f, .94f, -.12f, scale: 1.6f))
        {
            // The rim of the standing boot is at .04 + 1.5 * (.05 + .62) = 1.045, so flowers that
            // start at .94 come out from inside it.
            kit.Flower(2);
            using (kit.At(.06f, 0, .03f)) kit.Flower(0);
        }
    }

    /// <summary>
    /// Draws an upright boot with its toe towards +z. Sole and lining are darker shades of the
    /// paint passed in, so one colour is enough for the whole boot.
    /// </summary>
    public static void Boot(Kit kit, Paint paint)
    {
        using (kit.At(0, 0, .09f)) kit.Box(.24f, .07f, .5f, paint * .62f, .03f);
        using (kit.At(0, .13f, .18f)) kit.Ball(.13f, .11f, .18f, paint, 2, smooth: true);
        // Bands 4 and 5 form the white cuff. Bands 6 and 7 lead back down inside to .42 in
        // half-dark paint, which makes the boot look hollow.
        using (kit.At(0, .05f, -.02f))
            kit.Lathe([(.12f, 0), (.13f, .1f), (.12f, .3f), (.15f, .54f), (.165f, .55f), (.165f, .62f), (.12f, .62f), (.1f, .45f), (0, .42f)], 10,
                ring => ring is 4 or 5 ? Palette.White : ring > 5 ? paint * .5f : paint, 40);
    }

    /// <summary>
    /// Sets a pot, tilted by 7 degrees, on the sand and leaves a star lying almost flat beside it.
    /// </summary>
    public static void Teapot(this Kit kit)
    {
        Patch(kit);
        using (kit.At(0, .04f, 0, 40, 0, 7)) Pot(kit, 0x3F87D0);
        using (kit.At(.62f, .1f, .5f, 20, -74)) kit.Star(.22f, Palette.Orange);
    }

    /// <summary>Builds a teapot with dots and a chipped edge.</summary>
    public static void Pot(Kit kit, Paint paint)
    {
        kit.Lathe([(.3f, 0), (.34f, .05f), (.54f, .3f), (.54f, .5f), (.4f, .72f), (.27f, .8f), (0, .8f)], 14, ring => ring == 0 ? Palette.White : paint, 50);
        // The lid's radius of .29 is larger than the pot's opening of .27, so the lid covers the
        // seam at .8.
        using (kit.At(0, .8f, 0))
            kit.Lathe([(.29f, 0), (.3f, .04f), (.2f, .13f), (.05f, .17f)], 12, ring => ring == 0 ? Palette.White : paint.Lighter(.12f), 50);
        using (kit.At(0, 1.02f, 0)) kit.Ball(.085f, .085f, .085f, Palette.Wheat, 1, smooth: true);
        kit.Limb(new(.42f, .3f, 0), new(.72f, .52f, 0), .13f, .09f, paint, 8);
        kit.Limb(new(.72f, .52f, 0), new(.86f, .76f, 0), .09f, .07f, paint, 8);
        // The last spout piece rises .24 while it moves .14 outwards, about 30 degrees from
        // upright, and the mouth is tilted by a similar 28. Band 2 dips back to the centre in a
        // dark colour and reads as the hole.
        using (kit.At(.9f, .82f, 0, 0, 0, -28))
            kit.Lathe([(.06f, -.02f), (.085f, .02f), (.05f, .025f), (0, 0)], 8, ring => ring > 1 ? Palette.Ink : Palette.White);
        // Each handle piece starts where the previous one ends. The outer two ends lie at the
        // pot's wall, and the thickness of .06 closes the joint.
        foreach (var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)[
            (new(-.42f, .66f, 0), new(-.74f, .66f, 0)),
            (new(-.74f, .66f, 0), new(-.8f, .4f, 0)),
            (new(-.8f, .4f, 0), new(-.5f, .24f, 0))
        ])
            kit.Limb(from, to, .06f, .06f, Palette.White, 7);
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * .7f + .3f);
            // Subtracting the angle from 90 degrees points the dot's thin z side away from the
            // pot: .3 radians is 17 degrees and gives a turn of 73. The heights .3 and .5 bound
            // the part of the wall with constant radius .54, so a distance of .53 leaves the dots
            // half sunk.
            using (kit.At(cos * .53f, i % 2 == 0 ? .3f : .5f, sin * .53f, 90 - (i * .7f + .3f) * 180 / MathF.PI))
                kit.Ball(.065f, .065f, .025f, Palette.White, 1);
        }
        // The chip lies sqrt(.16² + .24²) = .29 from the axis, right at the edge where pot and lid
        // meet.
        using (kit.At(.16f, .775f, .24f, 35)) kit.Box(.13f, .06f, .06f, 0xFFE9C9, .01f);
    }

    /// <summary>Builds a crab that wears a captain's cap.</summary>
    public static void CaptainsCap(this Kit kit)
    {
        Patch(kit);
        using var _ = kit.At(0, 0, 0, 40);
        // Tilts are multiplied by side as well as x positions; otherwise both claws would lean the
        // same way and not mirror each other.
        foreach (int side in Solids.Sides)
        {
            for (int i = 0; i < 3; i++) kit.Limb(new(side * .34f, .2f, -.2f + i * .2f), new(side * .7f, .04f, -.3f + i * .3f), .045f, .025f, 0xE8503A, 5);
            kit.Limb(new(side * .36f, .24f, .3f), new(side * .72f, .42f, .52f), .06f, .06f, 0xE8503A, 6);
            using (kit.At(side * .78f, .56f, .56f, 0, 0, side * -14))
            {
                kit.Ball(.17f, .2f, .11f, 0xF26A4A, 1, smooth: true);
                using (kit.At(side * -.05f, .18f, 0, 0, 0, side * 20)) kit.Lathe([(.07f, 0), (0, .18f)], 5, 0xF26A4A);
                using (kit.At(side * .1f, .16f, 0, 0, 0, side * -24)) kit.Lathe([(.06f, 0), (0, .16f)], 5, 0xF26A4A);
            }
            kit.Limb(new(side * .13f, .3f, .42f), new(side * .14f, .42f, .5f), .03f, .03f, 0xE8503A, 5);
            using (kit.At(side * .14f, .45f, .52f)) kit.Ball(.07f, .08f, .06f, Palette.White, 1, smooth: true);
            using (kit.At(side * .14f, .45f, .575f)) kit.Ball(.032f, .045f, .02f, Palette.Ink, 0);
        }
        using (kit.At(0, .24f, .04f)) kit.Ball(.46f, .2f, .4f, 0xE8503A, 1, smooth: true);
        // The body's top is at .24 + .2 = .44, where the cap starts. The scope stays open to the
        // end, so band, peak and star tilt with the cap.
        using var cap = kit.At(0, .44f, -.08f, 0, -9, 6);
        kit.Lathe([(.48f, 0), (.47f, .2f), (.62f, .34f), (.6f, .42f), (.3f, .5f), (0, .51f)], 14, ring => ring == 0 ? Palette.Navy : Palette.White, 40);
        // The band covers heights .15 to .2 and is slightly wider than the cap there, .475 against
        // about .473, so that the cap doesn't hide it.
        using (kit.At(0, .2f, 0)) kit.Lathe([(.475f, -.05f), (.49f, 0)], 14, Gold);
        using (kit.At(0, .03f, .4f, 0, 14)) kit.Ball(.34f, .035f, .2f, Palette.Ink, 1, smooth: true);
        using (kit.At(0, .23f, .52f, 0, -22)) kit.Star(.15f, Gold);
    }

    /// <summary>Builds a trumpet that leans against a stone, with notes above it.</summary>
    public static void Trumpet(this Kit kit)
    {
        Patch(kit);
        using (kit.At(-.42f, .16f, -.3f)) kit.Ball(.42f, .3f, .36f, (_, facing) => (Paint)0xA9A59C * (.85f + .25f * facing.Y), 1, .28f);
        using (kit.At(-.02f, .5f, .02f, 42, 0, 26))
        {
            // The turn of -90 degrees makes the bell open towards +x. It starts at .28 and the
            // tube at .3, so the two overlap.
            using (kit.At(.28f, .14f, 0, 0, 0, -90))
                kit.Lathe([(.055f, 0), (.08f, .22f), (.16f, .4f), (.36f, .56f), (.37f, .6f), (.28f, .56f), (0, .3f)], 12,
                    ring => ring == 3 ? 0xFFDC7A : ring > 4 ? 0xB9801E : Gold, 40);
            ReadOnlySpan<Vector3> tube =
            [
                new(.3f, .14f, 0), new(-.62f, .14f, 0), new(-.76f, 0, 0), new(-.62f, -.14f, 0),
                new(.24f, -.14f, 0), new(.34f, -.02f, .07f), new(.24f, .06f, .1f), new(-.92f, .06f, .1f)
            ];
            // Joins each point to the next, seven pieces for eight points. Shared ends and one
            // radius keep the tube unbroken, and its last point is where the mouthpiece sits.
            for (int i = 0; i + 1 < tube.Length; i++) kit.Limb(tube[i], tube[i + 1], .05f, .05f, Gold, 6);
            using (kit.At(-.92f, .06f, .1f, 0, 0, 90)) kit.Lathe([(.04f, 0), (.09f, .1f), (0, .08f)], 8, 0xFFDC7A);
            // i % 2 is 1 only for the middle valve, whose rod and button are .06 lower, as if
            // pressed. Each casing ends at -.22 + .46 = .24, where its rod begins.
            for (int i = 0; i < 3; i++)
            {
                using (kit.At(-.3f + i * .17f, -.22f, .04f)) kit.Lathe([(.075f, 0), (.075f, .46f), (0, .46f)], 8, 0xF2AE2E);
                kit.Limb(new(-.3f + i * .17f, .24f, .04f), new(-.3f + i * .17f, .34f - i % 2 * .06f, .04f), .025f, .025f, Palette.White, 5);
                using (kit.At(-.3f + i * .17f, .36f - i % 2 * .06f, .04f)) kit.Lathe([(.07f, 0), (.07f, .03f), (0, .035f)], 7, Palette.Red);
            }
        }
        foreach (var (x, y, size, paint) in (ReadOnlySpan<(float, float, float, int)>)[(.72f, 1.12f, .9f, Palette.Rose), (1, 1.36f, .75f, Palette.Sky)])
            using (kit.At(x, y, -.4f, 38, scale: size)) Note(kit, paint);
    }
}
