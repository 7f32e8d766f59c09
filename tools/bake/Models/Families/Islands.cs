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
        using (kit.At(-.5f, .3f, -.5f)) Palm(kit, 1.9f, .35f);
        using (kit.At(.35f, .3f, -.75f)) Palm(kit, 1.45f, -.3f);
        using (kit.At(.35f, .32f, .55f)) goods(kit);
    }

    /// <summary>Builds a light disc of shallow water around the island, with a darker edge.</summary>
    static void ShallowWater(Kit kit) =>
        kit.Lathe([(2.3f, 0), (2.25f, .05f), (2.02f, .06f), (0, .06f)], 18, ring => ring == 1 ? Palette.Water : 0xA5E6EE);

    /// <summary>Builds a palm tree.</summary>
    /// <param name="height">The height of the trunk.</param>
    /// <param name="lean">A fifth of the distance by which the top of the trunk is shifted towards +x. Negative if it is shifted towards -x.</param>
    static void Palm(Kit kit, float height, float lean)
    {
        const int pieces = 5;
        Vector3 Trunk(int piece) => new(lean * piece * piece / pieces, height * piece / pieces, 0);
        for (int i = 0; i < pieces; i++)
            kit.Limb(Trunk(i), Trunk(i + 1), .13f - i * .012f, .1f - i * .01f, i % 2 == 0 ? Palette.Wood : ((Paint)Palette.Wood).Lighter(.12f), 7);
        var top = Trunk(pieces);
        using var crown = kit.At(top.X, top.Y, top.Z);
        for (int leaf = 0; leaf < 7; leaf++)
            using (kit.At(0, 0, 0, yaw: leaf * 51.4f)) PalmLeaf(kit, leaf % 2 == 0 ? Palette.Leaf : 0x58A83E);
        for (int i = 0; i < 3; i++)
            using (kit.At(.1f * MathF.Cos(i * 2.1f), -.06f, .1f * MathF.Sin(i * 2.1f))) Coconut(kit);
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

    static void Coconut(Kit kit) => kit.Ball(.09f, .09f, .09f, 0x8A5630);
}
