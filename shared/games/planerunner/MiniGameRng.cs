namespace Corvane;

/// <summary>Random numbers that are the same everywhere for the same seed. The profile's own are no use here: what is drawn for a track must not change what a player finds next.</summary>
public sealed class MiniGameRng
{
    // The "minimal standard" generator of Park and Miller, by Schrage's way of computing it without an overflow.
    const int a = 16807, m = 2147483647, q = 127773, r = 2836;

    /// <summary>Fractions have two digits.</summary>
    const float randomFloatDigits = 100;

    int seed;

    /// <param name="seed">From 1 to 2147483646.</param>
    public MiniGameRng(int seed)
    {
        if (seed is < 1 or m)
            throw new ArgumentException("Bad seed");
        this.seed = seed;
    }

    public int Next()
    {
        seed = seed % q * a - seed / q * r;
        if (seed <= 0)
            seed += m;
        return seed;
    }

    public int Range(int min, int maxExclusive)
    {
        if (min < 0)
            throw new ArgumentException("Min Value cannot be less zero.");
        if (maxExclusive <= 0)
            throw new ArgumentException("Max Value cannot be less one.");
        return min + Next() % (maxExclusive - min);
    }

    public int To(int maxExclusive) => Range(0, maxExclusive);

    /// <param name="maxExclusive">The end of the range.</param>
    /// <param name="excludeValues">Numbers of the range that can't come.</param>
    public int To(int maxExclusive, ICollection<int> excludeValues)
    {
        if (excludeValues.Count >= maxExclusive)
            throw new ArgumentException("Exclude values length must be less than max value");
        int place = Range(0, maxExclusive - excludeValues.Count);
        return Enumerable.Range(0, maxExclusive).Where(value => !excludeValues.Contains(value)).ElementAt(place);
    }

    public float Range(float min, float maxExclusive) =>
        Range((int)(min * randomFloatDigits), (int)(maxExclusive * randomFloatDigits)) / randomFloatDigits;
}
