namespace Corvane.Farm;

/// <summary>Creates bit masks that tell shaders which land is open and which is closed. Each number of a mask contains 15 bits.</summary>
/// <remarks>Each bit stands for a piece of land, except for the very first one, which stands for ground outside all land.</remarks>
static class ExpansionMasks
{
    public const int Bits = 15;

    /// <summary>Returns two masks: land that is open or being cleared, and land that is closed or being cleared. Land being cleared is in both.</summary>
    /// <param name="states">The state of each piece of land, and whether it was open from the start. Sorted by the land's ids.</param>
    /// <returns>The masks for <see cref="TerrainSprites.SetExpansionMask"/> and <see cref="TerrainSprites.SetExpansionColoredMask"/>.</returns>
    public static (float[] Open, float[] Colored) Create(IReadOnlyList<(Expansions.UnlockState State, bool IsInitial)> states)
    {
        float[] open = new float[states.Count / Bits + 1], colored = new float[open.Length];
        for (int rank = 0; rank < states.Count; rank++)
        {
            int bit = 1 << (rank + 1) % Bits, element = (rank + 1) / Bits;
            if (states[rank].IsInitial || states[rank].State != Expansions.UnlockState.Locked)
                open[element] += bit;
            if (states[rank].State != Expansions.UnlockState.Unlocked)
                colored[element] += bit;
        }
        return (open, colored);
    }
}
