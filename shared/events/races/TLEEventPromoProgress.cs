using Corvane.Modules;

namespace Corvane;

/// <summary>
/// Progress with an event of games. Every game costs a life, which the winner gets back; games won in a row score
/// double. Each kind of game adds its levels, and how a lost one is continued.
/// </summary>
public abstract partial class TLEEventPromoProgress : ScheduledEventPromoProgress<TLEEventData>, IEventStageAwardsProgress, ISummarizedProgress,
    IProfileSaveHandler
{
    /// <summary>What the stages of this round give.</summary>
    public List<ItemStack> CalculatedAwards { get; internal set; } = [];

    public int LastAwardScore { get; internal set; }

    /// <summary>The streak before it last changed, for screens.</summary>
    public int PreviousStreak { get; internal set; }

    /// <summary>Rounds of stages that are over.</summary>
    public int AwardsIteration { get; internal set; }

    /// <summary>Games won in a row.</summary>
    public int StreakCount { get; internal set; }

    /// <summary>None until the score has reached the first stage.</summary>
    public string? Leaderboard { get; internal set; }

    public bool LastGameWon => StreakCount > 0;

    /// <summary>The next continuation costs nothing.</summary>
    public bool IsFreeRedeem => GetRedeemIndex() < 0;

    /// <summary>The score of all rounds.</summary>
    public int ScoreWithIterations => AddRounds(Score);

    public int LastScoreWithIterations => AddRounds(LastAwardScore);

    public EventStageAwardData AwardData => Data.awardData;

    internal override bool NeedValidate => NeedValidateProgress;

    /// <summary>A game was begun that decides about a streak.</summary>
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

    /// <summary>Continuations of this game that were paid with a video.</summary>
    public abstract int GetAdsRedeemIndex();

    /// <summary>The price of the next continuation; below 0 while one is free.</summary>
    public abstract int GetRedeemIndex();

    /// <summary>A new game begins.</summary>
    public abstract void ResetRedeemIndex();

    /// <summary>Pays for the continuation of a lost game.</summary>
    public abstract void SkipFail(int passedPercentage, int count);

    /// <summary>Continues a lost game after a video.</summary>
    public abstract void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details);

    public virtual void OnLevelFail(int levelIndex)
    {
    }

    /// <param name="gameScore">What was reached.</param>
    /// <param name="gameStreak">Games won before it.</param>
    /// <returns>The score without and with what the streak adds.</returns>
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

    /// <summary>The connection was lost during a game: it counts as lost as well.</summary>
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

    /// <param name="gameScore">What was reached.</param>
    /// <param name="levelIndex">The level that was played.</param>
    /// <param name="result">How it ended.</param>
    /// <param name="canRestoreExtraLife">The life comes back even if there are as many as there can be.</param>
    /// <param name="response">Tells of scores and awards.</param>
    public async Task FinishMinigame(int gameScore, int levelIndex, Promotions.CompleteMinigame.Result result, bool canRestoreExtraLife,
        Promotions.CompleteMinigameResponse response)
    {
        response.LastScore = Score;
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

    /// <summary>The player has more lives than can grow.</summary>
    public bool IsEventCurrencyOverLimit() => Lives.Count > Lives.GetLimit();

    /// <summary>A lost game can be continued with a video now.</summary>
    public bool IsDefeatAdvertisementAvailable() => !IsFreeRedeem && Data.redeemAdvData is { } video && !video.GetRequirement()
        && (Advertisement.InstanceReadonly.GetProgress(video)?.IsAvailable ?? true);

    /// <summary>Each stage gets something of its block, and as long as possible something else than the ones before.</summary>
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
                int place = RNG.Instance.To(pool.Count);
                drawn = pool[place];
                pool.RemoveAt(place);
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
            if (i == CalculatedAwards.Count) // The stage is new.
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
