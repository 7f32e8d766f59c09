namespace Corvane.Bake.Models;

/// <summary>Builds the large lanterns of the Upriver expedition, and the boats and the beacon that carry them.</summary>
/// <remarks>The beacon stands on y = 0, where boats have their waterline. Fronts and bows face +z. A farm cell is 1.65 units wide.</remarks>
static class KeeperLamps
{
    /// <summary>The height of the beacon's platform.</summary>
    const float Platform = 2.85f;

    /// <summary>Builds a lantern. It stands on the current position and is 1.36 units tall.</summary>
    public static void KeeperLamp(this Kit kit, bool isLit)
    {
        const float foot = .2f, glassMiddle = .36f;
        var (lowerGlass, upperGlass, roof) = isLit ? (0xFFC850, 0xFFE99A, Palette.BarnRed) : (0x8FA3B5, 0xB9C8D2, 0x8A6A5A);
        kit.Lathe([(.3f, 0), (.22f, .14f), (.24f, foot)], 8, Palette.Iron);
        using (kit.At(0, foot, 0))
        {
            kit.Lathe([(.24f, 0), (.4f, glassMiddle)], 8, lowerGlass);
            kit.Lathe([(.4f, glassMiddle), (.35f, .74f)], 8, upperGlass);
            kit.Lathe([(.5f, .7f), (.47f, .78f), (.22f, 1), (0, 1.16f)], 8, roof);
        }
    }

    /// <summary>Builds a rowing boat with a lamp at its bow.</summary>
    public static void LampBoat(this Kit kit)
    {
        const float bow = .95f;
        using var afloat = kit.Part("boat", 0, 0, 0);
        kit.Rowboat(Palette.Teal);
        using (kit.At(0, .2f, bow)) kit.Limb(new(0, 0, 0), new(0, .8f, 0), .05f, .04f, Palette.WoodDark, 6);
        using (kit.At(0, .95f, bow, scale: .62f)) kit.KeeperLamp(isLit: true);
    }

    /// <summary>Builds the boat of <see cref="LampBoat"/> next to a jetty.</summary>
    public static void MooredLampBoat(this Kit kit)
    {
        kit.Jetty();
        using (kit.At(1.7f, 0, .6f)) kit.LampBoat();
    }

    /// <summary>Builds a trading ship with three lamps: one at the bow, and one at each end of the pole that holds the sail.</summary>
    public static void LampShip(this Kit kit)
    {
        kit.Ship(0x9C5A34, 0xFFB84A, Palette.Teal);
        HangingLamp(kit, new(0, 1.73f, 2.5f), .62f);
        foreach (float x in (ReadOnlySpan<float>)[.86f, -.86f])
            HangingLamp(kit, new(x, ShipRigs.MainSailTop - .01f, ShipRigs.PoleZ), .66f);
    }

    /// <summary>Builds a lamp that hangs on a short cord.</summary>
    /// <param name="top">The upper end of the cord.</param>
    static void HangingLamp(Kit kit, Vector3 top, float size)
    {
        const float cord = .12f;
        kit.Beam(top with { Y = top.Y - cord }, top, .03f, .03f, Palette.WoodDark);
        // The lamp is 1.36 units tall before it is scaled, so a small gap remains between it and the cord.
        float foot = top.Y - .1f - 1.5f * size;
        using (kit.At(top.X, foot, top.Z, scale: size)) kit.KeeperLamp(isLit: true);
    }

    /// <summary>Builds a beacon: a round tower with a large lamp.</summary>
    /// <param name="isLit">Whether the beacon is in use. Otherwise it is dark and overgrown.</param>
    public static void Beacon(this Kit kit, bool isLit)
    {
        Tower(kit, isLit);
        using (kit.At(0, .3f, 1.02f, pitch: -5)) kit.Door(.6f, 1, isLit ? Palette.Teal : 0x6F7F78, Palette.White);
        using (kit.At(0, Platform, 0, scale: 1.75f)) kit.KeeperLamp(isLit);
        using (kit.At(0, Platform, 0)) Railing(kit);
        if (!isLit)
            Ivy(kit);
    }

    /// <summary>Builds a tower with a stone base, a coloured band and a wooden platform.</summary>
    static void Tower(Kit kit, bool isLit)
    {
        const float baseTop = .34f, wallTop = 2.5f;
        var (walls, band) = isLit ? (Palette.Cream, Palette.BarnRed) : (0xD9CDB6, 0xB5806A);
        kit.Lathe([(1.5f, 0), (1.45f, .3f), (1.15f, baseTop)], 10, Palette.Stone);
        kit.Lathe([(1.15f, baseTop), (.95f, wallTop)], 10, walls);
        kit.Lathe([(.95f, wallTop), (1.15f, 2.7f), (1.15f, Platform), (0, Platform)], 10, Palette.WoodLight);
        using (kit.At(0, 1.35f, 0)) kit.Lathe([(1.07f, 0), (1.02f, .5f)], 10, band);
    }

    static void Railing(Kit kit)
    {
        const int posts = 10;
        for (int i = 0; i < posts; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / posts);
            using (kit.At(cos * 1.05f, 0, sin * 1.05f)) kit.Box(.07f, .34f, .07f, Palette.White, 0);
        }
    }

    /// <summary>Builds ivy on one side of the tower, which is narrower at the top.</summary>
    static void Ivy(Kit kit)
    {
        for (int i = 0; i < 26; i++)
        {
            // The leaves surround about a third of the tower, at irregular heights between .2 and 2.1.
            float turn = 1.9f + i * .09f, height = .2f + MathF.Abs(MathF.Sin(i * 1.7f)) * 1.9f;
            float radius = 1.2f - height * .08f;
            using (kit.At(MathF.Cos(turn) * radius, height, MathF.Sin(turn) * radius))
                kit.Ball(.22f, .2f, .2f, ((Paint)Palette.LeafDark).Mix(Palette.Leaf, kit.Random(0, 1)), lumps: .15f);
        }
    }
}
