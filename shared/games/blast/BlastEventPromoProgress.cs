using System.Text.Json;
using Corvane.Modules;
using static Corvane.BlastEventLevelPoolData;

namespace Corvane;

/// <summary>
/// Progress with an event of the tile puzzle. After the first levels each one comes from one of the pools: the more rounds
/// were won in a row, the harder it may be.
/// </summary>
public sealed class BlastEventPromoProgress : TLEEventPromoProgress
{
    /// <summary>The board of the first lesson, by column and row.</summary>
    static readonly int[,] TutorialField =
    {
        { 3, 1, 3, 1, 0 },
        { 3, 2, 3, 2, 0 },
        { 2, 3, 1, 0, 0 },
        { 0, 0, 0, 0, 0 },
        { 0, 0, 0, 0, 0 },
    };

    /// <summary>None when the event has no levels.</summary>
    public EventBlastLevel? blastLevel { get; internal set; }

    /// <summary>Once in an event a lost round goes on for nothing.</summary>
    public bool canUseFreeRedeem { get; internal set; }

    public EnumIntCollection<Complexity, EventBlastLevelPool> pool { get; internal set; } = new();

    public new BlastEventData Data => (BlastEventData)base.Data;

    /// <summary>What the moves that are left would add to the score now.</summary>
    public int MovesScore => Math.Min(WalletMath.Multiply(blastLevel!.moves, Data.bonusScorePerMove), Data.maxMovesBonusScore);

    public IEnumerable<BlastExpendableItemData> AvailableExpendables => Data.GetAvailableExpendables(CurrentLevelIndex);

    /// <remarks>The level is also missing when the content has lost it.</remarks>
    internal override bool NeedValidate => base.NeedValidate || (blastLevel?.NeedValidate() ?? Data.startLevels.Length > 0);

    /// <summary>Whoever leaves a round has lost it, unless all was sorted by then.</summary>
    protected override bool NeedValidateProgress => blastLevel is not { IsWon: true } && (base.NeedValidateProgress || TriesCount >= 1 && Data.changeLevelOnFail);

    public override void OnCreate()
    {
        base.OnCreate();
        canUseFreeRedeem = true;
        for (int i = 0; i < PoolSettings.Length; i++)
            pool[(Complexity)i] = new() { levels = [.. PoolSettings[i].GetPositions()] };
        foreach (var expendable in Data.expendables)
            if (expendable.item is { } item && !Tutorial.InstanceReadonly.IsFinished(item.TutorialId))
                Inventory.Instance.GuaranteedEnough([ItemStack.BlastExpendable(item, item.startAmount)],
                    new TransactionInfo(TransactionSource.TutorialAddResource, (int)item.TutorialId));
        CreateLevel();
    }

    public override void Validate(bool reconnecting)
    {
        if (reconnecting)
            return;
        if (NeedValidateProgress)
        {
            base.Validate(reconnecting);
            OnLevelFail(CurrentLevelIndex);
        }
        if (blastLevel == null)
            CreateLevel();
        if (blastLevel == null)
            return;
        blastLevel.hasFreeRedeemOnStart = canUseFreeRedeem;
        if (blastLevel.NeedValidate())
            blastLevel.Validate();
    }

    public override void SetLevel(int index)
    {
        base.SetLevel(index);
        CreateLevel();
    }

    public override int GetAdsRedeemIndex() => blastLevel?.AdsRedeemIndex ?? 0;

    public override int GetRedeemIndex() => blastLevel?.RedeemIndex ?? 0;

    public override void ResetRedeemIndex()
    {
        if (blastLevel == null)
            return;
        blastLevel.buyMoves = 0;
        blastLevel.AdsRedeemIndex = 0;
    }

    public override void StartMinigame(Promotions.StartMinigameResponse response)
    {
        var level = GetLevel();
        base.StartMinigame(response);
        response.LevelDetails = level.GetComplexityName();
        level.hasFreeRedeemOnStart = canUseFreeRedeem;
        level.Start(Tutorial.InstanceReadonly.IsFinished(TutorialId.BlastEventStart) ? null : level.CreateTutorialField(TutorialField));
    }

    public override void OnLevelFail(int levelIndex)
    {
        if (Data.changeLevelOnFail)
        {
            TriesCount = 0;
            SetLevel(WalletMath.Add(levelIndex, 1));
        }
        else if (blastLevel != null)
            blastLevel.hasFreeRedeemOnStart = canUseFreeRedeem;
    }

    /// <summary>The moves that are left count, too, and the streak multiplies all.</summary>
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

