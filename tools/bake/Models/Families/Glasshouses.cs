namespace Corvane.Bake.Models;

/// <summary>Builds the winter garden, a large house of glass. It stands on y = 0 and faces +z. A farm cell is 1.65 units wide.</summary>
static class Glasshouses
{
    /// <summary>The size of the glass walls, and the height of the main roof above them.</summary>
    const float Width = 5.2f, Height = 1.7f, Depth = 3.6f, RoofRise = 1.5f;

    const int Pane = 0xBFE6DC, RoofPane = 0xA5DDD6;

    /// <summary>Builds the winter garden.</summary>
    /// <param name="level">The level of the building. Level 2 adds a small annexe, level 3 a taller dome with a golden top.</param>
    public static void Glasshouse(this Kit kit, int level)
    {
        const float foot = .4f;
        kit.StoneBase(Width + .4f, Depth + .4f, foot);
        using var _ = kit.At(0, foot, 0);
        kit.Box(Width, Height, Depth, Pane, 0);
        WallBars(kit);
        using (kit.At(0, Height, 0, yaw: 90))
            Roof(kit);
        // The dome begins below the ridge, which passes through it.
        using (kit.At(0, Height + RoofRise - .6f, 0))
            Dome(kit, wallHeight: level >= 3 ? 1.5f : .9f, top: level >= 3 ? Palette.Wheat : Palette.White);
        using (kit.At(0, 0, Depth / 2))
            kit.Door(.9f, 1.4f, 0x6DB5A6, Palette.White, opens: true);
        Plants(kit);
        if (level >= 2)
            using (kit.At(2.95f, -foot, -.9f))
                Annexe(kit);
    }

    /// <summary>Builds the white bars between the panes: upright ones at the front, the back and on the right, and one around the house.</summary>
    static void WallBars(Kit kit)
    {
        // The middle of an upright bar is this far outside the panes, so that the bar stands out from them.
        const float outside = .02f;
        const int frontPanes = 6, rightPanes = 4;
        // The width divided by the number of panes, but rounded: with more digits, the finished model would change.
        const float frontPaneWidth = .867f;
        for (int i = 0; i <= frontPanes; i++)
            foreach (int side in Solids.Sides)
                UprightBar(-Width / 2 + i * frontPaneWidth, side * (Depth / 2 + outside), width: .12f, depth: .08f);
        for (int i = 0; i <= rightPanes; i++)
            UprightBar(Width / 2 + outside, -Depth / 2 + i * (Depth / rightPanes), width: .08f, depth: .12f);

        // The bar around the house is a flat box, whose edges are visible outside the panes.
        using (kit.At(0, Height / 2, 0))
            kit.Box(Width + .12f, .07f, Depth + .14f, Palette.White, 0);

        void UprightBar(float x, float z, float width, float depth)
        {
            using (kit.At(x, 0, z))
                kit.Box(width, Height, depth, Palette.White, .01f);
        }
    }

    /// <summary>Builds the roof and the glass below its gables. Relative to the current position, the ridge runs along z.</summary>
    static void Roof(Kit kit)
    {
        kit.GableWalls(reach: Width / 2 - .04f, width: Depth, height: 1.35f, Pane);
        kit.Gable(halfWidth: 2, RoofRise, length: 5.5f, RoofPane, rows: 3, columns: 7, thickness: .06f, trim: Palette.White);
    }

    /// <summary>Builds the dome on the ridge: a small tower of glass with eight sides and a round roof.</summary>
    /// <param name="wallHeight">The height of the tower without its roof.</param>
    /// <param name="top">The colour of the ball on top.</param>
    static void Dome(Kit kit, float wallHeight, Paint top)
    {
        const int sides = 8;
        const float roofHeight = .95f;
        kit.Lathe([(1.15f, 0), (1.15f, wallHeight)], sides, Pane);
        for (int i = 0; i < sides; i++)
        {
            const float radius = 1.16f;
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            kit.Beam(new(cos * radius, 0, sin * radius), new(cos * radius, wallHeight, sin * radius), .1f, .1f, Palette.White);
        }
        // The first ring is the white edge of the roof.
        using (kit.At(0, wallHeight, 0))
            kit.Lathe([(1.3f, 0), (1.28f, .08f), (.9f, .6f), (.3f, .9f), (0, roofHeight)], sides, ring => ring == 0 ? Palette.White : 0x8FCFC4);
        using (kit.At(0, wallHeight + roofHeight, 0))
            kit.Ball(.14f, .18f, .14f, top);
    }

    /// <summary>Builds four flat plants beside the door. They stand out from the panes, which aren't transparent.</summary>
    static void Plants(Kit kit)
    {
        // There is space for six plants along the front, but the door is at the two places in the middle.
        const float spacing = .88f, first = -2.5f * spacing;
        foreach (int place in (ReadOnlySpan<int>)[0, 1, 4, 5])
            using (kit.At(first + place * spacing, .35f, Depth / 2 - .04f))
                kit.Ball(.34f, .45f, .1f, place % 2 == 0 ? Palette.Leaf : Palette.Pink, 1, .15f);
    }

    /// <summary>Builds a small glasshouse on a brick base. It stands on the current position.</summary>
    static void Annexe(Kit kit)
    {
        const float foot = .3f, wall = 1.1f;
        kit.Box(1.2f, foot, 1.7f, Palette.Brick, .04f);
        using (kit.At(0, foot, 0))
            kit.Box(1, wall, 1.5f, Pane, 0);
        using (kit.At(0, foot + wall, 0))
            kit.Gable(halfWidth: .7f, rise: .55f, length: 1.8f, RoofPane, rows: 2, columns: 3, thickness: .06f, trim: Palette.White);
    }
}
