/*
 * Lists what stands on the world page. Places is filled once, and WorldPage builds a model for
 * each entry and pairs the two by their order. Town, Farm and Shore have fixed positions, while
 * Forest scatters pines with a seeded generator, so the page looks the same on every start.
 */
namespace Corvane.Gallery;

/// <summary>The models on the world page.</summary>
static class WorldPlan
{
    public static IReadOnlyList<PlacedModel> Places { get; } = [.. Town, .. Farm, .. Shore, .. Forest(new Random(11))];

    static IEnumerable<PlacedModel> Town =>
    [
        new("farmHouse1", -4.6f, 3.9f), new("rayHouse1", -9.3f, 3.9f), new("lilyHouse1", -4.6f, 9), new("avaniHouse1", 3.4f, 8.8f),
        new("bakery", 3.3f, 3.7f),
        new("eric", -.5f, -1.5f, 10, .62f, Walks: true), new("lisa", 4.3f, 1.2f, -25, .62f, Walks: true),
        new("appleTree", 7.3f, 4.3f, 20, .8f), new("appleTree", 9.7f, 5.6f, 140, .8f), new("appleTree", 11.3f, 7.4f, 250, .8f),
    ];

    static IEnumerable<PlacedModel> Farm
    {
        get
        {
            yield return new("farmBarn", -4.9f, -4.4f);
            // Two rows of three fields: i = 4 is column 1 of row 1, so x = 5.4 and z = -6.6. The
            // step of 3.3 is twice WorldPage.Cell.
            for (int i = 0; i < 6; i++)
                yield return new("wheatField3", 2.1f + i % 3 * 3.3f, -3.3f - i / 3 * 3.3f, i % 2 * 180);
            for (int i = 0; i < 3; i++)
                yield return new("appleTree", -10.6f + (i & 1) * 2.2f, -3 - i * 2.2f, i * 50, .8f);
            yield return new("cow", -5.6f, -8.3f, 100, .75f, Walks: true);
            yield return new("cow", -8.4f, -9.4f, -60, .75f, Walks: true);
            yield return new("cow", -5.2f, -11.2f, 60, .75f, Walks: true);
        }
    }

    static IEnumerable<PlacedModel> Shore =>
    [
        new("ship1", 17.6f, -4.6f, Height: -.2f),
        new("jetty", 16.4f, 1.6f, 90),
    ];

    /// <summary>Returns pines behind the houses and on the left. There are none on the roads.</summary>
    static IEnumerable<PlacedModel> Forest(Random random)
    {
        // Each round gives up to two pines, one on the left and one behind the houses. They share
        // one generator, so an added or skipped draw changes the pines after it.
        for (int i = 0; i < 140; i++)
        {
            float x = Between(-30, -14), z = Between(-24, 28);
            if (MathF.Abs(z) > 1.7f)
                yield return Pine(i, x, z);
            x = Between(-14, 13);
            if (MathF.Abs(x + 1) > 1.7f)
                yield return Pine(i, x, Between(12.8f, 28));
        }

        PlacedModel Pine(int kind, float x, float z) => new($"pine{kind % 3 + 1}", x, z, Between(0, 360), Between(.8f, 1.25f));
        float Between(float from, float to) => from + (to - from) * random.NextSingle();
    }
}
