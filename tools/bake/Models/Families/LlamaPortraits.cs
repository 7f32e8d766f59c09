namespace Corvane.Bake.Models;

/// <summary>Builds the portrait of a llama, which players can find on an expedition.</summary>
/// <remarks>The easel stands on y = 0, and the picture faces +z until the complete model is turned. A farm cell is 1.65 units wide.</remarks>
static class LlamaPortraits
{
    const int Wool = 0xFBF1DE, NoseAndLips = 0x8A5A4A;

    /// <summary>Builds the portrait in a golden frame, on an easel.</summary>
    public static void LlamaPortrait(this Kit kit)
    {
        kit.SandPatch();
        using var turned = kit.At(0, 0, 0, yaw: 40);
        Easel(kit);
        using var picture = kit.At(0, .54f, .16f, pitch: -11);
        Frame(kit);
        using var canvas = kit.At(0, .15f, .09f);
        // The chest and the neck are one flat shape.
        kit.Extrude([new(-.3f, 0), new(.3f, 0), new(.17f, .3f), new(.13f, .62f), new(-.13f, .62f), new(-.17f, .3f)], .04f, Wool, Wool);
        using (kit.At(0, .68f, .01f)) Head(kit);
        Necklace(kit);
    }

    /// <summary>Builds three legs, and the ledge for the picture.</summary>
    static void Easel(Kit kit)
    {
        foreach (int side in Solids.Sides)
            kit.Beam(new(side * .5f, 0, .2f), new(side * .16f, 1.9f, -.14f), .08f, .08f, Palette.Wood);
        kit.Beam(new(0, 0, -.62f), new(0, 1.8f, -.16f), .08f, .08f, Palette.Wood);
        using (kit.At(0, .46f, .18f)) kit.Box(1.1f, .08f, .2f, Palette.WoodLight, .02f);
    }

    /// <summary>Builds the frame, its darker inner edge, and the green background of the picture.</summary>
    static void Frame(Kit kit)
    {
        kit.Box(1.14f, 1.38f, .12f, Palette.Gold, .05f);
        using (kit.At(0, .12f, .05f)) kit.Box(.9f, 1.14f, .05f, 0xC98A2B, .02f);
        using (kit.At(0, .15f, .07f)) kit.Box(.84f, 1.08f, .03f, 0x3E8E86, 0);
    }

    static void Head(Kit kit)
    {
        kit.Ball(.2f, .21f, .05f, Wool, 2, smooth: true);
        foreach (int side in Solids.Sides)
        {
            Ear(kit, side);
            HalfClosedEye(kit, side);
        }
        // A tuft of wool hangs over the forehead.
        using (kit.At(0, .2f, .02f)) kit.Ball(.13f, .09f, .04f, 0xF2DDBB, lumps: .2f);
        Muzzle(kit);
    }

    static void Ear(Kit kit, int side)
    {
        using (kit.At(side * .15f, .23f, 0, roll: side * -14)) kit.Ball(.055f, .16f, .03f, (Paint)Wool * .95f, smooth: true);
    }

    static void HalfClosedEye(Kit kit, int side)
    {
        using (kit.At(side * .1f, .02f, .045f)) kit.Ball(.036f, .03f, .015f, Palette.Ink);
        using (kit.At(side * .1f, .05f, .05f, roll: side * 10)) kit.Box(.1f, .025f, .02f, 0xC9A27A, 0);
    }

    /// <summary>Builds the nose and a crooked smile.</summary>
    static void Muzzle(Kit kit)
    {
        using (kit.At(0, -.09f, .035f)) kit.Ball(.1f, .075f, .035f, 0xF2D3B0, smooth: true);
        using (kit.At(0, -.06f, .07f)) kit.Ball(.03f, .018f, .01f, NoseAndLips, 0);
        using (kit.At(.02f, -.12f, .068f, roll: 8)) kit.Box(.08f, .015f, .01f, NoseAndLips, 0);
    }

    /// <summary>Builds five beads around the neck. The red one in the middle hangs lowest.</summary>
    static void Necklace(Kit kit)
    {
        const int beads = 5, middle = 2;
        for (int i = 0; i < beads; i++)
            using (kit.At(-.14f + i * .07f, .33f - .03f * (2 - MathF.Abs(i - middle)), .035f))
                kit.Ball(.035f, .035f, .025f, i == middle ? Palette.Red : Palette.White, 0);
    }
}
