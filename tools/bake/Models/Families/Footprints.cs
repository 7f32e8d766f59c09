namespace Corvane.Bake.Models;

/// <summary>Builds a footprint that players can find on an expedition.</summary>
/// <remarks>The model stands on y = 0, around x = z = 0, and is about 2 units wide. A farm cell is 1.65 units wide.</remarks>
static class Footprints
{
    /// <summary>Builds the footprint of the trader Jeff, with a fence around it and a magnifying glass behind it.</summary>
    public static void OwnFootprint(this Kit kit)
    {
        kit.Lathe([(1.02f, 0), (.9f, .05f), (0, .06f)], 11, 0xF0D8A0);
        using (kit.At(.12f, 0, .14f, yaw: -45)) Footprint(kit);
        FootprintFence(kit);
        using (kit.At(-.42f, .5f, -.4f, yaw: 45, pitch: 62)) MagnifyingGlass(kit);
    }

    /// <summary>Builds the print of a shoe, whose toes point towards -z.</summary>
    static void Footprint(Kit kit)
    {
        const int earth = 0x8F6238, tread = 0xCFA067;
        // These are the front part of the sole and the heel. Each has a tread.
        kit.Flat(Oval(.36f, .46f, z: -.24f), .066f, earth);
        kit.Flat(Oval(.27f, .24f, z: .52f), .066f, earth);
        for (int i = 0; i < 5; i++)
            using (kit.At(0, .06f, -.54f + i * .155f)) kit.Box(.56f - MathF.Abs(i - 2) * .07f, .035f, .065f, tread, 0);
        for (int i = 0; i < 2; i++)
            using (kit.At(0, .06f, .45f + i * .15f)) kit.Box(.36f, .035f, .06f, tread, 0);

        static Vector2[] Oval(float radiusX, float radiusZ, float z) =>
            [.. Outlines.Circle(1, 12).Select(point => new Vector2(point.X * radiusX, z + point.Y * radiusZ))];
    }

    /// <summary>Builds five pegs in a circle, with ribbons between them. The circle is open between the last peg and the first one.</summary>
    static void FootprintFence(Kit kit)
    {
        const int pegs = 5;
        Vector3 ribbonHeight = new(0, .42f, 0);
        for (int i = 0; i < pegs; i++)
        {
            bool isEven = i % 2 == 0;
            kit.Beam(Peg(i), Peg(i) + new Vector3(0, .5f, 0), .08f, .08f, isEven ? Palette.Red : Palette.White);
            if (i < pegs - 1)
                kit.Beam(Peg(i) + ribbonHeight, Peg(i + 1) + ribbonHeight, .035f, .05f, isEven ? Palette.White : Palette.Red);
        }

        static Vector3 Peg(int index) => new(MathF.Cos(index * 1.05f + 2.1f) * .92f, 0, MathF.Sin(index * 1.05f + 2.1f) * .92f);
    }

    /// <summary>Builds a magnifying glass. Its lens faces upwards, and its handle points towards +x and +z.</summary>
    static void MagnifyingGlass(Kit kit)
    {
        kit.Lathe([(.24f, -.05f), (.34f, -.04f), (.34f, .05f), (.24f, .05f), (.24f, -.05f)], 12, Palette.Gold);
        kit.Lathe([(.25f, 0), (0, .03f)], 12, 0xD5F2F5);
        kit.Limb(new(.24f, 0, .24f), new(.5f, 0, .5f), .05f, .06f, Palette.Wood, 6);
    }
}
