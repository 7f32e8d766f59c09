namespace Corvane.Bake.Models;

/// <summary>Builds an oven that players can find on an expedition.</summary>
/// <remarks>The model stands on y = 0, around x = z = 0, and is about 2 units wide. The oven faces +z. A farm cell is 1.65 units wide.</remarks>
static class LonelyOvens
{
    /// <summary>Builds a lit oven that stands outdoors, with a pie on it and a baker's shovel next to it.</summary>
    public static void LonelyOven(this Kit kit)
    {
        const float hearth = .54f;
        kit.SandPatch();
        using (kit.At(0, .03f, -.1f, yaw: 14))
        {
            Base(kit);
            using (kit.At(0, hearth, -.08f)) Dome(kit);
            using (kit.At(0, hearth, .42f)) Fire(kit);
            Chimney(kit);
            using (kit.At(.44f, hearth, .48f)) Pie(kit);
        }
        BakersShovel(kit);
    }

    /// <summary>Builds a block of stone with a slab on top.</summary>
    static void Base(Kit kit)
    {
        const float height = .46f;
        kit.Box(1.3f, height, 1.15f, Palette.Stone, .05f);
        using (kit.At(0, height, 0)) kit.Box(1.38f, .08f, 1.22f, 0xE3D6C2, .03f);
    }

    static void Dome(Kit kit) =>
        kit.Lathe([(.56f, 0), (.55f, .25f), (.42f, .5f), (.2f, .62f), (0, .64f)], 10, ring => ((Paint)0xF0A070).Lighter(ring * .08f));

    /// <summary>Builds the opening of the oven, with a fire that is brighter in the middle.</summary>
    static void Fire(Kit kit)
    {
        kit.Extrude(Outlines.Arch(.6f, .46f), .16f, Palette.Brick);
        using (kit.At(0, 0, .07f)) kit.Extrude(Outlines.Arch(.42f, .35f), .06f, 0xFF9D3C);
        using (kit.At(0, 0, .09f)) kit.Extrude(Outlines.Arch(.24f, .22f), .05f, 0xFFE28A);
    }

    static void Chimney(Kit kit)
    {
        const float x = .3f, z = -.3f;
        using (kit.At(x, .95f, z))
            kit.Lathe([(.14f, 0), (.13f, .5f), (.19f, .54f), (.17f, .64f), (0, .62f)], 7, ring => ring < 2 ? Palette.Brick : Palette.Terracotta);
        using (kit.At(x, 1.58f, z, scale: .8f)) kit.Smoke();
    }

    /// <summary>Builds a pie with a cherry on top.</summary>
    static void Pie(Kit kit)
    {
        kit.Lathe([(.13f, 0), (.2f, .08f), (.17f, .1f), (0, .15f)], 9, ring => ring == 0 ? 0xC97B3A : 0xF6C25E);
        using (kit.At(0, .13f, 0)) kit.Ball(.045f, .035f, .045f, Palette.Red);
    }

    /// <summary>Builds the flat shovel with which bakers take bread out of an oven. It leans to the right.</summary>
    static void BakersShovel(Kit kit)
    {
        const float yaw = 10, lean = -16;
        using (kit.At(-.82f, 0, .35f, yaw, roll: lean)) kit.Beam(default, new(0, 1.2f, 0), .06f, .06f, Palette.Wood);
        using (kit.At(-.5f, 1.16f, .3f, yaw, roll: lean)) kit.Box(.3f, .36f, .05f, Palette.WoodLight, .03f);
    }
}
