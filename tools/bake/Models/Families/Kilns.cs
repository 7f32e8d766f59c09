namespace Corvane.Bake.Models;

/// <summary>Builds the kiln of an expedition, in which glass lenses are made.</summary>
/// <remarks>The ground is at y = 0, and the opening of the kiln faces +z. A farm cell is 1.65 units wide.</remarks>
static class Kilns
{
    /// <summary>The position of the oven on the ground, and the height of its chimney.</summary>
    const float OvenX = -.25f, OvenZ = -.3f, ChimneyTop = 2.56f;

    const float BenchHeight = .5f;

    /// <summary>Builds the kiln with its workbench and firewood.</summary>
    /// <param name="isLit">Whether the kiln is in use. Otherwise it is cold and overgrown.</param>
    public static void Kiln(this Kit kit, bool isLit)
    {
        const float ground = .03f;
        kit.TroddenGround(radius: 1.72f, topRadius: 1.55f, edge: .04f, middle: .045f);
        using (kit.At(OvenX, ground, OvenZ))
        {
            Oven(kit);
            Bricks(kit);
            using (kit.At(.1f, .26f, .86f, yaw: 8)) Opening(kit, isLit);
            if (isLit)
                using (kit.At(0, ChimneyTop - .01f, 0)) kit.Smoke();
        }
        // This is the workbench.
        using (kit.At(1.25f, ground, .65f, yaw: 35))
        {
            kit.Box(.62f, BenchHeight, 1, Palette.WoodLight, .03f);
            if (isLit)
                Lenses(kit);
        }
        Firewood(kit);
        if (!isLit)
            Ivy(kit);
    }

    /// <summary>Builds a round oven of bricks on a stone base, with a tall chimney.</summary>
    static void Oven(Kit kit)
    {
        kit.Lathe([(1.12f, 0), (1.1f, .24f), (.98f, .28f)], 12, Palette.Stone);
        kit.Lathe([(1, .26f), (.98f, .75f), (.8f, 1.25f), (.46f, 1.6f), (.34f, 2.35f), (.44f, 2.42f)], 12,
            ring => ((Paint)Palette.Brick) * (ring % 2 == 0 ? 1 : 1.07f));
        kit.Lathe([(.44f, 2.42f), (.42f, ChimneyTop), (.26f, ChimneyTop)], 12, Palette.Stone);
        // The chimney is dark inside.
        kit.Lathe([(.26f, ChimneyTop), (.24f, 2.3f)], 12, 0x5A4038);
    }

    /// <summary>Builds single bricks that stand out from the wall of the oven. They are spread around it, in three rows.</summary>
    static void Bricks(Kit kit)
    {
        const float wallRadius = .965f;
        for (int i = 0; i < 16; i++)
        {
            // A full turn isn't a multiple of the angle between two bricks, so the bricks look scattered.
            float turn = i * 1.1f - .3f;
            var (sin, cos) = MathF.SinCos(turn);
            int row = i % 3;
            using (kit.At(cos * wallRadius, .38f + row * .15f, sin * wallRadius, yaw: 90 - turn * 180 / MathF.PI))
                kit.Box(.26f, .1f, .05f, ((Paint)Palette.Brick) * (row == 0 ? .84f : 1.14f), .01f);
        }
    }

    /// <summary>Builds the opening of the oven. The fire is visible in it if the kiln is lit.</summary>
    static void Opening(Kit kit, bool isLit)
    {
        kit.Extrude(Outlines.Arch(.82f, .76f), .34f, 0xE3D6C2);
        using (kit.At(0, 0, .15f)) kit.Extrude(Outlines.Arch(.58f, .6f), .08f, isLit ? 0xFF9D3C : 0x4A3A38);
        if (isLit)
            using (kit.At(0, .02f, .18f)) kit.Extrude(Outlines.Arch(.36f, .42f), .07f, 0xFFE28A);
        using (kit.At(0, -.04f, .25f)) kit.Box(1, .08f, .42f, Palette.Stone, .02f);
    }

    /// <summary>Builds three finished lenses, which lie on the workbench.</summary>
    static void Lenses(Kit kit)
    {
        Lens(-.32f, .17f, 0x3FD0C9);
        Lens(.02f, .14f, 0xFFC24A);
        Lens(.31f, .17f, 0x6FB7F0);

        void Lens(float z, float radius, Paint glass)
        {
            using (kit.At(0, BenchHeight + radius * .9f, z))
                kit.Ball(radius, radius, radius, (_, facing) => glass.Lighter(Math.Clamp(facing.Y * .6f, 0, .6f)), smooth: true);
        }
    }

    /// <summary>Builds three logs with two more on top of them.</summary>
    static void Firewood(Kit kit)
    {
        const float length = .62f, radius = .12f;
        for (int row = 0; row < 2; row++)
            for (int log = 0; log < 3 - row; log++)
                using (kit.At(-.72f + log * 2 * radius + row * radius, .15f + row * .2f, 1.37f, pitch: -90))
                {
                    // The bark is between the two ends, which are cut wood.
                    kit.Lathe([(0, 0), (radius, 0)], 6, Palette.WoodCut);
                    kit.Lathe([(radius, 0), (radius, length)], 6, Palette.Wood);
                    kit.Lathe([(radius, length), (0, length)], 6, Palette.WoodCut);
                }
    }

    /// <summary>Builds ivy at the front right side of the oven.</summary>
    static void Ivy(Kit kit)
    {
        for (int i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(.2f + i * .13f);
            // The sine spreads the leaves over irregular heights between .25 and 1.35.
            float height = .25f + MathF.Abs(MathF.Sin(i * 1.7f)) * 1.1f;
            using (kit.At(OvenX + cos * .98f, height, OvenZ + sin * .9f))
                kit.Ball(.2f, .18f, .18f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), lumps: .15f);
        }
    }
}
