namespace Corvane.Bake.Models;

/// <summary>Builds large objects that players dig up, and then place as decorations: a key, a whale and a lantern.</summary>
/// <remarks>The objects stand on y = 0. While they are buried, players see them from the front (+z). A farm cell is 1.65 units wide.</remarks>
static class BuriedFinds
{
    /// <summary>The name of the part below the object, such as a pedestal. It is hidden while the object is still buried.</summary>
    public const string Stand = "stand";

    const int Brass = 0xE8A62C, DarkBrass = 0xC07F22;

    /// <summary>Builds a giant key on two wooden forks. The plate on its pedestal shows a keyhole.</summary>
    public static void Key(this Kit kit)
    {
        using (kit.Part(Stand, 0, 0, 0))
        {
            KeyPedestal(kit);
            Fork(kit, -.3f);
            Fork(kit, .62f);
        }
        using var middle = kit.At(0, 1.34f, 0);
        KeyRing(kit);
        KeyShaft(kit);
        // These are the two teeth.
        using (kit.At(.9f, -.62f, 0)) kit.Box(.24f, .62f, .2f, Brass, .05f);
        using (kit.At(1.3f, -.74f, 0)) kit.Box(.28f, .74f, .2f, Brass, .05f);
    }

    /// <summary>Builds the glass whale, turned to show its side, on a heap of earth with flowers.</summary>
    public static void BuriedWhale(this Kit kit)
    {
        using var large = kit.At(0, 0, 0, scale: 1.25f);
        using (kit.Part(Stand, 0, 0, 0))
        {
            kit.Lathe([(1.75f, 0), (1.6f, .16f), (1, .26f), (0, .3f)], 14, Palette.Soil);
            // The flowers grow only in front of the whale.
            for (int i = 0; i < 7; i++)
            {
                var (sin, cos) = MathF.SinCos(i * .44f + .25f);
                using (kit.At(cos * 1.5f, .12f, sin * 1.5f, scale: .9f)) kit.Flower(i);
            }
        }
        using (kit.At(-.15f, .86f, 0, yaw: -76)) kit.Whale();
    }

    /// <summary>Builds a lantern that is much larger than usual, on a tree stump.</summary>
    public static void BuriedLantern(this Kit kit)
    {
        const float stumpHeight = .42f;
        using var small = kit.At(0, 0, 0, scale: .82f);
        using (kit.Part(Stand, 0, 0, 0))
            kit.Lathe([(1.06f, 0), (.84f, .16f), (.8f, stumpHeight), (0, .44f)], 10, ring => ring == 2 ? Palette.WoodCut : Palette.Wood);
        using (kit.At(0, stumpHeight, 0, scale: 2.1f))
        {
            kit.Lathe([(.36f, 0), (.34f, .1f), (.2f, .14f)], 8, Palette.Iron);
            using (kit.At(0, .1f, 0)) kit.LanternHead();
        }
        using (kit.At(0, 2.98f, 0)) Hoop(kit, .3f, .07f, Palette.Iron);
    }

    /// <summary>Builds a pedestal with two steps, and a plate with a keyhole at its front.</summary>
    static void KeyPedestal(Kit kit)
    {
        const float stepHeight = .34f;
        kit.Box(3, stepHeight, 1.25f, Palette.Stone, .07f);
        using (kit.At(0, stepHeight, 0)) kit.Box(2.5f, .16f, .85f, Palette.Cream, .04f);
        using (kit.At(0, .05f, .63f)) kit.Box(.62f, .24f, .04f, Palette.Wheat, .015f);
        // The keyhole consists of a round hole and a slit.
        using (kit.At(0, .2f, .66f)) kit.Ball(.05f, .05f, .02f, Palette.Ink);
        using (kit.At(0, .08f, .655f)) kit.Box(.05f, .1f, .02f, Palette.Ink, 0);
    }

    /// <summary>Builds a forked branch that carries the key.</summary>
    static void Fork(Kit kit, float x)
    {
        Vector3 fork = new(x, 1.04f, 0);
        kit.Limb(new(x, .5f, 0), fork, .09f, .08f, Palette.WoodDark);
        foreach (int side in Solids.Sides) kit.Limb(fork, new(x, 1.3f, side * .22f), .07f, .06f, Palette.WoodDark, 6);
    }

    /// <summary>Builds the ring at the left end of the key, with three balls around it.</summary>
    static void KeyRing(Kit kit)
    {
        const float x = -1.04f, ball = .15f;
        using (kit.At(x, 0, 0)) Hoop(kit, .5f, .16f, Brass);
        foreach (var (ballX, ballY) in (ReadOnlySpan<(float, float)>)[(x - .68f, 0), (x, .68f), (x, -.68f)])
            using (kit.At(ballX, ballY, 0)) kit.Ball(ball, ball, ball, DarkBrass, 2, smooth: true);
    }

    /// <summary>Builds the shaft of the key, with two dark collars next to the ring and one at the right end.</summary>
    static void KeyShaft(Kit kit)
    {
        kit.Limb(new(-.42f, 0, 0), new(1.5f, 0, 0), .14f, .13f, Brass, 10);
        Collar(-.42f, .25f);
        Collar(-.24f, .2f);
        Collar(1.56f, .18f);

        void Collar(float x, float radius)
        {
            using (kit.At(x, 0, 0, roll: 90)) kit.Lathe([(0, -.07f), (radius, -.06f), (radius, .06f), (0, .07f)], 12, DarkBrass, 40);
        }
    }

    /// <summary>Builds an upright ring around the current position.</summary>
    /// <param name="radius">The distance between the middle of the ring and the middle of its tube.</param>
    /// <param name="thickness">The radius of the tube.</param>
    static void Hoop(Kit kit, float radius, float thickness, Paint paint)
    {
        const int steps = 24, facets = 10;
        int start = kit.Soup.Positions.Count;
        for (int step = 0; step < steps; step++)
            for (int facet = 0; facet < facets; facet++)
                kit.Face(inside: Middle(step + .5f), paint, Point(step, facet), Point(step + 1, facet), Point(step + 1, facet + 1), Point(step, facet + 1));
        kit.Soup.Smooth(start, 60);

        Vector3 Middle(float step) => new(radius * MathF.Cos(step * MathF.Tau / steps), radius * MathF.Sin(step * MathF.Tau / steps), 0);

        Vector3 Point(int step, int facet)
        {
            var (sin, cos) = MathF.SinCos(facet * MathF.Tau / facets);
            return Middle(step) * (1 + thickness * cos / radius) + new Vector3(0, 0, thickness * sin);
        }
    }
}
