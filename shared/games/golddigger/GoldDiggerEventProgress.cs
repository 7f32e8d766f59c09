using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>
/// Progress with a dig. Each place costs a shovel and holds something, drawn from the field's pools in their order. Whoever
/// has found enough keys gets the great find, and may go on to the next field.
/// </summary>
public sealed partial class GoldDiggerEventProgress : ScheduledEventPromoProgress<GoldDiggerEventData>, IEventWithShopProgress,
    IEventAccumulatableCurrencyProgress, IEventWithMainRewardProgress
{
    /// <summary>The great finds of this run: positions among all that the event has, 0 for the one that never ends.</summary>
    public int[] mainRewardsIndexes { get; internal set; } = [];

    public int openedCellsThisField { get; internal set; }

    /// <summary>After so many places the field's great find was taken; 0 before that.</summary>
    public int mainRewardReceivedMove { get; internal set; }

    /// <summary>-1 before the first.</summary>
    public int currentPoolIndex { get; internal set; }

    /// <summary>Fields before this one.</summary>
    public int fieldResetCount { get; internal set; }

    public int openedCellsAllFields { get; internal set; }

    /// <summary>Its great find was taken.</summary>
    public bool finishedField { get; internal set; }

    /// <summary>What the current pool still holds, the next one first.</summary>
    public List<int> rewardsPool { get; internal set; } = [];

    /// <summary>What was left was exchanged.</summary>
    public bool isFinished { get; internal set; }

    public GoldDiggerFieldProgress field { get; internal set; } = new();

    public EventShopProgress<GoldDiggerEventData> eventShop { get; internal set; } = null!;

    public EventLifeShopProgress eventLifeShop { get; internal set; } = new();

    /// <summary>Positions in <see cref="mainRewardsIndexes"/>.</summary>
    public OrderedHashSet<int> receivedMainRewards { get; internal set; } = new();

    public bool NeedFinalize => EndTime.Passed && !isFinished;

    public override bool CanComplete => EndTime.Passed && isFinished;

    public int AllRewardsCount => Data.field.AllRewardsCount;

    public bool HasClosedCells => @field.HasClosedCells(Data.field);

    public bool HasNextPool => currentPoolIndex < Data.field.pools.Length - 1;

    public bool CanActivateNextField => finishedField && HasAvailableMainRewards;

    public IEventShopProgress EventShop => eventShop;

    public ItemId[] ShopCalculatedItems => eventShop.shopCalculatedItems;

    public TransactionInfo ShopTransactionInfo => new(TransactionSource.MiniGameMarket, Data.itemId, openedCellsThisField, AnalyticsGuidJson);

    public bool CanCollectCurrency => eventLifeShop.CanCollect(Data.CurrencyShopData);

    public Timestamp AccumulationTime => eventLifeShop.AccumulationTime(Data.CurrencyShopData);

    public override void OnCreate()
    {
        base.OnCreate();
        ResetAll(isNew: true);
        CalculateMainRewards();
        isFinished = false;
    }

    public override void OnAddedInModule()
    {
        base.OnAddedInModule();
        EventWithCostHelper.OnAddedProgressInModule(Data, this);
        if (Data.mainReward.Currency.isResetOnStart)
            Inventory.Instance.SpendAll(Data.mainReward.Currency.CurrencyStack, TransactionSource.MiniGameClearLife);
        eventShop.ResetShopCurrencies(force: false);
    }

    public override void Complete(PromoCompleteMode mode)
    {
        if (mode == PromoCompleteMode.Completed && !isFinished)
            RequestBase.Fail("First finalize event");
        base.Complete(mode);
    }

    public bool CanOpenCell(int x, int y) => field.CanOpenCell(Data.field, x, y);

    public GoldDiggerFieldProgress.CellState GetCellState(int x, int y) => field.GetCellState(Data.field, x, y);

    public (int Lines, int Corners) GetNeighborsMask(int x, int y) => field.GetNeighborsMask(Data.field, x, y);

    /// <summary>Digs a place.</summary>
    public CellReward OpenCell(int x, int y)
    {
        openedCellsAllFields++;
        string details = JsonSerializer.Serialize(new { position = $"{x},{y}", step_id = fieldResetCount, reward_pool = currentPoolIndex, minievent_guid = AnalyticsGuid });
        var info = new TransactionInfo(TransactionSource.GoldDiggerReward, openedCellsAllFields, details);
        Inventory.Instance.Spend(Data.eventCurrencyCost, info);
        field.OpenCell(Data.field, x, y);
        return GetReward(info);
    }

    public void ActivateNextField()
    {
        if (!CanActivateNextField)
            RequestBase.Fail("Can't activate next field");
        TrackField();
        ResetField();
    }

    /// <summary>Exchanges what is left when the event is over.</summary>
    public void Finalize(Promotions.GoldDiggerFinalizeResponse response)
    {
        if (!NeedFinalize)
            RequestBase.Fail($"Event {Data.itemIdAsString} dont need finalize");
        response.conversionInfo = Data.ConvertCurrencies(new TransactionInfo(TransactionSource.GoldDiggerConverting, openedCellsThisField, AnalyticsGuidJson));
        isFinished = true;
    }

    /// <summary>The gift of shovels.</summary>
    public void CollectCurrency()
    {
        int amount = eventLifeShop.Collect(Data.CurrencyShopData);
        Inventory.Instance.Award(Data.GetEventCurrencyCost(amount), checkStorage: false,
            new TransactionInfo(TransactionSource.MiniGameLifeAccumulate, customLocation: LocationType.Main, details: AnalyticsGuidJson));
    }

    /// <summary>For developers: the run begins anew, with the same great finds.</summary>
    public void ResetProgress()
    {
        Inventory.Instance.SpendAll(Data.mainReward.Currency.CurrencyStack, TransactionSource.MiniGameClearLife);
        eventShop.ResetShopCurrencies(force: true);
        ResetAll(isNew: false);
    }

    /// <summary>What was found in this field, and how much of it there is.</summary>
    public IEnumerable<(ItemStack Received, int Total)> GetRewardsCount()
    {
        for (int i = 0; i < Data.field.pools.Length; i++)
        {
            var entries = Data.field.pools[i].rewards;
            for (int j = 0; j < entries.Length; j++)
            {
                int left = i < currentPoolIndex ? 0 : i > currentPoolIndex ? entries[j].repeat : rewardsPool.Count(drawn => drawn == j);
                yield return (entries[j].item.WithAmount(entries[j].item.amount * (entries[j].repeat - left)), entries[j].item.amount * entries[j].repeat);
            }
        }
    }

    internal override void Repair()
    {
        base.Repair();
        // The finds may have become fewer.
        mainRewardsIndexes = [.. (mainRewardsIndexes ?? []).Select(index => GetMainReward(index) is null ? 0 : index)];
        rewardsPool ??= [];
        // Else nothing could be dug any more.
        if (rewardsPool.Count > 0 && (Data.field.pools.ElementAtOrDefault(currentPoolIndex) is not { } pool || rewardsPool.Exists(drawn => drawn < 0 || drawn >= pool.rewards.Length)))
        {
            rewardsPool.Clear();
            currentPoolIndex = -1;
        }
        field ??= new(Data.field);
        eventLifeShop ??= new(Data.freeScoopNoCooldownCount);
        receivedMainRewards ??= new();
        eventShop ??= CreateShop();
        eventShop.Repair();
    }

    void ResetAll(bool isNew)
    {
        if (!isNew)
            TrackField();
        ResetField();
        receivedMainRewards.Clear();
        eventShop = CreateShop();
        eventLifeShop = new(Data.freeScoopNoCooldownCount);
        // The first field isn't one begun anew.
        (fieldResetCount, openedCellsAllFields) = (0, 0);
    }

    /// <summary>The player leaves the field.</summary>
    void TrackField() =>
        AnalyticsEvent.GoldDiggerResetField(fieldResetCount + 1, openedCellsThisField, mainRewardReceivedMove, AnalyticsGuidJson).ServerTrack();

    EventShopProgress<GoldDiggerEventData> CreateShop() => EventShopProgress<GoldDiggerEventData>.Create(Data, GoldDiggerEventResult.ShopItemsInfo);

    void ResetField()
    {
        fieldResetCount++;
        finishedField = false;
        (openedCellsThisField, mainRewardReceivedMove, currentPoolIndex) = (0, 0, -1);
        CreateNextPool();
        field = new(Data.field);
    }

    CellReward GetReward(TransactionInfo info)
    {
        if (rewardsPool.Count == 0 && !CreateNextPool() && !BeginPoolsAnew())
            RequestBase.Fail("Cannot create next rewards pool");
        int drawn = rewardsPool[0];
        rewardsPool.RemoveAt(0);
        openedCellsThisField++;
        var stack = Data.field.pools[currentPoolIndex].rewards[drawn].item;
        ItemStack[] found = GameData.As<DropTable>(stack.itemId) is { } chest ? [.. chest.Drop()] : [stack];
        Inventory.Instance.Award(found, checkStorage: false, info);
        return Data.mainReward.AutoCollect && TryGetMainReward(Enumerable.Range(0, mainRewardsIndexes.Length).FirstOrDefault(IsAvailableReward, -1), out var great)
            ? new(great.exists ? [great] : [], drawn, isMainReward: true)
            : new(found, drawn, isMainReward: false);
    }

    /// <summary>Pools without anything in them are passed over.</summary>
    bool CreateNextPool()
    {
        while (HasNextPool)
        {
            currentPoolIndex = Math.Max(0, currentPoolIndex + 1);
            rewardsPool = Data.field.pools[currentPoolIndex].GetPool();
            if (rewardsPool.Count > 0)
                return true;
        }
        return false;
    }

    /// <summary>The content has given the field more places since the first ones were dug.</summary>
    bool BeginPoolsAnew()
    {
        currentPoolIndex = -1;
        return CreateNextPool();
    }

    /// <summary>What lay below a place.</summary>
    public readonly struct CellReward(ItemStack[] reward, int simpleRewardIndex, bool isMainReward)
    {
        public readonly ItemStack[] reward = reward;

        /// <summary>In the current pool.</summary>
        public readonly int simpleRewardIndex = simpleRewardIndex;

        /// <summary>With it the great find was reached, and <see cref="reward"/> is that.</summary>
        public readonly bool isMainReward = isMainReward;
    }
}
