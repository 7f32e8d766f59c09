namespace Corvane.Bake.Models;

/// <summary>Builds the wooden bridge and the stepping stones of an expedition, before and after players repair them.</summary>
/// <remarks>
/// They lead from -z to +z, across three farm cells of 1.65 units. The water is at y = 0.
/// Characters cross them at the height of the ground, so both are low.
/// </remarks>
static class RiverCrossings
{
    const float BridgeWidth = 1.8f, BridgeLength = 4.9f, RailHeight = .6f;

    /// <summary>The number of the bridge's planks, and those that are missing before it is mended.</summary>
    const int Planks = 12, FirstMissing = 4, LastMissing = 7;

    /// <summary>Builds a wooden bridge.</summary>
    /// <param name="isMended">Whether the bridge is complete. Otherwise its middle is missing.</param>
    public static void RiverBridge(this Kit kit, bool isMended)
    {
        Paint rails = isMended ? Palette.Red : 0xB5604A;
        for (int i = 0; i < Planks; i++)
            if (isMended || i is < FirstMissing or > LastMissing)
            {
                Plank(kit, i, isMended);
                foreach (int side in Solids.Sides)
                    Railing(kit, i, side, rails, isMended);
            }
        if (!isMended)
            BrokenPlanks(kit);
        foreach (int x in Solids.Sides)
            foreach (int z in Solids.Sides)
                using (kit.At(x * BridgeWidth / 2, 0, z * BridgeLength / 2))
                {
                    kit.Lathe([(.15f, 0), (.15f, .85f)], 8, rails);
                    kit.Lathe([(.15f, .85f), (.21f, .9f), (0, 1.1f)], 8, isMended ? Palette.Wheat : Palette.StoneDark);
                }
    }

    /// <summary>Builds stepping stones. Until they are laid, only a few rough stones show above the water.</summary>
    public static void SteppingStones(this Kit kit, bool isLaid)
    {
        for (int i = 0; i < 5; i++)
        {
            float size = kit.Random(.56f, .68f), x = i % 2 == 0 ? -.28f : .3f, z = (i - 2) * .98f;
            bool isMissing = !isLaid && i % 2 == 1;
            if (isMissing)
                continue;
            using (kit.At(x, 0, z, yaw: kit.Random(0, 60), pitch: isLaid ? 0 : kit.Random(-16, 16), roll: isLaid ? 0 : 12))
            {
                Foam(kit, size);
                if (isLaid)
                    FlatStone(kit, size);
                else
                    RoughStone(kit, size);
            }
        }
        if (!isLaid)
            using (kit.At(.55f, 0, 1.05f, scale: .8f)) kit.Reeds();
    }

    /// <summary>Returns the position of the bridge's middle line at the beginning of a plank. The bridge is slightly higher in the middle.</summary>
    static Vector3 Deck(float plank) => new(0, .03f + .16f * MathF.Sin(plank / Planks * MathF.PI), (plank / Planks - .5f) * BridgeLength);

    static void Plank(Kit kit, int i, bool isMended)
    {
        var gap = new Vector3(0, 0, .012f);
        Paint wood = isMended && i % 2 == 0 ? Palette.Plank : Palette.WoodLight;
        kit.Beam(Deck(i) + gap, Deck(i + 1) - gap, BridgeWidth, .16f, wood * (isMended ? 1 : kit.Random(.82f, 1)));
    }

    /// <summary>Builds the railing at one end of a plank: the rail, and a post at every second plank.</summary>
    static void Railing(Kit kit, int i, int side, Paint paint, bool isMended)
    {
        Vector3 edge = new(side * BridgeWidth / 2, 0, 0), rail = edge + new Vector3(0, RailHeight, 0);
        // Next to the hole, the rails are broken. On its front side, only the right one is left.
        bool isNextToHole = i is FirstMissing - 1 or LastMissing + 1;
        bool isLost = side < 0 && i > LastMissing;
        if (isMended || !isNextToHole && !isLost)
            kit.Beam(Deck(i) + rail, Deck(i + 1) + rail, .1f, .1f, paint);
        if (i % 2 == 0)
            kit.Beam(Deck(i) + edge, Deck(i) + rail, .1f, .1f, paint);
    }

    /// <summary>Builds the broken planks that hang into the hole.</summary>
    static void BrokenPlanks(Kit kit)
    {
        using (kit.At(.3f, .08f, -.62f, pitch: 28, roll: 6)) kit.Box(.3f, .1f, .8f, Palette.Wood, .02f);
        using (kit.At(-.35f, .08f, .68f, yaw: 8, pitch: -32)) kit.Box(.3f, .1f, .7f, Palette.WoodLight, .02f);
        using (kit.At(.1f, .03f, .1f, yaw: 55, roll: 5)) kit.Box(.26f, .08f, .9f, 0xB98A54, .02f);
    }

    /// <summary>Builds a flat ring of foam around a stone.</summary>
    static void Foam(Kit kit, float size) => kit.Lathe([(size * 1.22f, .02f), (size * 1.16f, .045f), (0, .045f)], 9, 0xDDF6F8);

    static void FlatStone(Kit kit, float size) =>
        kit.Lathe([(size, .02f), (size * .97f, .14f), (size * .86f, .2f), (0, .2f)], 7,
            ring => ExpeditionStairs.PaleSlate.Lighter(ring == 2 ? .22f : ring * .08f));

    /// <summary>Builds a low, slippery stone with algae on top.</summary>
    static void RoughStone(Kit kit, float size)
    {
        using (kit.At(0, .04f, 0))
            kit.Ball(size * .8f, .2f, size * .7f, (_, facing) => ((Paint)0x6F8C86).Mix(0x8FB27A, Math.Clamp(facing.Y, 0, 1)), lumps: .2f);
    }
}
