using Corvane.Modules;
using static Corvane.BlastEventLevelPoolData;

namespace Corvane;

/// <summary>The player's progress in an event with the tile puzzle.</summary>
/// <remarks>
/// After the first levels, each level comes from one of several pools. The more rounds the player has won in a row, the harder
/// the levels can become. A player who runs out of moves can get more and continue the round: see BlastEventPromoProgress.Redeem.cs.
/// BlastEventPromoProgress.Validation.cs repairs the progress when the player comes back.
/// </remarks>
public sealed partial class BlastEventPromoProgress : TLEEventPromoProgress
{
    /// <summary>The board of the tutorial. Each line is a column, not a row.</summary>
    /// <remarks>0 is a random tile, and 1 to 3 are different kinds. 3 is the kind that the level's first goal asks for, if any.</remarks>
    static readonly int[,] TutorialField =
    {
        { 3, 1, 3, 1, 0 },
        { 3, 2, 3, 2, 0 },
        { 2, 3, 1, 0, 0 },
        { 0, 0, 0, 0, 0 },
        { 0, 0, 0, 0, 0 },
    };

    /// <summary>The current level, or null if the event has no levels.</summary>
    public EventBlastLevel? blastLevel { get; internal set; }

    /// <summary>Whether the event's free continuation of a lost round is still available. Many names say "redeem" instead of "continue".</summary>
    public bool canUseFreeRedeem { get; internal set; }

    /// <summary>The levels that are left in each pool. <see cref="BlastEventLevelChoice"/> takes the next level from them.</summary>
    public EnumIntCollection<Complexity, EventBlastLevelPool> pool { get; internal set; } = new();

    public new BlastEventData Data => (BlastEventData)base.Data;

    /// <summary>The bonus points that the remaining moves would bring now.</summary>
    public int MovesScore => Math.Min(WalletMath.Multiply(blastLevel!.moves, Data.bonusScorePerMove), Data.maxMovesBonusScore);

    LevelPoolSettings[] PoolSettings => Data.levelPoolData.ToVariant()?.levelPoolSettings ?? [];

    public IEnumerable<BlastExpendableItemData> AvailableExpendables => Data.GetAvailableExpendables(CurrentLevelIndex);

    public override void OnCreate()
    {
        base.OnCreate();
        canUseFreeRedeem = true;
        // At first, the levels of each pool come in the order of the configuration. Refilled pools are shuffled.
        var settings = PoolSettings;
        for (int i = 0; i < settings.Length; i++)
            pool[(Complexity)i] = new() { levels = [.. settings[i].GetPositions()] };
        GiveTutorialExpendables();
        CreateLevel();
    }

    /// <summary>Moves on to another level, and prepares its first round.</summary>
    /// <param name="index">The index of the level in the event. Only the start levels are fixed; later ones are chosen at random.</param>
    public override void SetLevel(int index)
    {
        base.SetLevel(index);
        CreateLevel();
    }

    /// <summary>Starts a round: takes its price, and creates the board. Until the player has finished the tutorial, the board is a special one.</summary>
    public override void StartMinigame(Promotions.StartMinigameResponse response)
    {
        var level = GetLevel(); // Fails before the player pays.
        base.StartMinigame(response);
        response.LevelDetails = level.GetComplexityName();
        PrepareFreeRedeem();
        bool isTutorial = !Tutorial.InstanceReadonly.IsFinished(TutorialId.BlastEventStart);
        level.Start(isTutorial ? level.CreateTutorialField(TutorialField) : null);
    }

    /// <summary>Prepares the next round after a defeat: with the next level or, depending on the event, with the same one.</summary>
    public override void OnLevelFail(int levelIndex)
    {
        if (Data.changeLevelOnFail)
        {
            TriesCount = 0;
            SetLevel(WalletMath.Add(levelIndex, 1));
        }
        else
            PrepareFreeRedeem();
    }

    /// <summary>Computes the points for a victory. Remaining moves bring bonus points, and the sum is multiplied after several victories in a row.</summary>
    public override (int LevelScore, int ScoreWithStreak) CountScore(int gameScore, int gameStreak)
    {
        int score = WalletMath.Add(gameScore, MovesScore);
        return (score, IntMath.Truncate(MathF.Ceiling(Data.GetStreakRewardCoefficient(gameStreak) * score)));
    }

    public BlastFieldChanges? ApplyExpendable(BlastExpendableItemData? item, int x, int y)
    {
        if (item == null || !AvailableExpendables.Contains(item))
            throw new AssertionException($"Cannot apply expendable {((ItemId)item).ToKeyString()} at level {CurrentLevelIndex}");
        return GetLevel().ApplyExpendable(item, x, y, LocationType.BlastMiniGame, CurrentLevelIndex, AnalyticsGuid);
    }

    /// <summary>Returns the current level.</summary>
    /// <exception cref="AssertionException">There is no level.</exception>
    internal EventBlastLevel GetLevel() => blastLevel ?? throw new AssertionException("No level");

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

    /// <summary>Gives the player the items that the tutorials about them need.</summary>
    void GiveTutorialExpendables()
    {
        foreach (var expendable in Data.expendables)
            if (expendable.item is { } item && !Tutorial.InstanceReadonly.IsFinished(item.TutorialId))
                Inventory.Instance.GuaranteedEnough([ItemStack.BlastExpendable(item, item.startAmount)],
                    new TransactionInfo(TransactionSource.TutorialAddResource, (int)item.TutorialId));
    }

    /// <summary>Chooses the level for <c>CurrentLevelIndex</c> and makes it the current one. If the event has none, there is no current level.</summary>
    void CreateLevel()
    {
        var (level, complexity) = ChooseLevel();
        if (level == null)
            blastLevel = null;
        else
            CreateLevel(level, complexity);
    }

    /// <summary>Returns the next start level or, after the last one, a random level from the pools. Takes that level out of its pool.</summary>
    (BlastLevelData? Level, int Complexity) ChooseLevel()
    {
        if (CurrentLevelIndex < Data.startLevels.Length)
            return (Data.startLevels[CurrentLevelIndex].ToVariant(), EventBlastLevel.NoComplexity);
        // The current level is still the previous one here.
        bool spentCash = blastLevel is { buyMoves: > 0 };
        return new BlastEventLevelChoice(pool, PoolSettings).Take(StreakCount, spentCash);
    }
}
