namespace Corvane.Bake.Models;

/// <summary>Builds the fruit trees of the farm. They stand on y = 0.</summary>
static class FruitTrees
{
    /// <summary>Builds a fruit tree.</summary>
    /// <param name="fruit">The colour of the fruit, or null if there is none.</param>
    /// <param name="growth">The size of the tree and its fruit. 1 is a full-grown tree.</param>
    /// <param name="isWithered">Whether the tree has withered. It then has only a few yellow leaves and no fruit.</param>
    /// <param name="blossom">The colour of the blossoms on a tree without fruit, or null if there are none.</param>
    public static void FruitTree(this Kit kit, Paint? fruit, float growth = 1, bool isWithered = false, Paint? blossom = null)
    {
        using var _ = kit.At(0, 0, 0, scale: .55f + .5f * growth);
        Trunk(kit);
        if (isWithered)
        {
            WitheredCrown(kit);
            return;
        }
        Crown(kit);
        if (fruit is { } paint)
            HangInCrown(kit, growth, () => Fruit(kit, paint));
        else if (blossom is { } petals)
            HangInCrown(kit, 1, () => Blossoms(kit, petals));
    }

    /// <summary>Builds an apple or another round fruit, with its stalk and a leaf. Its middle is at the current position.</summary>
    public static void Fruit(Kit kit, Paint paint)
    {
        kit.Ball(.145f, .135f, .145f, (_, facing) => paint.Lighter(Math.Clamp(facing.Y * .25f, 0, 1)), 1, smooth: true);
        if (kit.IsFar)
            return;
        kit.Limb(new(0, .1f, 0), new(.02f, .2f, 0), .016f, .014f, Palette.WoodDark, 4);
        using (kit.At(.06f, .19f, 0, roll: -25))
            kit.Ball(.07f, .015f, .04f, Palette.LeafLight, 0);
    }

    /// <summary>Builds the trunk, which divides into two branches.</summary>
    static void Trunk(Kit kit)
    {
        kit.Lathe([(.34f, 0), (.2f, .22f), (.17f, .7f), (.2f, 1.15f), (.12f, 1.5f)], 7, ring => (Paint)Palette.Wood * (.92f + ring * .05f));
        kit.Limb(new(.05f, .9f, 0), new(.55f, 1.5f, .2f), .1f, .07f, Palette.Wood, 6);
        kit.Limb(new(-.05f, .8f, 0), new(-.5f, 1.4f, -.1f), .1f, .07f, Palette.Wood, 6);
    }

    static void Crown(Kit kit) => kit.Crown(
        [
            (0, 2.15f, 0, .92f), (.68f, 1.72f, .25f, .62f), (-.7f, 1.75f, .1f, .64f),
            (.05f, 1.65f, .66f, .6f), (-.1f, 1.7f, -.65f, .62f), (.3f, 2.65f, -.1f, .55f)
        ],
        // Leaves are darker if they face the ground, and lighter at the top of the tree. Each has a slightly different shade.
        (height, facing) => ((Paint)Palette.LeafDark).Mix(Palette.Leaf, Math.Clamp(facing.Y * 1.1f + .75f, 0, 1))
            .Mix(Palette.LeafLight, Math.Clamp((height - 1.75f) * .75f, 0, .85f)) * kit.Random(.96f, 1.04f),
        lumps: .14f);

    /// <summary>Builds three branches with a few yellow leaves.</summary>
    static void WitheredCrown(Kit kit)
    {
        foreach (var (x, y, z, radius) in (ReadOnlySpan<(float, float, float, float)>)[(.6f, 1.75f, .2f, .38f), (-.55f, 1.7f, -.1f, .42f), (0, 2.15f, 0, .46f)])
        {
            kit.Limb(new(0, 1.3f, 0), new(x, y, z), .08f, .05f, Palette.Wood, 5);
            using (kit.At(x, y, z))
                kit.Ball(radius, radius * .8f, radius, (_, facing) => ((Paint)0xB5803A).Mix(0xE0B04A, facing.Y * .5f + .5f), 1, .2f);
        }
    }

    /// <summary>Builds something at eleven places on the surface of the crown, most of them at the front.</summary>
    static void HangInCrown(Kit kit, float scale, Action build)
    {
        ReadOnlySpan<(float, float, float)> places =
        [
            (.35f, 1.45f, 1.2f), (-.32f, 1.62f, 1.16f), (.95f, 1.45f, .72f), (.62f, 2.1f, .76f), (-.15f, 2.3f, .88f), (-.78f, 1.35f, .62f),
            (1.2f, 1.85f, .2f), (.3f, 2.8f, .42f), (-.75f, 2, .62f), (.9f, 2.45f, .1f), (1.15f, 1.4f, -.1f),
        ];
        foreach (var (x, y, z) in places)
            using (kit.At(x, y, z, scale: scale))
                build();
    }

    static void Blossoms(Kit kit, Paint petals)
    {
        for (int i = 0; i < 3; i++)
            using (kit.At(kit.Random(-.2f, .2f), kit.Random(-.2f, .2f), kit.Random(-.05f, .05f)))
                kit.Ball(.11f, .1f, .11f, petals, 0);
    }
}
