namespace Corvane.Gallery;

/// <summary>What stands where on the world page.</summary>
static class WorldPlan
{
    public static IReadOnlyList<Place> Places { get; } = [.. Buildings, .. Orchards, .. Forest(new Random(11))];

    static IEnumerable<Place> Buildings =>
    [
        new("bakery", 3.3f, 3.7f),
        new("milkFactory", 9.2f, 3.7f),
        new("farmBarn", -4.9f, -4.4f),
    ];

    static IEnumerable<Place> Orchards
    {
        get
        {
            for (int i = 0; i < 3; i++)
            {
                yield return new("appleTree", 7.2f + i * 2.4f, 8.6f + (i & 1) * 1.6f, i * 70, .8f);
                yield return new("appleTree", -11.2f + (i & 1) * 2.2f, -3 - i * 2.3f, i * 50, .8f);
                yield return new("appleTree", -3.4f - (i & 1) * 1.8f, -10.6f - i * 1.7f, i * 50, .72f);
            }
        }
    }

    /// <summary>Pines behind the houses and to the left, with room for the roads.</summary>
    static IEnumerable<Place> Forest(Random random)
    {
        for (int i = 0; i < 140; i++)
        {
            float x = Between(-30, -14), z = Between(-24, 28);
            if (MathF.Abs(z) > 1.7f)
                yield return Pine(x, z);
            x = Between(-14, 13);
            if (MathF.Abs(x + 1) > 1.7f)
                yield return Pine(x, Between(12.8f, 28));
        }

        Place Pine(float x, float z) => new("pine1", x, z, Between(0, 360), Between(.8f, 1.25f));
        float Between(float from, float to) => from + (to - from) * random.NextSingle();
    }
}
