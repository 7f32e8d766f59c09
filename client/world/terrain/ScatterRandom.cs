namespace Corvane.World;

/// <summary>Random numbers that are always the same for the same seed. So the positions of wild plants needn't be saved.</summary>
public struct ScatterRandom
{
    ulong _state;

    /// <summary>Creates the generator for one cell of a painted grid. The seed differs for each kind of plant.</summary>
    public ScatterRandom(int density, int x, int y, int seed) => _state = (uint)(density * 7 ^ x * 47 ^ y * 31 ^ seed);

    public float Range(float from, float to) => from + (to - from) * (Next() >> 40) / (1 << 24);

    /// <summary>Returns a random index from 0 to <paramref name="count"/> - 1.</summary>
    public int Index(int count) => (int)(Next() % (uint)count);

    // This generator (SplitMix64) gives unrelated numbers for neighbouring seeds, unlike simpler generators.
    ulong Next()
    {
        ulong mixed = _state += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return mixed ^ mixed >> 31;
    }
}
