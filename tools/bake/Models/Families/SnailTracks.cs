namespace Corvane.Bake.Models;

/// <summary>Builds a race track for snails, which players can find on an expedition.</summary>
/// <remarks>The track lies on a tree stump, which stands on y = 0 and is about 2 units wide. A farm cell is 1.65 units wide.</remarks>
static class SnailTracks
{
    /// <summary>Builds the track with three snails on it. Their finish is at the right.</summary>
    public static void SnailTrack(this Kit kit)
    {
        Stump(kit);
        using var top = kit.At(0, .5f, 0);
        using (kit.At(0, .02f, 0)) Track(kit);
        using (kit.At(.34f, .06f, .52f, yaw: 60)) Snail(kit, Palette.Red);
        using (kit.At(-.3f, .06f, .6f, yaw: 110)) Snail(kit, Palette.Sky);
        using (kit.At(-.68f, .06f, .08f, yaw: 170)) Snail(kit, Palette.Wheat);
        using (kit.At(.56f, .02f, -.1f, yaw: 62)) Finish(kit);
    }

    /// <summary>Builds a tree stump with four roots.</summary>
    static void Stump(Kit kit)
    {
        kit.Lathe([(1.06f, -.02f), (.94f, .12f), (.92f, .5f), (.86f, .52f), (0, .52f)], 12, ring => ring < 2 ? Palette.Wood : 0xE9C78E);
        foreach (float turn in (ReadOnlySpan<float>)[.2f, 1.5f, 2.9f, 4.6f])
            kit.Limb(new(MathF.Cos(turn) * .8f, .14f, MathF.Sin(turn) * .8f), new(MathF.Cos(turn) * 1.14f, 0, MathF.Sin(turn) * 1.14f),
                .16f, .08f, Palette.Wood, 6);
    }

    /// <summary>Builds an orange ring with two lanes. A white rim surrounds it, a white line divides the lanes, and grass grows in the middle.</summary>
    static void Track(Kit kit)
    {
        const float outside = .78f, line = .62f, inside = .36f;
        kit.Lathe([(.82f, 0), (.82f, .05f), (outside, .05f), (outside, .02f)], 16, Palette.White);
        kit.Lathe([(outside, .02f), (inside, .021f)], 16, 0xE07A4A);
        kit.Lathe([(line, 0), (line, .03f), (.585f, .03f), (.585f, 0)], 16, Palette.White);
        kit.Lathe([(inside, 0), (inside, .06f), (0, .07f)], 12, Palette.Leaf);
    }

    /// <summary>Builds two posts with a chequered banner between them.</summary>
    static void Finish(Kit kit)
    {
        foreach (int side in Solids.Sides)
            using (kit.At(side * .38f, 0, 0))
                kit.Lathe([(.045f, 0), (.04f, .95f), (.07f, 1), (0, 1.06f)], 6, ring => ring == 0 ? Palette.White : Palette.Red);
        const float square = .15f;
        for (int column = 0; column < 5; column++)
            for (int row = 0; row < 2; row++)
                using (kit.At((column - 2) * square, .62f + row * square, 0))
                    kit.Box(square, square, .05f, (column + row) % 2 == 0 ? Palette.Ink : Palette.White, 0);
    }

    /// <summary>Builds a snail that crawls towards +z.</summary>
    static void Snail(Kit kit, Paint shell)
    {
        const int skin = 0xF2D3A2;
        using (kit.At(0, .05f, .02f)) kit.Ball(.09f, .06f, .26f, skin, smooth: true);
        using (kit.At(0, .19f, -.05f))
        {
            kit.Ball(.11f, .18f, .18f, shell, smooth: true);
            // The middle of the shell is lighter on both sides.
            foreach (int side in Solids.Sides)
                using (kit.At(side * .09f, 0, 0)) kit.Ball(.04f, .09f, .09f, shell.Lighter(.45f));
        }
        foreach (int side in Solids.Sides)
        {
            // The eyes are at the ends of the feelers.
            kit.Limb(new(side * .04f, .08f, .22f), new(side * .07f, .22f, .28f), .02f, .015f, skin, 4);
            using (kit.At(side * .07f, .24f, .28f)) kit.Ball(.03f, .03f, .03f, Palette.Ink, 0);
        }
    }
}
