namespace Corvane.World;

/// <summary>Random numbers that are the same each time for the same seed, so that whatever grows wild needn't be stored.</summary>
public struct ScatterRandom
{
    ulong _state;

    /// <summary>A cell of a painted grid always grows the same.</summary>
    /// <param name="density">As painted.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="seed">Differs for each kind of plant.</param>
    public ScatterRandom(int density, int x, int y, int seed) => _state = (uint)(density * 7 ^ x * 47 ^ y * 31 ^ seed);

    /// <summary>From one number up to the other.</summary>
    public float Range(float from, float to) => from + (to - from) * (Next() >> 40) / (1 << 24);

    /// <summary>From 0 up to the count, without it.</summary>
    public int Index(int count) => (int)(Next() % (uint)count);

    // Neighbouring seeds give unrelated numbers, which simpler generators don't.
    ulong Next()
    {
        ulong mixed = _state += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return mixed ^ mixed >> 31;
    }
}
