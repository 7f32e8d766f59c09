using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an event with the tile puzzle. Each game is a round: the player must reach a level's goals with a few moves.</summary>
/// <remarks>
/// This file contains the rounds. BlastEventPromoProgress.Levels.cs chooses the levels. A player who runs out of moves can get more and continue the round: see
/// BlastEventPromoProgress.Redeem.cs. BlastEventPromoProgress.Validation.cs repairs the progress when the player comes back.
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
    public EnumIntCollection<BlastEventLevelPoolData.Complexity, EventBlastLevelPool> pool { get; internal set; } = new();

    public new BlastEventData Data => (BlastEventData)base.Data;

    /// <summary>The bonus points that the remaining moves would bring now.</summary>
    public int MovesScore => Math.Min(WalletMath.Multiply(blastLevel!.moves, Data.bonusScorePerMove), Data.maxMovesBonusScore);

    /// <summary>The items, such as a rake, that the player can use in the current level.</summary>
    public IEnumerable<BlastExpendableItemData> AvailableExpendables => Data.GetAvailableExpendables(CurrentLevelIndex);

    /// <summary>Called when the event starts for the player.</summary>
    public override void OnCreate()
    {
        base.OnCreate();
        canUseFreeRedeem = true;
        FillPools();
        GiveTutorialExpendables();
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
    /// <param name="gameScore">The points of the level.</param>
    /// <param name="gameStreak">The number of victories in a row before this one.</param>
    public override (int LevelScore, int ScoreWithStreak) CountScore(int gameScore, int gameStreak)
    {
        int score = WalletMath.Add(gameScore, MovesScore);
        return (score, IntMath.Truncate(MathF.Ceiling(Data.GetStreakRewardCoefficient(gameStreak) * score)));
    }

    /// <summary>Uses an item, such as a rake, on a cell. Fails if the item isn't available in the current level.</summary>
    /// <returns>The changes on the board. Null if the cell is empty: the player then keeps the item.</returns>
    public BlastFieldChanges? ApplyExpendable(BlastExpendableItemData? item, int x, int y)
    {
        if (item == null || !AvailableExpendables.Contains(item))
            throw new AssertionException($"Cannot apply expendable {((ItemId)item).ToKeyString()} at level {CurrentLevelIndex}");
        return GetLevel().ApplyExpendable(item, x, y, LocationType.BlastMiniGame, CurrentLevelIndex, AnalyticsGuid);
    }

    /// <summary>Returns the current level.</summary>
    /// <exception cref="AssertionException">There is no level.</exception>
    internal EventBlastLevel GetLevel() => blastLevel ?? throw new AssertionException("No level");

    /// <summary>Gives the player the items that the tutorials about them need.</summary>
    void GiveTutorialExpendables()
    {
        foreach (var expendable in Data.expendables)
            if (expendable.item is { } item && !Tutorial.InstanceReadonly.IsFinished(item.TutorialId))
                Inventory.Instance.GuaranteedEnough([ItemStack.BlastExpendable(item, item.startAmount)],
                    new TransactionInfo(TransactionSource.TutorialAddResource, (int)item.TutorialId));
    }
}
