using static Corvane.BlastEventLevelPoolData;

namespace Corvane;

// Chooses the levels of the event. The first ones are the same for all players. After that, each level comes from one of several pools: the more rounds the
// player has won in a row, the harder the levels can become.
public sealed partial class BlastEventPromoProgress
{
    /// <summary>The settings of the pools. The index of each is its <see cref="Complexity"/>.</summary>
    LevelPoolSettings[] PoolSettings => Data.levelPoolData.ToVariant()?.levelPoolSettings ?? [];

    /// <summary>Moves on to another level, and prepares its first round.</summary>
    /// <param name="index">The index of the level in the event. Only the start levels are fixed; later ones are chosen at random.</param>
    public override void SetLevel(int index)
    {
        base.SetLevel(index);
        CreateLevel();
    }

    /// <summary>Makes a particular level the current one, and prepares its first round.</summary>
    /// <param name="level">The level's record.</param>
    /// <param name="complexity">The index of the pool from which the level comes, or <see cref="EventBlastLevel.NoComplexity"/>.</param>
    internal void CreateLevel(BlastLevelData level, int complexity)
    {
        blastLevel = BlastLevel.Create<EventBlastLevel>(level);
        blastLevel.eventData = dataId;
        blastLevel.levelScore = PoolSettings.ElementAtOrDefault(complexity)?.levelScore ?? Data.defaultLevelScore;
        blastLevel.complexity = complexity;
        PrepareFreeRedeem();
    }

    /// <summary>Fills all pools for the first time, in the order of the configuration. Pools that are filled again later are shuffled.</summary>
    void FillPools()
    {
        var settings = PoolSettings;
        for (int i = 0; i < settings.Length; i++)
            pool[(Complexity)i] = new() { levels = [.. settings[i].GetPositions()] };
    }

    /// <summary>Chooses the level for <c>CurrentLevelIndex</c> and makes it the current one. If the event has none, there is no current level.</summary>
    void CreateLevel()
    {
        // If the player has continued the last round for diamonds or for free, this changes the probability of each pool.
        bool spentCash = blastLevel is { buyMoves: > 0 };
        var (level, complexity) = TakeNextLevel(spentCash);
        if (level == null)
            blastLevel = null;
        else
            CreateLevel(level, complexity);
    }

    /// <summary>Returns the next start level or, after the last one, a random level from the pools. Takes that level out of its pool.</summary>
    (BlastLevelData? Level, int Complexity) TakeNextLevel(bool spentCash) => CurrentLevelIndex < Data.startLevels.Length
        ? (Data.startLevels[CurrentLevelIndex].ToVariant(), EventBlastLevel.NoComplexity)
        : new BlastEventLevelChoice(pool, PoolSettings).Take(StreakCount, spentCash);
}
