namespace Corvane.Bake.Models;

/// <summary>Builds the kiln of an expedition, in which glass lenses are made.</summary>
/// <remarks>The ground is at y = 0, and the opening of the kiln faces +z. A farm cell is 1.65 units wide.</remarks>
static class Kilns
{
    /// <summary>Builds the kiln with its workbench and firewood.</summary>
    /// <param name="isLit">Whether the kiln is in use. Otherwise it is cold and overgrown.</param>
    public static void Kiln(this Kit kit, bool isLit)
    {
        const float ground = .03f;
        kit.TroddenGround(1.72f, 1.55f, .04f, .045f);
        using (kit.At(-.25f, ground, -.3f))
        {
            Oven(kit);
            Bricks(kit);
            using (kit.At(.1f, .26f, .86f, yaw: 8)) Opening(kit, isLit);
            if (isLit)
                using (kit.At(0, 2.55f, 0)) kit.Smoke();
        }
        using (kit.At(1.25f, ground, .65f, yaw: 35))
        {
            kit.Box(.62f, .5f, 1, Palette.WoodLight, .03f);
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
        kit.Lathe([(.44f, 2.42f), (.42f, 2.56f), (.26f, 2.56f)], 12, Palette.Stone);
        // The chimney is dark inside.
        kit.Lathe([(.26f, 2.56f), (.24f, 2.3f)], 12, 0x5A4038);
    }

    /// <summary>Builds single bricks that stand out from the wall of the oven.</summary>
    static void Bricks(Kit kit)
    {
        const float radius = .965f;
        for (int i = 0; i < 16; i++)
        {
            float turn = i * 1.1f - .3f;
            var (sin, cos) = MathF.SinCos(turn);
            using (kit.At(cos * radius, .38f + i % 3 * .15f, sin * radius, yaw: 90 - turn * 180 / MathF.PI))
                kit.Box(.26f, .1f, .05f, ((Paint)Palette.Brick) * (i % 3 == 0 ? .84f : 1.14f), .01f);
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
            using (kit.At(0, .5f + radius * .9f, z))
                kit.Ball(radius, radius, radius, (_, facing) => glass.Lighter(Math.Clamp(facing.Y * .6f, 0, .6f)), smooth: true);
        }
    }

    /// <summary>Builds three logs with two more on top of them.</summary>
    static void Firewood(Kit kit)
    {
        const float length = .62f, radius = .12f;
        for (int i = 0; i < 5; i++)
        {
            int row = i / 3;
            using (kit.At(-.72f + i % 3 * .24f + row * .12f, .15f + row * .2f, 1.37f, pitch: -90))
                kit.Lathe([(0, 0), (radius, 0), (radius, length), (0, length)], 6, ring => ring == 1 ? Palette.Wood : Palette.WoodCut);
        }
    }

    static void Ivy(Kit kit)
    {
        for (int i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(.2f + i * .13f);
            using (kit.At(-.25f + cos * .98f, .25f + MathF.Abs(MathF.Sin(i * 1.7f)) * 1.1f, -.3f + sin * .9f))
                kit.Ball(.2f, .18f, .18f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), lumps: .15f);
        }
    }
}
