using System.Text.Json;
using Corvane.Modules;
using static Corvane.BlastEventLevelPoolData;

namespace Corvane;

/// <summary>The player's progress in an event with the tile puzzle.</summary>
/// <remarks>
/// After the first levels, each level comes from one of several pools. The more rounds the player has won in a row, the harder
/// the levels can become.
/// </remarks>
public sealed class BlastEventPromoProgress : TLEEventPromoProgress
{
    /// <summary>The board of the first tutorial, as [column, row]. The numbers mean the same as in <see cref="BlastLevel.CreateTutorialField"/>.</summary>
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

    /// <summary>Whether the player can still continue a lost round for free. That is possible once per event.</summary>
    public bool canUseFreeRedeem { get; internal set; }

    public EnumIntCollection<Complexity, EventBlastLevelPool> pool { get; internal set; } = new();

    public new BlastEventData Data => (BlastEventData)base.Data;

    /// <summary>The bonus points that the remaining moves would bring now.</summary>
    public int MovesScore => Math.Min(WalletMath.Multiply(blastLevel!.moves, Data.bonusScorePerMove), Data.maxMovesBonusScore);

    public IEnumerable<BlastExpendableItemData> AvailableExpendables => Data.GetAvailableExpendables(CurrentLevelIndex);

    /// <summary>Whether the progress needs a repair, for example because the current level was removed from the configuration.</summary>
    internal override bool NeedValidate => base.NeedValidate || (blastLevel?.NeedValidate() ?? Data.startLevels.Length > 0);

    /// <summary>Whether an interrupted round must be counted as lost. False if all goals of the round were already reached.</summary>
    protected override bool NeedValidateProgress =>
        blastLevel is not { IsWon: true } && (base.NeedValidateProgress || TriesCount >= 1 && Data.changeLevelOnFail);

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

    public override void SkipFail(int passedPercentage, int count)
    {
        if (EndTime.Passed) // The player couldn't use the moves after the event's end.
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

    /// <summary>Returns the current level.</summary>
    /// <exception cref="AssertionException">There is no level.</exception>
    internal EventBlastLevel GetLevel() => blastLevel ?? throw new AssertionException("No level");

    internal override void Repair()
    {
        base.Repair();
        pool ??= new();
        CurrentLevelIndex = Math.Max(CurrentLevelIndex, 0);
        if (blastLevel?.Repair() == false)
            blastLevel = null;
    }

    /// <summary>Prepares a level for the player's next round.</summary>
    /// <param name="level">The level's record.</param>
    /// <param name="complexity">The index of the pool from which the level comes, or <see cref="EventBlastLevel.NoComplexity"/>.</param>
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

    /// <summary>Returns the indices of the next levels in a pool. An empty pool is refilled with all its levels in random order.</summary>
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
