using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an event with a mini-game. Subclasses define the levels, and how a lost game can be continued.</summary>
/// <remarks>Each game costs a life, which the player gets back after a victory. Several victories in a row bring more points.</remarks>
public abstract partial class TLEEventPromoProgress : ScheduledEventPromoProgress<TLEEventData>, IEventStageAwardsProgress, ISummarizedProgress,
    IProfileSaveHandler
{
    /// <summary>The awards for the stages of the current round.</summary>
    public List<ItemStack> CalculatedAwards { get; internal set; } = [];

    public int LastAwardScore { get; internal set; }

    /// <summary>The value of <see cref="StreakCount"/> before its last change. Screens use it to animate the change.</summary>
    public int PreviousStreak { get; internal set; }

    /// <summary>How often the player has completed all stages and started a new round.</summary>
    public int AwardsIteration { get; internal set; }

    /// <summary>The number of victories in a row.</summary>
    public int StreakCount { get; internal set; }

    /// <summary>The id of the player's leaderboard. Null until the player's score reaches the first stage.</summary>
    public string? Leaderboard { get; internal set; }

    public bool LastGameWon => StreakCount > 0;

    /// <summary>Whether the player can continue the next lost game for free.</summary>
    public bool IsFreeRedeem => GetRedeemIndex() < 0;

    /// <summary>The player's total score in the event. <c>Score</c> counts only the points since all stages were last completed.</summary>
    public int ScoreWithIterations => AddRounds(Score);

    public int LastScoreWithIterations => AddRounds(LastAwardScore);

    public EventStageAwardData AwardData => Data.awardData;

    internal override bool NeedValidate => NeedValidateProgress;

    /// <summary>Whether an interrupted game must be counted as lost. By default, that is only necessary if it ends a streak of victories.</summary>
    protected virtual bool NeedValidateProgress => TriesCount >= 1 && StreakCount > 0;

    int IEventStageAwardsProgress.StageProgressScore
    {
        get => Score;
        set => Score = value;
    }

    int IEventStageAwardsProgress.StageProgressLastAwardScore
    {
        get => LastAwardScore;
        set => LastAwardScore = value;
    }

    int IEventStageAwardsProgress.StageProgressCurrentStage
    {
        get => CurrentStage;
        set => CurrentStage = value;
    }

    int IEventStageAwardsProgress.AwardsChainIteration
    {
        get => AwardsIteration;
        set => AwardsIteration = value;
    }

    List<ItemStack> IEventStageAwardsProgress.Awards
    {
        get => CalculatedAwards;
        set => CalculatedAwards = value;
    }

    /// <summary>Returns how often the current game was continued for a rewarded video.</summary>
    public abstract int GetAdsRedeemIndex();

    /// <summary>Returns the index of the price for continuing the next lost game, or a negative number if it is free.</summary>
    public abstract int GetRedeemIndex();

    /// <summary>Resets how often the player has continued a lost game. Called when a new game starts.</summary>
    public abstract void ResetRedeemIndex();

    /// <summary>Continues a lost game, for free or for a price.</summary>
    /// <param name="passedPercentage">The part of the level that the player has completed, in percent. Used only for analytics.</param>
    /// <param name="count">The index of the price that the player has seen, in <see cref="TLEEventData.redeemData"/>.</param>
    public abstract void SkipFail(int passedPercentage, int count);

    /// <summary>Continues a lost game after the player has watched a rewarded video.</summary>
    public abstract void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details);

    public virtual void OnLevelFail(int levelIndex)
    {
    }

    /// <summary>Computes the points for a victory.</summary>
    /// <param name="gameScore">The points that the player has reached in the game.</param>
    /// <param name="gameStreak">The number of victories in a row before this game.</param>
    /// <returns>The points without and with the bonus for victories in a row.</returns>
    public virtual (int LevelScore, int ScoreWithStreak) CountScore(int gameScore, int gameStreak) =>
        (gameScore, gameStreak > 0 ? WalletMath.Multiply(gameScore, 2) : gameScore);

    public override void OnCreate()
    {
        CalculateAwards();
        base.OnCreate();
    }

    public override void OnAddedInModule()
    {
        base.OnAddedInModule();
        EventWithCostHelper.OnAddedProgressInModule(Data, this);
    }

    /// <summary>Counts an interrupted game as lost, which ends the streak of victories.</summary>
    public override void Validate(bool reconnecting) => BreakStreak();

    public virtual void StartMinigame(Promotions.StartMinigameResponse response)
    {
        bool overLimit = IsEventCurrencyOverLimit();
        Inventory.Instance.Spend(Data.eventCurrencyCost, new TransactionInfo(
            TransactionSource.MiniGameSpendLife, details: Profile.current is TestProfile ? "" : AnalyticsGuidJson));
        TriesCount++;
        ResetRedeemIndex();

        response.LastGameWon = LastGameWon;
        response.Seed = Seed;
        response.CurrentLevelIndex = CurrentLevelIndex;
        response.PlayerStage = CurrentStage;
        response.CanRestoreExtraLife = overLimit;
    }

    /// <summary>Ends a game. After a victory, the player gets points, moves on to the next level, and gets back the life that the game has cost.</summary>
    /// <param name="gameScore">The points that the player has reached in the game.</param>
    /// <param name="levelIndex">The index of the level that was played.</param>
    /// <param name="result">The way in which the game has ended.</param>
    /// <param name="canRestoreExtraLife">Whether the player gets the life back even if they have the maximum number of lives.</param>
    /// <param name="response">Receives the scores and awards.</param>
    public async Task FinishMinigame(int gameScore, int levelIndex, Promotions.CompleteMinigame.Result result, bool canRestoreExtraLife,
        Promotions.CompleteMinigameResponse response)
    {
        response.LastScore = response.CurrentScore = Score;
        if (result != Promotions.CompleteMinigame.Result.Win)
        {
            BreakStreak();
            OnLevelFail(levelIndex);
            return;
        }

        Seed = RNG.Instance.Range(1, 100);
        PreviousStreak = StreakCount++;
        (response.LevelScore, response.LevelScoreWithStreak) = CountScore(gameScore, PreviousStreak);
        SetLevel(WalletMath.Add(levelIndex, 1));
        TriesCount = 0;
        if (canRestoreExtraLife || !Lives.IsFilled)
            Inventory.Instance.Award(Data.eventCurrencyCost, checkStorage: false,
                new TransactionInfo(TransactionSource.MiniGameAwardLife, 1, AnalyticsGuidJson));
        await AddScore(response.LevelScoreWithStreak, response);
    }

    /// <summary>Returns whether the player has more lives than the maximum up to which they refill.</summary>
    public bool IsEventCurrencyOverLimit() => Lives.Count > Lives.GetLimit();

    /// <summary>Returns whether the player could continue a lost game for a rewarded video now.</summary>
    public bool IsDefeatAdvertisementAvailable() => !IsFreeRedeem && Data.redeemAdvData is { } video && !video.GetRequirement()
        && (Advertisement.InstanceReadonly.GetProgress(video)?.IsAvailable ?? true);

    /// <summary>Chooses a random award for each stage from the stage's <see cref="EventAwardBlock"/>. Awards repeat only if the block has too few.</summary>
    public void CalculateAwards()
    {
        var left = Data.awardData.awardBlocks.Select(block => Enumerable.Range(0, block.awards.Length).ToList()).ToArray();
        CalculatedAwards.Clear();
        foreach (var award in Data.awardData.personalAwards)
        {
            var pool = left[award.blockIndex];
            int drawn = 0;
            if (pool.Count > 0)
            {
                int index = RNG.Instance.To(pool.Count);
                drawn = pool[index];
                pool.RemoveAt(index);
            }
            CalculatedAwards.Add(GetAward(award, drawn));
        }
    }

    internal override void Repair()
    {
        base.Repair();
        CalculatedAwards ??= [];
        var stages = Data.awardData.personalAwards;
        for (int i = 0; i < stages.Length; i++)
            if (i == CalculatedAwards.Count) // The stage was added to the configuration later.
                CalculatedAwards.Add(GetAward(stages[i], 0));
            else if (DroppedContent.IsIn([CalculatedAwards[i]]))
                CalculatedAwards[i] = GetAward(stages[i], 0);
    }

    EventCostItemAmount Lives => Inventory.InstanceReadonly.eventCostItems[Data.eventCurrencyCost.eventCostItem!]!;

    int AddRounds(int score) => AwardData.useChain ? WalletMath.Add(score, WalletMath.Multiply(AwardsIteration, AwardData.TotalAwardsScore)) : score;

    void BreakStreak()
    {
        PreviousStreak = StreakCount;
        StreakCount = 0;
    }

    ItemStack GetAward(EventPersonalAward award, int index)
    {
        var stack = Data.awardData.awardBlocks[award.blockIndex].awards[index];
        if (award.amountFromBlock)
            stack.amount = award.amount;
        return stack;
    }
}
