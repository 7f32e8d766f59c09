namespace Corvane.Bake.Models;

/// <summary>Builds the clouds of the river race, and the corks between its lanes.</summary>
static class Sky
{
    public static void Cloud(this Kit kit, bool isStormy)
    {
        Paint top = isStormy ? 0x8794AC : Palette.White, below = isStormy ? 0x66718C : 0xC9DDEC;
        foreach (var (x, y, z, size) in (ReadOnlySpan<(float, float, float, float)>)[
            (-.85f, .5f, 0, .5f), (-.3f, .72f, .1f, .68f), (.42f, .66f, -.05f, .6f),
            (.95f, .48f, .05f, .42f), (.1f, .5f, .42f, .46f), (-.5f, .46f, .4f, .38f)
        ])
            using (kit.At(x, y, z))
                kit.Ball(size, size * .86f, size * .9f, (_, facing) => below.Mix(top, Math.Clamp(facing.Y * .9f + .55f, 0, 1)), 2, smooth: true);
        if (!isStormy)
            return;
        ReadOnlySpan<Vector2> bolt = [new(.1f, .1f), new(-.22f, -.42f), new(0, -.42f), new(-.14f, -.9f), new(.28f, -.26f), new(.06f, -.26f), new(.3f, .1f)];
        for (int i = 0; i < 2; i++)
            using (kit.Part($"bolt{i}", i == 0 ? -.5f : .45f, .2f, .3f)) kit.Extrude(bolt, .1f, 0xFFD23F);
    }

    /// <summary>Builds one of the corks that separate the lanes of the river race.</summary>
    public static void LaneFloat(this Kit kit, Paint paint)
    {
        using (kit.At(0, .05f, 0)) kit.Ball(.16f, .13f, .16f, paint, 1, smooth: true);
    }
}
