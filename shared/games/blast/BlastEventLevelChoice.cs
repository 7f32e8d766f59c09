using static Corvane.BlastEventLevelPoolData;

namespace Corvane;

/// <summary>Chooses the next level of an event at random: first one of the pools, then the next level of that pool.</summary>
/// <param name="stored">The levels that are left in each pool. The player's profile stores them.</param>
/// <param name="settings">The settings of all pools, by their <see cref="Complexity"/>.</param>
sealed class BlastEventLevelChoice(EnumIntCollection<Complexity, EventBlastLevelPool> stored, LevelPoolSettings[] settings)
{
    /// <summary>Takes a level out of its pool. The player's last rounds determine how likely each pool is.</summary>
    /// <param name="streak">The number of victories in a row.</param>
    /// <param name="spentCash">Whether the last round was continued for diamonds or for free. Usually false after a defeat.</param>
    /// <returns>The level and the index of its pool. The level is null if all pools are empty.</returns>
    public (BlastLevelData? Level, int Complexity) Take(int streak, bool spentCash)
    {
        for (int i = 0; i < settings.Length; i++)
            Refill(i);

        var candidates = new List<WeightedItem<int>>();
        for (int i = 0; i < settings.Length; i++)
            if (GetPool(i).Count > 0)
                candidates.Add(new() { item = i, weight = settings[i].GetWeight(streak, spentCash) });
        if (candidates.Count == 0)
            return default;

        int sumWeight = 0;
        int complexity = candidates.SelectItem(ref sumWeight);
        var pool = GetPool(complexity);
        int position = pool[0];
        pool.RemoveAt(0);
        return (settings[complexity].levels[position].LevelData, complexity);
    }

    /// <summary>Fills an empty pool with all its levels in random order. Also removes levels that no longer exist in the configuration.</summary>
    void Refill(int complexity)
    {
        var pool = GetPool(complexity);
        pool.RemoveAll(position => position < 0 || position >= settings[complexity].levels.Length);
        if (pool.Count > 0)
            return;
        pool.AddRange(settings[complexity].GetPositions());
        pool.Shuffle();
    }

    /// <summary>Returns the levels that are left in a pool, as indices in <see cref="LevelPoolSettings.levels"/>.</summary>
    List<int> GetPool(int complexity)
    {
        var key = (Complexity)complexity;
        var entry = stored[key, readOnly: false] ?? (stored[key] = new());
        return entry.levels;
    }
}
