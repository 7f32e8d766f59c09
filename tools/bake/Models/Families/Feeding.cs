namespace Corvane.Bake.Models;

/// <summary>Builds troughs and bowls with feed for the farm's animals, and the mud in which pigs lie.</summary>
/// <remarks>Troughs and bowls stand on y = 0, with their middle at the origin.</remarks>
static class Feeding
{
    const int Golden = 0xFFC61A;

    /// <summary>The number of heaps of feed in a trough.</summary>
    const int Heaps = 4;

    /// <summary>The movement of the feed in a trough, where the heaps run from one end to the other.</summary>
    public static Movement Running { get; } = new("idle", 4, (pose, time) =>
    {
        for (int i = 0; i < Heaps; i++)
        {
            // A heap grows from nothing at one end, and shrinks to nothing at the other.
            float progress = (time + i / (float)Heaps) % 1;
            pose.Set($"heap{i + 1}", right: (progress - .5f) * .7f, size: MathF.Max(.001f, MathF.Sqrt(MathF.Sin(progress * MathF.PI))));
        }
    });

    /// <summary>Builds a full trough for chickens.</summary>
    public static void Trough(Kit kit, Paint filling)
    {
        kit.Box(1, .34f, .55f, Palette.Wood);
        using (kit.At(0, .3f, 0)) kit.Box(.84f, .06f, .4f, filling, .02f);
    }

    /// <summary>Builds a low trough for one pig.</summary>
    public static void PigTrough(this Kit kit, Paint paint)
    {
        kit.Box(1, .14f, .46f, 0x8A5A3C, .01f);
        foreach (int side in Solids.Sides)
        {
            using (kit.At(0, 0, side * .22f)) kit.Box(1, .26f, .07f, paint, .02f);
            using (kit.At(side * .48f, 0, 0)) kit.Box(.08f, .29f, .5f, paint, .02f);
        }
    }

    /// <summary>Builds several heaps of feed for a pig's trough. <see cref="Running"/> moves them.</summary>
    public static void TroughFeed(this Kit kit, Paint paint)
    {
        for (int i = 0; i < Heaps; i++)
            using (kit.Part($"heap{i + 1}", 0, .17f, 0)) kit.Ball(.15f, .11f, .16f, paint, lumps: .15f);
    }

    /// <summary>Builds a pig's trough of gold, with golden feed.</summary>
    public static void GoldenPigTrough(this Kit kit)
    {
        kit.PigTrough(Palette.Honey);
        kit.TroughFeed(Golden);
    }

    /// <summary>Builds a bowl from which one animal eats.</summary>
    public static void Bowl(this Kit kit, Paint paint)
    {
        kit.Lathe([(.2f, 0), (.3f, .17f), (.25f, .17f)], 10, paint);
        // The inside is darker.
        kit.Lathe([(.25f, .17f), (.19f, .07f), (0, .06f)], 10, paint * .75f);
    }

    /// <summary>Builds a heap of feed for a bowl.</summary>
    public static void Feed(this Kit kit, Paint paint)
    {
        using (kit.At(0, .13f, 0)) kit.Ball(.22f, .1f, .22f, paint, lumps: .15f);
    }

    /// <summary>Builds a bowl of gold, with golden feed.</summary>
    public static void GoldenBowl(this Kit kit)
    {
        kit.Bowl(Palette.Honey);
        kit.Feed(Golden);
    }

    public static void MudPool(Kit kit)
    {
        using (kit.At(-.1f, 0, .5f)) kit.Ball(.75f, .05f, .6f, 0x8A5A3C, 2, lumps: .12f);
    }
}