    /// <param name="passedPercentage">Levels of this game have no length.</param>
    /// <param name="count">Which price the player was shown.</param>
    public override void SkipFail(int passedPercentage, int count)
    {
        if (EndTime.Passed) // No move could be made any more.
            RequestBase.Fail($"Event {Data} has already done");
        var level = GetLevel();
        if (IsFreeRedeem)
        {
            level.AddMoves(level.MovesBuyAmount, addCount: true);
            canUseFreeRedeem = false;
            Track(GetTransactionInfo(TransactionSource.MiniGameFreeSkipFail));
        }
        else if (count >= GetRedeemIndex() && Data.redeemData.Length > 0)
            level.BuyMoves(level.GetMovesCost(count), GetTransactionInfo(TransactionSource.MiniGameBuySkipFail));
        else
            throw new AssertionException("Invalid promo redeem count");
    }

    public override void AdvertisementSkipFail(AnalyticsEvent.DetailsContainer details)
    {
        var level = GetLevel();
        level.AddMovesForAds();
        details.AddData("level_index", FormattableString.Invariant($"{CurrentLevelIndex}"));
        Track(new(TransactionSource.MiniGameSkipFailAds, level.data.itemId, StreakCount, details.ToString()));
    }

    /// <summary>The level of a request.</summary>
    /// <exception cref="AssertionException">There is none.</exception>
    internal EventBlastLevel GetLevel() => blastLevel ?? throw new AssertionException("No level");

    internal override void Repair()
    {
        base.Repair();
        pool ??= new();
        CurrentLevelIndex = Math.Max(CurrentLevelIndex, 0);
        if (blastLevel?.Repair() == false)
            blastLevel = null;
    }

    /// <summary>Makes a level ready to be played.</summary>
    /// <param name="level">What is played.</param>
    /// <param name="complexity">The pool that it came from, if any.</param>
    internal void CreateLevel(BlastLevelData level, int complexity)
    {
        blastLevel = BlastLevel.Create<EventBlastLevel>(level);
        blastLevel.eventData = dataId;
        blastLevel.levelScore = PoolSettings.ElementAtOrDefault(complexity)?.levelScore ?? Data.defaultLevelScore;
        blastLevel.complexity = complexity;
        blastLevel.hasFreeRedeemOnStart = canUseFreeRedeem;
    }

    LevelPoolSettings[] PoolSettings => Data.levelPoolData.ToVariant()?.levelPoolSettings ?? [];

    static void Track(TransactionInfo info) => AnalyticsEvent.Transaction(ItemStack.None, info, 0, TransactionType.Outcome).ServerTrack();

    TransactionInfo GetTransactionInfo(TransactionSource source) =>
        new(source, blastLevel!.data.itemId, StreakCount, JsonSerializer.Serialize(new { minievent_guid = AnalyticsGuid, level_number = CurrentLevelIndex }));

    void CreateLevel()
    {
        var next = CurrentLevelIndex < Data.startLevels.Length
            ? (level: Data.startLevels[CurrentLevelIndex].ToVariant(), complexity: EventBlastLevel.NoComplexity)
            : TakeFromPools(spentCash: blastLevel is { buyMoves: > 0 });
        if (next.level == null)
            blastLevel = null;
        else
            CreateLevel(next.level, next.complexity);
    }

    (BlastLevelData? level, int complexity) TakeFromPools(bool spentCash)
    {
        var candidates = new List<WeightedItem<int>>();
        for (int i = 0; i < PoolSettings.Length; i++)
            if (GetPool(i).Count > 0)
                candidates.Add(new() { item = i, weight = PoolSettings[i].GetWeight(StreakCount, spentCash) });
        if (candidates.Count == 0)
            return default;

        int sumWeight = 0;
        int complexity = candidates.SelectItem(ref sumWeight);
        var positions = GetPool(complexity);
        int next = positions[0];
        positions.RemoveAt(0);
        return (PoolSettings[complexity].levels[next].LevelData, complexity);
    }

    /// <summary>The levels to come. When all were played, they come in another order.</summary>
    List<int> GetPool(int complexity)
    {
        var settings = PoolSettings[complexity];
        var entry = pool[(Complexity)complexity, readOnly: false] ?? (pool[(Complexity)complexity] = new());
        entry.levels.RemoveAll(position => position < 0 || position >= settings.levels.Length);
        if (entry.levels.Count == 0)
        {
            entry.levels.AddRange(settings.GetPositions());
            entry.levels.Shuffle();
        }
        return entry.levels;
    }
}
