namespace Corvane.Bake.Models;

/// <summary>Builds crates, barrels, sacks and bales of hay. They stand on y = 0, with their middle at x = 0 and z = 0.</summary>
static class Containers
{
    /// <summary>Builds a wooden crate.</summary>
    /// <param name="size">The width and the depth. The crate is slightly lower.</param>
    public static void Crate(this Kit kit, float size, Paint? paint = null)
    {
        var wood = paint ?? Palette.WoodLight;
        float height = size * .92f;
        kit.Box(size, height, size, wood, .03f);
        if (kit.IsFar)
            return;
        // Three boards strengthen the front.
        foreach (int side in Solids.Sides)
            using (kit.At(side * size * .42f, 0, size / 2)) kit.Box(size * .14f, height, .03f, wood * .85f, 0);
        using (kit.At(0, size * .38f, size / 2)) kit.Box(size * .7f, size * .14f, .025f, wood * .9f, 0);
    }

    /// <summary>Builds a barrel with two iron hoops.</summary>
    /// <param name="radius">The radius at its widest point. The barrel is 2.1 times as high.</param>
    public static void Barrel(this Kit kit, float radius)
    {
        float height = radius * 2.1f;
        kit.Lathe([
            (radius * .78f, 0), (radius * .95f, height * .25f), (radius, height * .5f), (radius * .95f, height * .75f), (radius * .78f, height)
        ], 10, ring => ring % 2 == 0 ? Palette.Wood : ((Paint)Palette.Wood).Lighter(.12f));
        // This is the lid, which is slightly lower in its middle.
        kit.Lathe([(radius * .78f, height), (0, height * .96f)], 10, Palette.WoodLight);
        foreach (float hoop in (ReadOnlySpan<float>)[.2f, .72f])
            using (kit.At(0, height * hoop, 0)) kit.Lathe([(radius * .97f, 0), (radius * 1.01f, height * .08f)], 10, Palette.Iron);
    }

    /// <summary>Builds a full sack that is tied at the top.</summary>
    /// <param name="size">Half its width, approximately. The sack is 1.6 times as high.</param>
    public static void Sack(this Kit kit, float size, Paint? paint = null)
    {
        var cloth = paint ?? 0xE3C490;
        kit.Lathe([
            (size * .6f, 0), (size * .95f, size * .3f), (size * .8f, size * .95f),
            (size * .34f, size * 1.35f), (size * .46f, size * 1.6f), (0, size * 1.5f)
        ], 8, ring => ring == 3 ? cloth * .8f : cloth, 50);
    }

    /// <summary>Builds a bale of hay with two strings around it.</summary>
    public static void HayBale(this Kit kit, float width = .72f)
    {
        float height = width * .58f, depth = width * .64f;
        kit.Box(width, height, depth, Palette.Straw, .07f);
        foreach (int side in Solids.Sides)
            using (kit.At(side * width * .25f, -.01f, 0)) kit.Box(.05f, height + .02f, depth + .02f, Palette.WheatDark, .07f);
    }
}
