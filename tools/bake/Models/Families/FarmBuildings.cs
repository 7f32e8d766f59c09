/*
 * Models farm buildings and their fittings by adding simple solids to a Kit. Nested kit.At blocks
 * shift and turn whatever is built inside them, so a helper such as Sail or HayLoft works around
 * its own origin and its caller decides where it stands. Here +y is up, +z is the front and +x is
 * the right. Pieces opened with kit.Part get a name and a pivot of their own, and Running finds
 * the heaps of TroughFeed by those names, so both have to use the same ones. Colour functions
 * passed to Lathe receive the index of a ring, counted from the first pair of profile points.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds barns, animal houses, mills and beehives.</summary>
static class FarmBuildings
{
    /// <summary>The number of heaps of feed in a trough.</summary>
    const int Heaps = 4;

    /// <summary>
    /// Builds the barn a little to the left and to the back, which leaves room for the silo and the
    /// hay bales on its right. The front and right walls carry the details.
    /// </summary>
    public static void Barn(this Kit kit, Paint walls, Paint roof)
    {
        // The bend is a fraction of the width: the roof changes its slope at 3.1 * .34 = 1.054 on
        // either side of the middle. The outline, the boards and the roof all derive from it.
        const float width = 3.1f, depth = 3.1f, eaves = 1.5f, bend = .34f;
        using (kit.At(-.45f, 0, -.3f))
        {
            kit.StoneBase(3.3f, 3.3f, .24f);
            Vector2[] front =
            [
                new(-width / 2, 0), new(width / 2, 0), new(width / 2, eaves), new(width * bend, 2.55f),
                new(0, 3.15f), new(-width * bend, 2.55f), new(-width / 2, eaves),
            ];
            using (kit.At(0, .2f, 0)) kit.Extrude(front, depth, walls, walls);
            for (int board = 1; board < 8; board++)
            {
                // A positive value means that the board is outside the bend, under the steep part
                // of the roof.
                float x = (board / 8f - .5f) * width, outer = MathF.Abs(x) - width * bend;
                // Follows the outline, so that boards end just below the roof. Board 1 is at x =
                // -1.16, .11 outside the bend, so its top is 2.55 - .11 / .496 * 1.05 = 2.32.
                // Board 4 is in the middle and gets the full 3.15. The numbers 2.55, 1.05 and .6
                // must change together with the outline.
                float top = outer > 0 ? 2.55f - outer / (width * (.5f - bend)) * 1.05f : 2.55f - outer / (width * bend) * .6f;
                using (kit.At(x, .24f, depth / 2)) kit.Box(.03f, top - .1f, .02f, walls * .78f, 0);
                // The same offset serves as z on the right wall, which works because the barn is
                // as deep as it is wide.
                using (kit.At(width / 2, .24f, x)) kit.Box(.02f, 1.45f, .03f, walls * .78f, 0);
            }
            // The roof's corners lie slightly outside those of the wall outline, so that it covers
            // the walls and overhangs them.
            using (kit.At(0, .2f, 0)) kit.Gambrel(new(width / 2 + .28f, 1.42f), new(width * bend + .06f, 2.62f), 3.28f, depth + .5f, roof, Palette.White);
            foreach (int side in Solids.Sides)
            {
                // The pivot of each door is at its outer edge, and the door is shifted inwards by
                // half its width. Turning the part therefore swings the door like a hinge would.
                using (kit.Part(side < 0 ? "leftDoor" : "rightDoor", side * .87f, .22f, depth / 2 + .03f))
                using (kit.At(side * -.43f, 0, 0)) CrossedDoor(kit, .86f, 1.35f, walls.Lighter(.12f));
                using (kit.At(width / 2, .85f, side * .7f, 90)) kit.Window(.5f, .5f, Palette.White);
            }
            using (kit.At(0, 2, depth / 2)) HayLoft(kit);
        }
        using (kit.At(1.75f, 0, -1.4f)) Silo(kit, roof);
        // The third bale is raised by .42 and lies on the other two.
        foreach (var (x, y, z, turn) in (ReadOnlySpan<(float, float, float, float)>)[(1.3f, 0, 1.75f, 8), (2, 0, 1.45f, -70), (1.6f, .42f, 1.65f, -18)])
            using (kit.At(x, y, z, turn)) kit.HayBale();
    }

    /// <summary>
    /// Builds one half of the barn door, centred on x. The frame is .01 further forward than the
    /// diagonals, so it covers their ends.
    /// </summary>
    static void CrossedDoor(Kit kit, float width, float height, Paint paint)
    {
        kit.Box(width, height, .06f, paint, .01f);
        float side = width / 2 - .05f;
        kit.Beam(new(-side, .05f, .06f), new(side, height - .05f, .06f), .05f, .1f, Palette.White);
        kit.Beam(new(side, .05f, .06f), new(-side, height - .05f, .06f), .05f, .1f, Palette.White);
        foreach (int end in Solids.Sides) kit.Beam(new(end * side, 0, .07f), new(end * side, height, .07f), .06f, .1f, Palette.White);
        foreach (float y in (ReadOnlySpan<float>)[.05f, height - .05f]) kit.Beam(new(-width / 2, y, .07f), new(width / 2, y, .07f), .06f, .1f, Palette.White);
    }

    static void HayLoft(Kit kit)
    {
        kit.Box(.9f, .8f, .1f, Palette.White, .02f);
        using (kit.At(0, .08f, .04f)) kit.Box(.74f, .64f, .04f, Palette.WoodDark, 0);
        // The heights repeat in threes, .14, .19 and .24, which gives the hay an uneven top. It
        // sticks out in front of the dark panel.
        for (int i = 0; i < 7; i++)
            using (kit.At(-.28f + i * .093f, .14f + i % 3 * .05f, .13f)) kit.Ball(.14f, .11f, .1f, i % 2 == 0 ? Palette.Straw : Palette.Wheat, 1, .2f);
    }

    static void Silo(Kit kit, Paint roof)
    {
        // The radius stays the same. The points in between only divide the wall into rings, so
        // that the colours can alternate.
        kit.Lathe([(.62f, 0), (.62f, .5f), (.62f, 1), (.62f, 1.5f), (.62f, 2), (.62f, 2.6f)], 12, ring => ring % 2 == 0 ? Palette.Cream : 0xEAD3AC);
        using (kit.At(0, 2.6f, 0)) kit.Lathe([(.72f, 0), (.68f, .14f), (.5f, .42f), (.22f, .6f), (0, .66f)], 12, roof);
    }

    /// <summary>Builds a shed in a fenced yard, in which the game places the animals and their bowls.</summary>
    /// <param name="walls">The colour of the walls.</param>
    /// <param name="roof">The colour of the roof.</param>
    /// <param name="ground">The colour of the ground.</param>
    /// <param name="extra">Builds something in the back right corner of the yard.</param>
    public static void Pen(this Kit kit, Paint walls, Paint roof, Paint ground, Action<Kit> extra)
    {
        kit.Box(4.75f, .07f, 4.75f, ground, .03f);
        Fence(kit, 2.28f);
        using (kit.At(-.55f, .05f, -1.15f))
        {
            kit.Box(3, 1.5f, 1.8f, walls, .04f);
            for (int board = 1; board < 7; board++)
                using (kit.At(-1.5f + board * .43f, 0, .9f)) kit.Box(.03f, 1.48f, .02f, walls * .82f, 0);
            // Turned by 90 degrees, so that the ridge runs along x and the gable walls close the
            // left and right ends.
            using (kit.At(0, 1.45f, 0, 90))
            {
                foreach (int end in Solids.Sides)
                    using (kit.At(0, -.08f, end * 1.46f)) kit.GableWall(1.84f, .93f, walls);
                kit.Gable(1.32f, 1, 3.5f, roof, 5, 8, .1f, Palette.White, .05f);
            }
            using (kit.At(0, 0, .9f))
            {
                // No hole is cut for the doorway. A smaller dark arch stands .03 in front of a
                // white one, whose rim remains visible as the frame.
                kit.Extrude(Outlines.Arch(1.36f, 1.3f), .08f, Palette.White);
                using (kit.At(0, 0, .03f)) kit.Extrude(Outlines.Arch(1.14f, 1.18f), .08f, Palette.WoodDark);
            }
            using (kit.At(1.5f, .6f, 0, 90)) kit.Window(.5f, .42f, Palette.White);
        }
        // The origin is .02 below the surface of the ground, so anything flat has to rise higher
        // than that to be visible.
        using (kit.At(1.55f, .05f, -1.45f)) extra(kit);
    }

    /// <summary>
    /// Builds a closed square of rails and 16 posts around the origin, without a gate. The
    /// parameter is half the length of a side.
    /// </summary>
    static void Fence(Kit kit, float half)
    {
        foreach (int side in Solids.Sides)
        {
            foreach (float height in (ReadOnlySpan<float>)[.34f, .66f])
            {
                kit.Beam(new(-half, height, side * half), new(half, height, side * half), .06f, .12f, Palette.White);
                kit.Beam(new(side * half, height, -half), new(side * half, height, half), .06f, .12f, Palette.White);
            }
            for (int post = -2; post <= 2; post++)
            {
                using (kit.At(post * half / 2, 0, side * half)) kit.Box(.15f, .88f, .15f, Palette.White, .03f);
                // The corner posts already exist, because the rows along x include both ends.
                if (post is -2 or 2) continue;
                using (kit.At(side * half, 0, post * half / 2)) kit.Box(.15f, .88f, .15f, Palette.White, .03f);
            }
        }
    }

    /// <summary>
    /// Builds a solid block rather than a hollow trough. The filling is sunk into it and rises .02
    /// above its top.
    /// </summary>
    public static void Trough(Kit kit, Paint filling)
    {
        kit.Box(1, .34f, .55f, Palette.Wood, .04f);
        using (kit.At(0, .3f, 0)) kit.Box(.84f, .06f, .4f, filling, .02f);
    }

    /// <summary>Builds a bowl from which one animal eats.</summary>
    public static void Bowl(this Kit kit, Paint paint) =>
        kit.Lathe([(.2f, 0), (.3f, .17f), (.25f, .17f), (.19f, .07f), (0, .06f)], 10, ring => paint * (ring > 1 ? .75f : 1));

    /// <summary>Builds a heap of feed for a bowl.</summary>
    public static void Feed(this Kit kit, Paint paint)
    {
        using (kit.At(0, .13f, 0)) kit.Ball(.22f, .1f, .22f, paint, 1, lumps: .15f);
    }

    /// <summary>Builds a low trough for one pig.</summary>
    public static void PigTrough(this Kit kit, Paint paint)
    {
        kit.Box(1, .14f, .46f, 0x8A5A3C, .01f);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(0, 0, side * .22f)) kit.Box(1, .26f, .07f, paint, .02f);
            using (kit.At(side * .48f, 0, 0)) kit.Box(.08f, .29f, .5f, paint, .02f);
        }
    }

    /// <summary>Builds several heaps of feed for a trough. <see cref="Running"/> moves them.</summary>
    public static void TroughFeed(this Kit kit, Paint paint)
    {
        // The heaps all start in the middle, and only the movement spreads them out.
        for (int i = 0; i < Heaps; i++)
            using (kit.Part($"heap{i + 1}", 0, .17f, 0)) kit.Ball(.15f, .11f, .16f, paint, 1, lumps: .15f);
    }

    /// <summary>The movement of the feed in a trough, where the heaps run from one end to the other.</summary>
    public static Movement Running { get; } = new("idle", 4, (pose, time) =>
    {
        for (int i = 0; i < Heaps; i++)
        {
            // Spaces the heaps evenly, a quarter of a cycle apart, and wraps each one back to the
            // start. The time must not be negative, because % would keep its sign and the root
            // below would not be a number.
            float progress = (time + i / (float)Heaps) % 1;
            // A heap shrinks to almost nothing at both ends, which hides its jump back. At
            // progress .75 it is .175 to the right, at a size of .84. The lower limit keeps the
            // size above zero.
            pose.Set($"heap{i + 1}", right: (progress - .5f) * .7f, size: MathF.Max(.001f, MathF.Sqrt(MathF.Sin(progress * MathF.PI))));
        }
    });

    /// <summary>
    /// Builds a flattened ball, of which only the upper half shows above y = 0. The signature fits
    /// the last parameter of Pen.
    /// </summary>
    public static void MudPool(Kit kit)
    {
        using (kit.At(-.1f, 0, .5f)) kit.Ball(.75f, .05f, .6f, 0x8A5A3C, 2, .12f);
    }

    /// <summary>Builds striped straw beehives on benches among flowers.</summary>
    public static void Apiary(this Kit kit)
    {
        kit.Box(4.6f, .06f, 4.6f, 0x9CC65A, .03f);
        foreach (var (x, z, paint) in (ReadOnlySpan<(float, float, int)>)
            [(-1.25f, -1, Palette.Wheat), (1.15f, -1.15f, 0x8CC4E8), (-.95f, 1.05f, 0xF4A7B0), (1.3f, .95f, Palette.Wheat)])
            using (kit.At(x, .05f, z, kit.Random(-14, 14)))
            {
                foreach (int leg in Solids.Sides)
                    using (kit.At(leg * .42f, 0, 0)) kit.Box(.14f, .26f, .7f, Palette.Wood, .02f);
                using (kit.At(0, .26f, 0)) kit.Box(1.25f, .09f, 1, Palette.WoodLight, .02f);
                using (kit.At(0, .35f, 0))
                {
                    // The even rings between the bulges are only .02 high, so they appear as thin
                    // darker lines between wide, lighter bands.
                    kit.Lathe([
                        (.5f, 0), (.56f, .15f), (.54f, .32f), (.56f, .34f), (.52f, .52f),
                        (.54f, .54f), (.42f, .74f), (.44f, .76f), (.26f, .92f), (0, 1)
                    ], 12, ring => ring % 2 == 0 ? paint : ((Paint)paint).Lighter(.35f));
                    using (kit.At(0, .1f, .5f)) kit.Extrude(Outlines.Arch(.24f, .2f, 5), .14f, Palette.WoodDark);
                }
            }
        // Flowers alternate between a strip in front of the hives and the path between the two
        // rows.
        for (int i = 0; i < 14; i++)
            using (kit.At(kit.Random(-2.1f, 2.1f), .05f, i % 2 == 0 ? kit.Random(1.6f, 2.2f) : kit.Random(-.2f, .2f))) kit.Flower(i);
    }

    /// <summary>Builds a tower mill. Its sails are a part that can turn.</summary>
    public static void Mill(this Kit kit, Paint cap, Paint door, float height = 3.4f)
    {
        // The foot has a fixed size, but the wall's points are fractions of the height. The radius
        // at a given fraction is therefore the same for every height, and the windows can keep
        // fixed distances from the axis.
        kit.Lathe([(2, 0), (1.95f, .3f), (1.62f, .36f), (1.55f, .36f), (1.42f, height * .35f), (1.28f, height * .68f), (1.12f, height)], 10,
            ring => ring < 3 ? Palette.Stone : ring % 2 == 0 ? 0xF3DDB8 : Palette.Cream);
        using (kit.At(0, height, 0))
            kit.Lathe([(1.2f, -.06f), (1.4f, 0), (1.3f, .3f), (1, .75f), (.5f, 1.15f), (0, 1.3f)], 10, ring => cap * (1 + ring * .03f));
        using (kit.At(0, .34f, 1.44f, 0, -4)) kit.Door(.72f, 1.2f, door, Palette.White);
        using (kit.At(0, height * .62f, 1.24f, 0, -4)) kit.Window(.4f, .45f, Palette.White, flowers: true);
        using (kit.At(1.25f, height * .35f, .4f, 72, -4)) kit.Window(.4f, .45f, Palette.White);
        using (kit.Part("parts", 0, 0, 0))
        {
            using (kit.At(1.35f, 0, 1.35f)) kit.Sack(.42f);
            using (kit.At(1.85f, 0, .7f)) kit.Sack(.38f, 0xD9B680);
        }

        // The axle is not part of the sails and stays still. It starts inside the cap and ends
        // inside the hub, so both must keep the same height.
        using (kit.At(0, height + .15f, 1.15f)) kit.Limb(new(0, 0, -.4f), new(0, 0, .28f), .13f, .11f, Palette.WoodDark);
        using (kit.Part("sails", 0, height + .15f, 1.5f))
        {
            kit.Ball(.16f, .16f, .12f, Palette.Wheat);
            for (int sail = 0; sail < 4; sail++)
                using (kit.At(0, 0, 0, 0, 0, 20 + sail * 90)) Sail(kit);
        }
    }

    /// <summary>
    /// Builds one sail that points upwards from the hub. The cloth is on one side of the spar only,
    /// so the four turned copies look like a pinwheel.
    /// </summary>
    static void Sail(Kit kit)
    {
        kit.Beam(new(0, 0, 0), new(0, 2.3f, 0), .1f, .1f, Palette.Wood);
        using (kit.At(.28f, .5f, 0, 0, 0, 0)) kit.Box(.5f, 1.72f, .03f, Palette.White, 0);
        // The lattice is left out of the far model. Anything that must be visible from afar has to
        // be built before this line.
        if (kit.IsFar) return;
        for (int bar = 0; bar < 5; bar++) kit.Beam(new(0, .55f + bar * .4f, .03f), new(.55f, .55f + bar * .4f, .03f), .04f, .04f, Palette.WoodLight);
        kit.Beam(new(.53f, .5f, .03f), new(.53f, 2.2f, .03f), .05f, .04f, Palette.WoodLight);
    }

    public static void Doghouse(this Kit kit, Paint roof, Paint walls)
    {
        using (kit.At(0, 0, -.1f))
        {
            kit.Box(1.25f, .9f, 1.3f, walls, .04f);
            using (kit.At(0, .88f, 0))
            {
                using (kit.At(0, 0, .6f)) kit.GableWall(1.25f, .55f, walls);
                kit.Gable(.86f, .68f, 1.7f, roof, 4, 5, .09f, Palette.White, .04f);
            }
            using (kit.At(0, .02f, .66f))
            {
                kit.Extrude(Outlines.Arch(.8f, .84f), .06f, Palette.White);
                using (kit.At(0, 0, .02f)) kit.Extrude(Outlines.Arch(.62f, .74f), .06f, Palette.WoodDark);
            }
            using (kit.At(0, .96f, .7f)) Bone(kit);
        }
        // Ring 2 is the surface inside the rim, so it gets the colour of the filling.
        using (kit.At(.78f, 0, .85f)) kit.Lathe([(.24f, 0), (.2f, .13f), (.16f, .13f), (0, .1f)], 10, ring => ring == 2 ? 0xB5743C : Palette.Red);
    }

    /// <summary>
    /// Builds a bone that lies along x, centred on the origin. Two overlapping balls form the knob
    /// at each end.
    /// </summary>
    public static void Bone(Kit kit)
    {
        kit.Limb(new(-.14f, 0, 0), new(.14f, 0, 0), .035f, .035f, Palette.White, 6);
        foreach (int x in Solids.Sides)
            foreach (int y in Solids.Sides)
                using (kit.At(x * .17f, y * .035f, 0)) kit.Ball(.05f, .05f, .04f, Palette.White);
    }
}
