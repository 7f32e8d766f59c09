namespace Corvane.Bake.Models;

/// <summary>The island in the bay, as it looks for each event.</summary>
static class EventIslands
{
    const float Size = 1.25f;

    /// <summary>The finish of the plane races: a tower, a gate and the cup.</summary>
    public static void RaceIsland(this Kit kit)
    {
        using var large = kit.At(0, 0, 0, scale: Size);
        Shore(kit);
        using var ground = kit.At(0, .26f, 0);
        using (kit.At(-1.15f, .3f, -.7f)) Tower(kit);
        using (kit.At(.7f, .32f, -.2f)) Gate(kit);
        using (kit.At(.65f, .34f, 1.05f)) Cup(kit);
        foreach (var (x, z, paint) in (ReadOnlySpan<(float, float, int)>)[(-.2f, -1.3f, 0xE2574C), (.1f, -1.4f, 0xF5C243), (-.45f, -1.15f, 0x4C9BD6)])
        {
            kit.Limb(new(-.1f, .35f, -1.2f), new(x, 2.3f + x * .5f, z), .012f, .012f, Palette.White, 4);
            using (kit.At(x, 2.6f + x * .5f, z)) kit.Ball(.24f, .3f, .24f, paint, 2, smooth: true);
        }
        using (kit.At(-.5f, -.04f, 2.6f)) kit.Planks(.9f, 1.9f);
        using (kit.At(-1.6f, .36f, .9f)) kit.Bush(.34f);
        using (kit.At(2, .3f, -.8f)) kit.Bush(.3f);
    }

    /// <summary>Between two events nothing is there but a landing stage.</summary>
    public static void QuietIsland(this Kit kit)
    {
        using var large = kit.At(0, 0, 0, scale: Size);
        Shore(kit);
        using var ground = kit.At(0, .26f, 0);
        using (kit.At(-.9f, .3f, -.6f)) kit.FruitTree(fruit: null);
        using (kit.At(1.2f, .3f, -.7f)) kit.BushGroup();
        using (kit.At(.5f, .34f, .6f)) kit.Flowers(11, .9f);
        using (kit.At(-.5f, -.04f, 2.6f)) kit.Planks(.9f, 1.9f);
    }

    /// <summary>Before an event: something large below a cloth, and nobody tells what.</summary>
    public static void CoveredIsland(this Kit kit)
    {
        using var large = kit.At(0, 0, 0, scale: Size);
        Shore(kit);
        using var ground = kit.At(0, .26f, 0);
        using (kit.At(.1f, .3f, -.1f))
        {
            kit.Ball(1.25f, 1.35f, 1, (at, _) => (int)(MathF.Atan2(at.X, at.Z) * 2.2f + 20) % 2 == 0 ? 0x4C9BD6 : Palette.White, 4, .06f);
            using (kit.At(.35f, .75f, .1f)) kit.Ball(.7f, .95f, .6f, 0x4C9BD6, 4, .06f);
            for (int i = 0; i < 10; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
                using (kit.At(sin * 1.32f, 0, cos * 1.08f)) kit.Ball(.14f, .12f, .14f, Palette.Stone, 1);
            }
        }
        using (kit.At(-1.55f, .3f, .8f)) kit.Crate(.55f);
        using (kit.At(-1.1f, .3f, 1.2f, 30)) kit.Crate(.45f);
        using (kit.At(-.5f, -.04f, 2.6f)) kit.Planks(.9f, 1.9f);
    }

    static void Shore(Kit kit) => kit.Ball(2.9f, .66f, 2.5f, (at, _) => at.Y > .47f ? Palette.LeafLight : 0xF3DDA2, 3, .08f);

    static void Tower(Kit kit)
    {
        kit.Lathe([(.62f, 0), (.56f, .5f), (.52f, 1), (.48f, 1.5f), (.46f, 1.9f), (.7f, 2), (.7f, 2.1f), (.56f, 2.1f), (.56f, 2.55f), (.78f, 2.6f), (0, 3.1f)], 12,
            ring => ring switch { 0 or 2 => Palette.Red, 1 or 3 => Palette.White, 4 or 5 or 6 => Palette.WoodLight, 7 => 0xBDE7F5, _ => Palette.Red });
        using (kit.At(0, 3, 0)) kit.WindSock();
    }

    static void Gate(Kit kit)
    {
        foreach (int side in Solids.Sides)
            for (int ring = 0; ring < 6; ring++)
                kit.Limb(new(side * 1.15f, ring * .36f, 0), new(side * 1.15f, (ring + 1) * .36f, 0), .1f, .1f, ring % 2 == 0 ? Palette.Red : Palette.White, 8);
        foreach (int side in Solids.Sides)
            using (kit.At(side * 1.15f, 2.22f, 0)) kit.Ball(.17f, .17f, .17f, 0xF5C243, 2, smooth: true);
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 11; column++)
                using (kit.At((column - 5) * .2f, 1.5f + row * .2f, 0)) kit.Box(.2f, .2f, .08f, (row + column) % 2 == 0 ? Palette.Ink : Palette.White, 0);
    }

    static void Cup(Kit kit)
    {
        kit.Lathe([(.5f, 0), (.5f, .16f), (.4f, .18f), (.4f, .34f), (0, .34f)], 10, Palette.Stone);
        using var _ = kit.At(0, .34f, 0);
        kit.Lathe([(.24f, 0), (.22f, .07f), (.07f, .14f), (.07f, .3f), (.22f, .42f), (.34f, .66f), (.36f, .86f), (.3f, .86f), (.2f, .6f), (0, .5f)], 12, (Paint)0xFFC83A);
        foreach (int side in Solids.Sides)
        {
            kit.Limb(new(side * .32f, .76f, 0), new(side * .52f, .7f, 0), .04f, .04f, 0xE9A92A, 6);
            kit.Limb(new(side * .52f, .7f, 0), new(side * .44f, .5f, 0), .04f, .04f, 0xE9A92A, 6);
            kit.Limb(new(side * .44f, .5f, 0), new(side * .22f, .44f, 0), .04f, .04f, 0xE9A92A, 6);
        }
    }
}
