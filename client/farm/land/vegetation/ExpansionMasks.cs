using Corvane.Modules;

namespace Corvane.Farm;

/// <summary>Which areas of the farm are open, as numbers for shaders. Each holds fifteen areas; the first bit of all stands for no area.</summary>
static class ExpansionMasks
{
    const int Bits = 15;

    /// <param name="states">Of all areas, by their ids, and whether each was open from the start.</param>
    /// <returns>Those that aren't closed, and those that aren't open.</returns>
    public static (float[] Open, float[] Colored) Of(IReadOnlyList<(Expansions.UnlockState State, bool IsInitial)> states)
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
