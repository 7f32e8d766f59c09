namespace Corvane;

/// <summary>Generates random numbers that are the same on all devices for the same seed.</summary>
/// <remarks>The profile's own generator can't be used for tracks, because that would change the player's next random rewards.</remarks>
public sealed class MiniGameRng
{
    // The "minimal standard" generator by Park and Miller, computed with Schrage's method to avoid an overflow.
    const int a = 16807, m = 2147483647, q = 127773, r = 2836;

    /// <summary>The factor by which fractions are converted to whole numbers. 100 keeps two decimal places.</summary>
    const float randomFloatDigits = 100;

    int seed;

    /// <param name="seed">A number from 1 to 2147483646.</param>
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

    /// <summary>Returns a number from 0 to below <paramref name="maxExclusive"/>, except for those in <paramref name="excludeValues"/>.</summary>
    public int To(int maxExclusive, ICollection<int> excludeValues)
    {
        if (excludeValues.Count >= maxExclusive)
            throw new ArgumentException("Exclude values length must be less than max value");
        int index = Range(0, maxExclusive - excludeValues.Count);
        return Enumerable.Range(0, maxExclusive).Where(value => !excludeValues.Contains(value)).ElementAt(index);
    }

    public float Range(float min, float maxExclusive) =>
        Range((int)(min * randomFloatDigits), (int)(maxExclusive * randomFloatDigits)) / randomFloatDigits;
}
