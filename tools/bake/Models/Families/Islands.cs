namespace Corvane.Bake.Models;

/// <summary>Builds the islands to which hydroplanes fly.</summary>
static class Islands
{
    /// <summary>Builds an island with two palm trees. The water is at y = 0, and the beach is in front, at +z.</summary>
    /// <param name="goods">Builds the goods of the island on its beach.</param>
    public static void Island(this Kit kit, Action<Kit> goods)
    {
        ShallowWater(kit);
        kit.Ball(1.9f, .42f, 1.7f, (at, _) => at.Y > .26f ? Palette.LeafLight : 0xF3DDA2, 3, .12f);
        using (kit.At(-.5f, .3f, -.5f)) Palm(kit, height: 1.9f, shift: 1.75f);
        using (kit.At(.35f, .3f, -.75f)) Palm(kit, height: 1.45f, shift: -1.5f);
        using (kit.At(.35f, .32f, .55f)) goods(kit);
    }

    /// <summary>Builds a light disc of shallow water around the island, with a darker edge.</summary>
    static void ShallowWater(Kit kit) =>
        kit.Lathe([(2.3f, 0), (2.25f, .05f), (2.02f, .06f), (0, .06f)], 18, ring => ring == 1 ? Palette.Water : 0xA5E6EE);

    /// <summary>Builds a palm tree.</summary>
    /// <param name="height">The height of the trunk.</param>
    /// <param name="shift">How far the top of the trunk is from its foot along x. Negative if the tree leans to the left.</param>
    static void Palm(Kit kit, float height, float shift)
    {
        const int pieces = 5;
        for (int i = 0; i < pieces; i++)
        {
            // Each piece is a little narrower at its upper end than the next one at its lower end, which makes the trunk look ringed.
            float lowRadius = .13f - i * .012f, highRadius = .1f - i * .01f;
            var paint = i % 2 == 0 ? Palette.Wood : ((Paint)Palette.Wood).Lighter(.12f);
            kit.Limb(OnTrunk(i), OnTrunk(i + 1), lowRadius, highRadius, paint, 7);
        }
        var top = OnTrunk(pieces);
        using var _ = kit.At(top.X, top.Y, top.Z);
        Crown(kit);

        // Returns the lower end of a piece. The trunk is curved: it leans more and more towards the top.
        Vector3 OnTrunk(int piece) => new(shift / pieces * piece * piece / pieces, height * piece / pieces, 0);
    }

    /// <summary>Builds the leaves and the coconuts of a palm tree around the current position.</summary>
    static void Crown(Kit kit)
    {
        // These angles spread seven leaves and three coconuts evenly. The first is in degrees, the second in radians.
        const float leafTurn = 51.4f, coconutTurn = 2.1f;
        for (int i = 0; i < 7; i++)
            using (kit.At(0, 0, 0, yaw: i * leafTurn)) PalmLeaf(kit, i % 2 == 0 ? Palette.Leaf : 0x58A83E);
        for (int i = 0; i < 3; i++)
            using (kit.At(.1f * MathF.Cos(i * coconutTurn), -.06f, .1f * MathF.Sin(i * coconutTurn))) kit.Ball(.09f, .09f, .09f, 0x8A5630);
    }

    /// <summary>Builds a leaf that is folded along its middle. It points towards +z, and its tip hangs down.</summary>
    static void PalmLeaf(Kit kit, Paint paint)
    {
        Vector3 stem = new(0, .04f, 0), left = new(-.16f, .2f, .4f), fold = new(0, .26f, .45f), right = new(.16f, .2f, .4f), tip = new(0, -.12f, 1);
        var shaded = paint * .92f;
        kit.Sheet(paint, stem, left, fold);
        kit.Sheet(shaded, stem, fold, right);
        kit.Sheet(paint, left, tip, fold);
        kit.Sheet(shaded, fold, tip, right);
    }
}
