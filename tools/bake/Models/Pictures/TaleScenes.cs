/*
 * Describes the scenes as data and builds their shapes from a kit. Every build method starts with
 * a meadow, and then adds water or a paved circle, the main objects, people, and trees around
 * them. Positions are in model units, with z growing towards the viewer. The placements that the
 * kit returns last until they are disposed, and nested ones add up, so the using blocks decide
 * what moves together. The lamps in the list only paint light, and their positions repeat by hand
 * where the build methods put lanterns.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds the scenes for the pictures of each tale: before it begins, in progress, and at its end. Also builds one for the newspaper.</summary>
static class TaleScenes
{
    /// <summary>A scene of which a picture is taken.</summary>
    /// <param name="Name">The name of the picture.</param>
    /// <param name="Cells">The width of the land in the picture, in farm cells.</param>
    /// <param name="Lamps">The lamps, each with the distance that its light reaches. With lamps, the scene takes place at dusk, otherwise at noon.</param>
    public sealed record Scene(string Name, float Cells, Action<Kit> Build, params IReadOnlyList<(Vector3 At, float Reach)> Lamps)
    {
        /// <summary>The size of the picture, in pixels.</summary>
        public (int Width, int Height) Size { get; init; } = (960, 840);
    }

    const float Cell = ModelBaker.UnitsPerCell;

    /// <summary>The size of the last picture of each tale, which fills the window.</summary>
    static readonly (int, int) Large = (1400, 1000);

    /// <summary>
    /// Large has to stay above this list: static initializers run from top to bottom, so a later
    /// one would still be (0, 0) here. A lamp's position is in the coordinates of the whole scene,
    /// after all placements. The lantern on the desk of PageThirtyNine, for example, is at x .1 +
    /// .92 = 1.02 and z .55 - .24 = .31, as in its entry. Whoever moves a lantern must move its
    /// lamp too.
    /// </summary>
    public static IReadOnlyList<Scene> All { get; } =
    [
        new("shallowWaterLock", 4.9f, HighWater),
        new("shallowWaterBook", 4.9f, GateInTheMud),
        new("shallowWaterEnd", 9.6f, OpenGate,
            (new(-2.1f, 4.2f, 0), 1.7f), (new(2.1f, 4.2f, 0), 1.7f), (new(0, 1.3f, .2f), 2.6f),
            (new(-2.45f, 1.25f, 2.6f), 1.9f), (new(.05f, 1.25f, 3.2f), 1.9f), (new(2.4f, 1.25f, 2.4f), 1.9f)) { Size = Large },
        new("labStoryLock", 3.9f, PageThirtyNine, (new(1.02f, 1.2f, .31f), 2.6f), (new(2.3f, 2.6f, -1.5f), 2)),
        new("labStoryBook", 4.3f, EmptyFolder),
        new("labStoryEnd", 8.8f, Fair,
            (new(-2.9f, 2.6f, 1.6f), 2.2f), (new(2.9f, 2.6f, -1.7f), 2.2f), (new(-2.3f, 1.2f, -.2f), 1.8f), (new(3.2f, 1.2f, .6f), 1.8f)) { Size = Large },
        new("feastFrontPage", 6.6f, Feast,
            (new(-4, 2.6f, -.2f), 2), (new(-.4f, 2.6f, -1.6f), 2), (new(-2.8f, 1.2f, 1.5f), 1.5f), (new(-1.1f, 1.2f, .9f), 1.5f)) { Size = (1192, 576) },
    ];

    static void Meadow(Kit kit, float front = 14)
    {
        // The sum of x and z is even on every second cell, which makes a checkerboard. Rows that
        // would begin at or beyond the front are left out, and the last one is cut off there, so
        // that the meadow leaves room for a shore.
        for (int x = -14; x < 14; x++)
            for (int z = -14; z < 14; z++)
                if (z * Cell < front)
                    Ground(kit, (x + z & 1) == 0 ? 0x93C255 : 0x8ABA4E, 0, x * Cell, z * Cell, (x + 1) * Cell, MathF.Min((z + 1) * Cell, front));
    }

    /// <summary>
    /// The corners go from back left over back right to front right and front left. The front must
    /// be the larger z.
    /// </summary>
    static void Ground(Kit kit, Paint paint, float height, float left, float back, float right, float front) =>
        kit.Face(new(0, -99, 0), paint, new(left, height, back), new(right, height, back), new(right, height, front), new(left, height, front));

    /// <summary>Adds water that begins at a line and extends towards the viewer, with foam and wet sand along its edge.</summary>
    /// <param name="edge">The position of the line along z.</param>
    /// <param name="dry">The width of the bare ground behind the line.</param>
    /// <param name="sand">The colour of the bare ground.</param>
    static void Shore(Kit kit, float edge, float dry, Paint sand)
    {
        // The strips are cut into pieces of this width to follow the curved edge. Neighbouring
        // pieces calculate the same wave at their common x, so they meet without gaps.
        const float step = .5f;
        for (float x = -15; x < 15; x += step)
        {
            // The wave shifts a strip by up to .26 + .12 = .38. The bare ground must therefore
            // start at least that far behind the front of the meadow. In HighWater, it starts at
            // -1.15 - 1.1 = -2.25, at most -1.87 with the wave, which is still behind -1.6.
            static float Wave(float at) => .26f * MathF.Sin(at * .7f) + .12f * MathF.Sin(at * 1.9f);
            void Strip(Paint paint, float height, float from, float to) => kit.Face(new(0, -99, 0), paint,
                new(x, height, from + Wave(x)), new(x + step, height, from + Wave(x + step)),
                new(x + step, height, to + Wave(x + step)), new(x, height, to + Wave(x)));
            // Small steps in height decide which strip is on top where they overlap: the wet sand
            // covers the dry, and the foam covers the last .06 of both. The water strips only
            // touch, so they can share a height.
            Strip(sand, .02f, edge - dry, edge);
            Strip(sand * .84f, .022f, edge - .32f, edge);
            Strip(0xEFFBFA, .03f, edge - .06f, edge + .12f);
            Strip(0x8CE0EE, .03f, edge + .12f, edge + .4f);
            Strip(0x4FC8E6, .03f, edge + .4f, 16);
        }
        for (int i = 0; i < 12; i++)
        {
            // The glints start .9 beyond the line. The pale water ends at .4, or .78 with the
            // largest wave, so they lie on the deep water, .005 above it.
            float x = kit.Random(-7, 6), z = edge + kit.Random(.9f, 6);
            Ground(kit, 0xA9E8F2, .035f, x, z, x + kit.Random(.4f, 1.1f), z + .05f);
        }
    }

    /// <summary>
    /// Calls the thing while the kit is moved, turned and scaled. The placement ends with the
    /// method, so it doesn't affect what is added next.
    /// </summary>
    static void Put(Kit kit, Action<Kit> thing, float x, float z, float turn = 0, float size = 1, float up = 0)
    {
        using var _ = kit.At(x, up, z, turn, scale: size);
        thing(kit);
    }

    /// <summary>
    /// The name must be a key of Cast.All.
    /// </summary>
    static void Somebody(Kit kit, string name, float x, float z, float turn) => Put(kit, person => person.Person(Cast.All[name]), x, z, turn, 1.05f);

    static void Trees(Kit kit, params ReadOnlySpan<(float X, float Z)> positions)
    {
        foreach (var (x, z) in positions)
            Put(kit, tree => tree.Pine(), x, z, size: kit.Random(1, 1.25f));
    }

    /// <summary>
    /// Shows the closed gate under high water. The water begins behind the gate, which is sunk by
    /// 3.5 so that only its upper part stands out.
    /// </summary>
    static void HighWater(Kit kit)
    {
        Meadow(kit, -1.6f);
        Shore(kit, -1.15f, 1.1f, 0xF0DAA2);
        Put(kit, gate => gate.RiverGate(isOpen: false), 0, 0, up: -3.5f);
        // Flat discs around the two sides of the gate. Their height of .036 keeps them just above
        // the water at .03 and the glints at .035.
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-2.1f, 0, 1.15f), (2.1f, 0, 1.15f)])
            using (kit.At(x, .036f, z)) kit.Lathe([(size, 0), (0, .004f)], 14, 0xC4F0F4);
        Put(kit, reeds => reeds.GateReeds(), 0, 1.1f);
        Put(kit, boat => boat.Rowboat(Palette.Red), -1.1f, 3.9f, 62);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-3.9f, -1.1f), (3.6f, -.9f), (4.8f, -1), (-5, -.9f)])
            Put(kit, reeds => reeds.Reeds(), x, z, size: 1.1f);
        Trees(kit, (-4.4f, -3.5f), (-5.7f, -2.6f), (4.2f, -3.4f), (5.6f, -4.2f), (3.3f, -5), (-3.2f, -5.4f), (-6.4f, -5), (.6f, -6), (6.6f, -2.6f));
    }

    /// <summary>
    /// Shows the same gate after the water has gone. The line of the water is at 4 and the bare
    /// ground is 5.1 wide, so it reaches back to -1.1, and the gate at 0 stands on mud.
    /// </summary>
    static void GateInTheMud(Kit kit)
    {
        Meadow(kit, -.6f);
        Shore(kit, 4, 5.1f, 0xCDAA7E);
        kit.RiverGate(isOpen: false);
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-1.5f, 2.5f, .8f), (2.9f, 1.8f, .6f), (1.3f, 3, .45f)])
            using (kit.At(x, .03f, z))
            using (kit.Scaled(1.25f, 1, .75f))
            {
                // The rim is 16% larger than the puddle, whose surface starts .006 higher so that
                // it covers the middle. The scaling makes both oval: a size of .8 becomes 1 along
                // x and .6 along z.
                kit.Lathe([(size * 1.16f, 0), (0, .004f)], 14, 0xA4815A);
                kit.Lathe([(size, .006f), (0, .008f)], 14, 0x62C6DC);
            }
        Put(kit, cat => cat.Cat(), .95f, 1.7f, 195, 1.15f);
        using (kit.At(-3.2f, .12f, 1.5f, 35, 0, 14)) kit.Rowboat(Palette.Red);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-3.4f, -.2f), (3.5f, .2f), (4.6f, .7f)])
            Put(kit, reeds => reeds.Reeds(), x, z, size: 1.1f);
        Put(kit, rock => rock.Rocks(), 3.9f, 2.2f, 30, .6f);
        Trees(kit, (-4.6f, -2.7f), (-5.8f, -1.6f), (4.6f, -2.8f), (5.9f, -3.6f), (3.4f, -5), (-3.6f, -5.2f), (-6.6f, -4.4f), (.6f, -6.4f), (6.6f, -2));
    }

    /// <summary>
    /// Places people on the sand, which ends at about 1.7, and boats on the water beyond it. The
    /// picture is 9.6 cells wide instead of 4.9, so more plants are needed far to the sides and
    /// back.
    /// </summary>
    static void OpenGate(Kit kit)
    {
        Meadow(kit, -.6f);
        Shore(kit, 1.7f, 2.8f, 0xE6CB98);
        kit.RiverGate(isOpen: true);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(-2, 3.4f, 208), (.2f, 4.1f, 190), (2.85f, 3.2f, 205)])
            Put(kit, boat => boat.LampBoat(), x, z, turn, .95f);
        Somebody(kit, "eric", -3.35f, 1, 70);
        Somebody(kit, "meylin", 3.3f, .9f, -20);
        Somebody(kit, "lily", 4.35f, .7f, -30);
        Put(kit, cat => cat.Cat(), -2.3f, 1.6f, 60, 1.1f);
        Put(kit, ducks => ducks.Ducklings(), 4.6f, 3.4f, 110, .8f, -.12f);
        Put(kit, reeds => reeds.Reeds(), -4.7f, 1.2f);
        Trees(kit, (-4.6f, -2.7f), (-5.8f, -1.6f), (4.6f, -2.8f), (5.9f, -3.6f), (3.4f, -5),
            (-3.6f, -5.2f), (-6.6f, -4.4f), (.6f, -6.4f), (6.6f, -2), (-7.6f, -2.6f));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-5.4f, -8.6f), (-2.6f, -9.4f), (9.4f, -6.4f)])
            Put(kit, tree => tree.FruitTree(fruit: null), x, z);
        Put(kit, bushes => bushes.BushGroup(), 8.6f, -3.4f);
        Put(kit, flowers => flowers.Flowers(9, .7f), .8f, -8.6f);
        Put(kit, flowers => flowers.Flowers(9, .7f), 7.9f, -5.2f);
        Put(kit, reeds => reeds.Reeds(), 7.2f, 1);
        Put(kit, boat => boat.Rowboat(Palette.Red), -7.4f, 2.2f, 70);
    }

    /// <summary>Adds a pile of papers.</summary>
    static void Papers(Kit kit, int sheets)
    {
        // Sheets are .04 thick and .045 apart, so turned ones don't intersect. A pile of 16 is 15
        // * .045 + .04 = .715 high and has four yellowish sheets, at 2, 6, 10 and 14. A single
        // sheet is never yellowish.
        for (int i = 0; i < sheets; i++)
            using (kit.At(kit.Random(-.03f, .03f), i * .045f, kit.Random(-.03f, .03f), kit.Random(-12, 12)))
                kit.Box(.4f, .04f, .52f, i % 4 == 2 ? 0xFFE9A8 : 0xFFFDF4, 0);
    }

    /// <summary>
    /// The model's origin is .72 below the given y, so a page at 1.2 is placed at .48.
    /// </summary>
    static void Page(Kit kit, float x, float y, float z, float turn, float lean)
    {
        using (kit.At(x, y - .72f, z, turn, lean, scale: 1)) kit.FoundPage();
    }

    /// <summary>
    /// Three scenes share this hall, so moving it changes the background of all of them.
    /// </summary>
    static void Academy(Kit kit) => Put(kit, hall => hall.Hall(new(5, 3.6f, 2, 0xE9C39B, 0x2F8C86, Palette.White) { Emblem = Emblems.Book }), -1.2f, -5.2f);

    static void PageThirtyNine(Kit kit)
    {
        Meadow(kit);
        Academy(kit);
        using (kit.At(0, .02f, .4f)) kit.Lathe([(2.5f, 0), (2.4f, .05f), (0, .06f)], 14, 0xE3D3B8);
        // Everything in this block moves with the desk. The legs are .78 high and the top is .1
        // thick, so things on the desk stand at .88.
        using (kit.At(.1f, .06f, .55f))
        {
            foreach (int side in Solids.Sides)
                using (kit.At(side * .95f, 0, 0)) kit.Box(.34f, .78f, .8f, 0x9A5F38, .03f);
            using (kit.At(0, .78f, 0)) kit.Box(2.4f, .1f, 1, 0xC98A4E, .03f);
            using (kit.At(-.85f, .88f, .05f, 14)) Papers(kit, 16);
            using (kit.At(-.32f, .88f, -.18f, -10)) Papers(kit, 9);
            using (kit.At(.2f, .88f, .1f, 6)) Papers(kit, 1);
            using (kit.At(.62f, .88f, .22f)) kit.Lathe([(.08f, 0), (.09f, .12f), (.04f, .14f), (0, .1f)], 8, Palette.Navy);
            kit.Limb(new(.62f, .98f, .22f), new(.78f, 1.4f, .1f), .02f, .035f, Palette.White, 5);
            using (kit.At(.92f, .88f, -.24f, scale: .42f)) kit.FloatingLantern();
            using (kit.At(.92f, .88f, -.24f))
                kit.Lathe([(.16f, 0), (.14f, .1f), (.17f, .18f), (.2f, .46f), (.17f, .5f)], 8, ring => ring < 2 ? Palette.Iron : 0xFFE28A);
            // The roof starts at .88 + .5 = 1.38, where the body of the lantern ends.
            using (kit.At(.92f, 1.38f, -.24f)) kit.Lathe([(.25f, 0), (.1f, .14f), (0, .18f)], 8, Palette.BarnRed);
        }
        Somebody(kit, "professor", .1f, -.35f, 12);
        // The paved circle rises to about .08 in the middle, so these sheets at .085 lie just on
        // top of it. They have to stay within its radius.
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(-1.4f, 1.7f, 30), (.2f, 1.9f, -20), (1.6f, 1.6f, 50), (-1.9f, .7f, 80)])
            using (kit.At(x, .085f, z, turn)) Papers(kit, 1);
        Put(kit, lamp => lamp.Lantern(), 2.3f, -1.5f);
        Put(kit, cat => cat.Cat(), 1.75f, .55f, 20, 1.05f);
        Trees(kit, (-6.2f, -3.5f), (4.2f, -4.4f), (5.4f, -3.2f), (3.5f, -6), (-7.2f, -2), (5.9f, -5.6f));
        Put(kit, bush => bush.BushGroup(), 3.6f, -1.9f);
    }

    static void EmptyFolder(Kit kit)
    {
        Meadow(kit);
        Academy(kit);
        Put(kit, tree => tree.QuestionTree(), -1.1f, -.5f, size: 1.1f);
        // The folder is a stack: the cover is .07 thick and the lining .02, so the cat sits at
        // .09. The narrow strip at the left is tilted as the raised edge.
        using (kit.At(1.35f, .02f, 1, 32))
        {
            kit.Box(1.25f, .07f, 1, 0xB9603F, .02f);
            using (kit.At(0, .07f, 0)) kit.Box(1.1f, .02f, .88f, 0xF3DDB2, 0);
            using (kit.At(-.7f, .02f, -.02f, 0, 0, 24)) kit.Box(.1f, .07f, 1, 0xB9603F, .02f);
            using (kit.At(0, .09f, 0, 10)) kit.Cat();
        }
        Somebody(kit, "professor", 2.6f, -.3f, 10);
        Somebody(kit, "victoria", .9f, -1.3f, 25);
        Page(kit, -2.4f, 1.2f, 1.9f, 10, 8);
        Page(kit, -2.9f, 3.3f, -.4f, -24, -12);
        Page(kit, 3.2f, 3.5f, -1.1f, 28, 14);
        Put(kit, flowers => flowers.Flowers(8, .6f), -2.8f, .8f);
        Trees(kit, (-6.2f, -3.5f), (4.4f, -4.6f), (5.6f, -3.4f), (3.7f, -6.2f), (-7.2f, -2));
    }

    /// <summary>
    /// Four lamps in the list belong to this scene: two are at the lanterns below, and two are
    /// slightly in front of the tables with food and lost property.
    /// </summary>
    static void Fair(Kit kit)
    {
        Meadow(kit);
        Academy(kit);
        using (kit.At(0, .02f, .3f)) kit.Lathe([(3.9f, 0), (3.8f, .05f), (0, .06f)], 16, 0xE9D6B4);
        Put(kit, tree => tree.QuestionTree(), .1f, -1.5f);
        Put(kit, stall => stall.LunchTable(), -2.4f, -.9f, 16, .95f);
        Put(kit, stall => stall.LostProperty(), 3.2f, .1f, 4, .88f);
        Somebody(kit, "lisa", -1.4f, .75f, 20);
        Somebody(kit, "professor", .05f, 1.35f, 35);
        Somebody(kit, "ocean", 1.5f, .55f, 0);
        Somebody(kit, "ted", 2.2f, 2.3f, 200);
        Somebody(kit, "victoria", -2, 2.4f, 110);
        Put(kit, lamp => lamp.Lantern(), -2.9f, 1.6f);
        Put(kit, lamp => lamp.Lantern(), 2.9f, -1.7f);
        Put(kit, cat => cat.Cat(), .6f, 2.7f, 30, 1.05f);
        using (kit.At(0, 2.75f, -.05f, 29)) kit.Pennants(6.4f);
        Trees(kit, (-6.2f, -3.5f), (4.6f, -4.6f), (5.8f, -3.4f), (3.9f, -6.2f), (-7.2f, -2), (6.4f, -1));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-7.4f, 1.6f), (-6.2f, 4.2f)])
            Put(kit, tree => tree.FruitTree(fruit: null), x, z);
        Put(kit, bushes => bushes.BushGroup(), -4.9f, 2.6f);
        Put(kit, flowers => flowers.Flowers(9, .7f), -3.6f, 4.6f);
        Put(kit, flowers => flowers.Flowers(9, .7f), -5.6f, -.6f);
    }

    /// <summary>Builds a feast for the front page of the newspaper. The people are on the left side, because a portrait covers the right side.</summary>
    static void Feast(Kit kit)
    {
        Meadow(kit);
        // Shifts all that follows until the end of the method, but not the meadow, which is
        // already built. The first lantern, at (-3.5, -1.2), thus ends up at x -4 and z -.2, where
        // its lamp is listed.
        using var left = kit.At(-.5f, 0, 1);
        using (kit.At(-1.3f, .02f, .6f)) kit.Lathe([(3.6f, 0), (3.5f, .05f), (0, .06f)], 16, 0xE9D6B4);
        // The turn of 20° applies to the tables and their lanterns together. A lantern .95 to the
        // left moves by about -.89 along x and .33 along z, and with both placements it is near
        // (-2.8, 1.5), as in the list of lamps.
        using (kit.At(-1.4f, .06f, .2f, 20))
        {
            foreach (int side in Solids.Sides)
                Put(kit, table => table.PicnicTable(), side * 1.15f, 0);
            foreach (int side in Solids.Sides)
                using (kit.At(side * .95f, .87f, 0, scale: .5f)) kit.LanternHead();
        }
        Somebody(kit, "ted", -3.6f, .5f, 70);
        Somebody(kit, "lisa", -1.9f, -1.2f, 20);
        Somebody(kit, "eric", -.5f, -1.6f, 10);
        Somebody(kit, "lily", -.9f, 1.8f, 190);
        Put(kit, lamp => lamp.Lantern(), -3.5f, -1.2f);
        Put(kit, lamp => lamp.Lantern(), .1f, -2.6f);
        Put(kit, cat => cat.Cat(), .35f, .95f, 40, 1.05f);
        using (kit.At(-1.7f, 2.6f, -1.9f, 21)) kit.Pennants(3.9f);
        Trees(kit, (-5.4f, -3.5f), (3.6f, -4.6f), (5.2f, -3.4f), (2.4f, -5.8f), (-6.6f, -2), (-2.6f, -5.4f));
        Put(kit, flowers => flowers.Flowers(9, .7f), -5.2f, 1.6f);
    }
}
