/*
 * Builds two domed buildings from the kit's simple shapes. Both public methods that take a level
 * test it with >=, so a higher level keeps what the lower ones add. Each builds its base first and
 * then opens a kit.At scope that lasts until the method returns, so all later heights count from
 * the top of that base. Inner scopes move and turn the axes further until they close, so a shape
 * must be built inside the scope whose axes it needs.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds the observatory and the winter garden.</summary>
static class Domes
{
    /// <summary>Builds the observatory.</summary>
    /// <param name="level">The level of the building. Level 2 adds a room at the side, level 3 a golden ring and a second telescope.</param>
    public static void Observatory(this Kit kit, int level)
    {
        kit.Lathe([(3, 0), (2.9f, .3f), (0, .3f)], 18, Palette.Stone);
        using var _ = kit.At(0, .3f, 0);
        // Seven points give rings 0 to 5 from the bottom up. The points at heights 1 and 2 leave
        // the outline straight and only split the wall, so that ring 1 can be a coloured band.
        // Rings 3 to 5 are the ledge.
        kit.Lathe([(2.1f, 0), (2.1f, 1), (2.1f, 2), (2.1f, 2.9f), (2.48f, 2.95f), (2.48f, 3.2f), (2, 3.24f)], 16,
            ring => ring > 2 ? level >= 3 ? Palette.Wheat : Palette.White : ring == 1 ? 0xF3DDB8 : Palette.Cream);
        // Ball, opening and telescope are in one part, so they move together. The turn of 24
        // degrees applies to all three, which keeps the telescope in line with the opening.
        using (kit.Part("dome", 0, 3.2f, 0))
        using (kit.At(0, 0, 0, 24))
        {
            kit.Ball(2.1f, 2, 2.1f, 0x6F8FD6, 3);
            // The dome has an opening with a frame for the telescope.
            foreach (var (half, outwards, paint) in (ReadOnlySpan<(float, float, int)>)[(.42f, 1.015f, Palette.White), (.3f, 1.03f, 0x35508A)])
                kit.Surface((u, v) =>
                {
                    var (sin, cos) = MathF.SinCos(.12f + v * 1.6f);
                    // 4.41 is the dome's radius 2.1 squared, so the middle of each strip follows
                    // the ball. The factors 1.015 and 1.03 lift the strips off it, the dark one
                    // further, which leaves a white border of .42 * 1.015 - .3 * 1.03 = .12 on
                    // each side.
                    return new Vector3((u * 2 - 1) * half, 2 * sin, MathF.Sqrt(MathF.Max(0, 4.41f - (u * 2 - 1) * (u * 2 - 1) * half * half)) * cos) * outwards;
                }, 1, 9, (_, _) => paint, Vector3.Zero);
            using (kit.At(0, .75f, 1.05f, 0, 36)) Telescope(kit, 1.9f);
        }
        using (kit.At(0, 0, 2.03f)) kit.Door(1, 1.55f, Palette.Teal, Palette.White);
        for (int i = 0; i < 4; i++)
        {
            // The windows are at 38, 72, 106 and 140 degrees, counted from the door at +z towards
            // +x.
            float turn = 38 + i * 34;
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            using (kit.At(2.05f * sin, 1.2f, 2.05f * cos, turn)) kit.Window(.45f, .8f, Palette.White);
        }
        if (level >= 2)
            using (kit.At(2.6f, -.1f, -.6f))
            {
                kit.Lathe([(.9f, 0), (.9f, 1.7f), (1.02f, 1.72f), (1.02f, 1.9f)], 12, ring => ring > 1 ? Palette.White : Palette.Cream);
                using (kit.At(0, 1.9f, 0)) kit.Ball(.92f, .85f, .92f, 0x6F8FD6, 2);
            }
        if (level >= 3)
            using (kit.At(-2.1f, -.1f, 1.6f)) kit.TelescopeOnStand(Palette.Wheat);
    }

    /// <summary>
    /// The heights are fractions of the length, but the radii are fixed. The last point is below
    /// the rim, so the glass is set back.
    /// </summary>
    static void Telescope(Kit kit, float length) =>
        kit.Lathe([
            (.26f, 0), (.26f, length * .3f), (.34f, length * .32f), (.34f, length * .85f),
            (.44f, length * .88f), (.44f, length), (0, length * .96f)
        ], 10, ring => ring is 3 or 4 ? Palette.WheatDark : ring == 5 ? Palette.Glass : Palette.Wheat, 30);

    public static void TelescopeOnStand(this Kit kit, Paint paint)
    {
        for (int leg = 0; leg < 3; leg++)
        {
            var (sin, cos) = MathF.SinCos(leg * MathF.Tau / 3);
            kit.Limb(new(sin * .42f, 0, cos * .42f), new(0, .95f, 0), .05f, .05f, Palette.Wood, 6);
        }
        // The second scope works in the tilted axes and slides the tube back by .6, so that it
        // tilts around a point on its own axis above the legs. The order of the scopes matters.
        using (kit.At(0, 1, 0, 20, 48))
        using (kit.At(0, -.6f, 0))
            kit.Lathe([(.13f, 0), (.13f, .45f), (.19f, .47f), (.19f, 1.15f), (.25f, 1.18f), (.25f, 1.35f), (0, 1.3f)], 10,
                ring => ring == 5 ? Palette.GlassLight : paint * (1 - ring % 2 * .12f));
    }

    /// <summary>Builds the winter garden.</summary>
    /// <param name="level">The level of the building. Level 2 adds a small annexe, level 3 a taller dome with a golden top.</param>
    public static void Glasshouse(this Kit kit, int level)
    {
        Paint pane = 0xBFE6DC;
        kit.StoneBase(5.6f, 4, .4f);
        using var _ = kit.At(0, .4f, 0);
        kit.Box(5.2f, 1.7f, 3.6f, pane, 0);
        for (int i = 0; i <= 6; i++)
            foreach (int side in Solids.Sides)
                using (kit.At(-2.6f + i * .867f, 0, side * 1.82f)) kit.Box(.12f, 1.7f, .08f, Palette.White, .01f);
        for (int i = 0; i <= 4; i++)
            using (kit.At(2.62f, 0, -1.8f + i * .9f)) kit.Box(.08f, 1.7f, .12f, Palette.White, .01f);
        using (kit.At(0, .85f, 0)) kit.Box(5.32f, .07f, 3.74f, Palette.White, 0);
        // The turn lays the ridge along x. Walls and roof have the same slope, 1.35 / 1.8 = 1.5 /
        // 2 = .75, so change their sizes together.
        using (kit.At(0, 1.7f, 0, 90))
        {
            kit.GableWalls(2.56f, 3.6f, 1.35f, pane);
            kit.Gable(2, 1.5f, 5.5f, 0xA5DDD6, 3, 7, .06f, Palette.White);
        }
        using (kit.At(0, 2.6f, 0)) Dome(kit, level >= 3 ? 1.5f : .9f, level >= 3);
        using (kit.At(0, 0, 1.8f)) kit.Door(.9f, 1.4f, 0x6DB5A6, Palette.White, opens: true);
        // Plants 2 and 3 would be at x = -.44 and .44, where the door is.
        for (int i = 0; i < 6; i++)
            if (i is not 2 and not 3)
                using (kit.At(-2.2f + i * .88f, .35f, 1.76f)) kit.Ball(.34f, .45f, .1f, i % 2 == 0 ? Palette.Leaf : Palette.Pink, 1, .15f);
        // The -.4 cancels the height of the stone base, so the annexe starts on the ground.
        if (level >= 2)
            using (kit.At(2.95f, -.4f, -.9f))
            {
                kit.Box(1.2f, .3f, 1.7f, Palette.Brick, .04f);
                using (kit.At(0, .3f, 0)) kit.Box(1, 1.1f, 1.5f, pane, 0);
                using (kit.At(0, 1.4f, 0)) kit.Gable(.7f, .55f, 1.8f, 0xA5DDD6, 2, 3, .06f, Palette.White);
            }
    }

    /// <summary>
    /// The height is that of the upright wall only. The cap adds .95, and the ball sits on its tip.
    /// </summary>
    static void Dome(Kit kit, float height, bool isGolden)
    {
        kit.Lathe([(1.15f, 0), (1.15f, height)], 8, 0xBFE6DC);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            kit.Beam(new(cos * 1.16f, 0, sin * 1.16f), new(cos * 1.16f, height, sin * 1.16f), .1f, .1f, Palette.White);
        }
        using (kit.At(0, height, 0)) kit.Lathe([(1.3f, 0), (1.28f, .08f), (.9f, .6f), (.3f, .9f), (0, .95f)], 8, ring => ring == 0 ? Palette.White : 0x8FCFC4);
        using (kit.At(0, height + .95f, 0)) kit.Ball(.14f, .18f, .14f, isGolden ? Palette.Wheat : Palette.White);
    }
}
