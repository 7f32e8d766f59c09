using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an event with digging.</summary>
/// <remarks>
/// <para>Digging a cell costs a shovel and gives a reward from the field's pools. Some of these rewards are keys. With enough keys, the
/// player gets the field's main reward, and can go on to the next field. When the event has ended, <see cref="Finalize"/> exchanges what is left.</para>
/// <para>This file contains the stored state, and the course of the event from its start to its end. The files Pools and Shops contain the rules for the
/// rewards below the cells and for the event's shops. MainRewardOffer chooses the run's main rewards, MainRewards lets the player buy them, and AutoCollect
/// does this automatically.</para>
/// </remarks>
public sealed partial class GoldDiggerEventProgress : ScheduledEventPromoProgress<GoldDiggerEventData>, IEventWithShopProgress,
    IEventAccumulatableCurrencyProgress, IEventWithMainRewardProgress
{
    // Profiles store the following members in the order of the code, so they aren't sorted by topic. New ones can be anywhere, because they are read
    // by name. The topics are:
    // - The current field: field, openedCellsThisField, finishedField, mainRewardReceivedMove, currentPoolIndex and rewardsPool. ResetField starts a new one.
    // - The whole run: mainRewardsIndexes, receivedMainRewards, fieldResetCount, openedCellsAllFields, both shops, and isFinished.

    /// <summary>The main rewards of this run, as indices in <see cref="EventMainRewardData.AllRewards"/>. 0 is the default reward.</summary>
    public int[] mainRewardsIndexes { get; internal set; } = [];

    /// <summary>The number of cells that the player has opened in the current field, which is also the number of rewards found there.</summary>
    public int openedCellsThisField { get; internal set; }

    /// <summary>The value of <see cref="openedCellsThisField"/> when the player received the field's main reward. 0 before that. For analytics.</summary>
    public int mainRewardReceivedMove { get; internal set; }

    /// <summary>The index of the pool from which the next rewards come. -1 if the next reward will open the first pool.</summary>
    public int currentPoolIndex { get; internal set; }

    /// <summary>The number of fields in this run before the current one.</summary>
    public int fieldResetCount { get; internal set; }

    /// <summary>The number of cells that the player has opened in this run. For analytics.</summary>
    public int openedCellsAllFields { get; internal set; }

    /// <summary>Whether the player has received the main reward of the current field.</summary>
    public bool finishedField { get; internal set; }

    /// <summary>The indices of the rewards that are left in the current pool, in the order in which the player will find them.</summary>
    public List<int> rewardsPool { get; internal set; } = [];

    /// <summary>Whether the event has ended and the player's remaining event currencies were exchanged for rewards.</summary>
    public bool isFinished { get; internal set; }

    public GoldDiggerFieldProgress field { get; internal set; } = new();

    public EventShopProgress<GoldDiggerEventData> eventShop { get; internal set; } = null!;

    public EventLifeShopProgress eventLifeShop { get; internal set; } = new();

    /// <summary>The main rewards that the player has received, as indices in <see cref="mainRewardsIndexes"/>.</summary>
    public OrderedHashSet<int> receivedMainRewards { get; internal set; } = new();

    public bool NeedFinalize => EndTime.Passed && !isFinished;

    public override bool CanComplete => EndTime.Passed && isFinished;

    public int AllRewardsCount => Data.field.AllRewardsCount;

    public bool HasClosedCells => this.field.HasClosedCells(Data.field); // Inside properties, field alone is a keyword.

    public bool CanActivateNextField => finishedField && HasAvailableMainRewards;

    public override void OnCreate()
    {
        base.OnCreate();
        ResetAll();
        CalculateMainRewards();
    }

    /// <summary>Gives the player the first shovels. Takes away the event's currencies that are left from an earlier run and can't be kept.</summary>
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

    /// <summary>Digs a cell and gives the player the reward below it.</summary>
    public CellReward OpenCell(int x, int y)
    {
        // Analytics expect the number of cells including this one, but the pool from before the dig. GetReward may go on to the next pool.
        openedCellsAllFields++;
        var info = DescribeDig(x, y);
        Inventory.Instance.Spend(Data.eventCurrencyCost, info);
        field.OpenCell(Data.field, x, y);
        return GetReward(info);
    }

    /// <summary>Leaves the current field, whose main reward the player has received, and creates the next one.</summary>
    public void ActivateNextField()
    {
        if (!CanActivateNextField)
            RequestBase.Fail("Can't activate next field");
        TrackField();
        fieldResetCount++;
        ResetField();
    }

    /// <summary>Exchanges the player's remaining event currencies for rewards. Allowed only after the event's end.</summary>
    public void Finalize(Promotions.GoldDiggerFinalizeResponse response)
    {
        if (!NeedFinalize)
            RequestBase.Fail($"Event {Data.itemIdAsString} dont need finalize");
        response.conversionInfo = Data.ConvertCurrencies(new TransactionInfo(TransactionSource.GoldDiggerConverting, openedCellsThisField, AnalyticsGuidJson));
        isFinished = true;
    }

    /// <summary>Starts the run again with the same main rewards. For developers.</summary>
    public void ResetProgress()
    {
        Inventory.Instance.SpendAll(Data.mainReward.Currency.CurrencyStack, TransactionSource.MiniGameClearLife);
        eventShop.ResetShopCurrencies(force: true);
        TrackField();
        ResetAll();
    }

    internal override void Repair()
    {
        base.Repair();
        RepairMainRewards();
        RepairPool();
        field ??= new(Data.field);
        eventLifeShop ??= new(Data.freeScoopNoCooldownCount);
        receivedMainRewards ??= new();
        eventShop ??= CreateShop();
        eventShop.Repair();
    }

    /// <summary>Starts with the first field, and resets everything except the choice of main rewards and <see cref="isFinished"/>.</summary>
    void ResetAll()
    {
        ResetField();
        receivedMainRewards.Clear();
        eventShop = CreateShop();
        eventLifeShop = new(Data.freeScoopNoCooldownCount);
        fieldResetCount = 0;
        openedCellsAllFields = 0;
    }

    /// <summary>Describes the digging of a cell for analytics.</summary>
    TransactionInfo DescribeDig(int x, int y)
    {
        string details = JsonSerializer.Serialize(new
        {
            position = $"{x},{y}",
            step_id = fieldResetCount,
            reward_pool = currentPoolIndex,
            minievent_guid = AnalyticsGuid
        });
        return new(TransactionSource.GoldDiggerReward, openedCellsAllFields, details);
    }

    /// <summary>Sends the analytics event that the player leaves the current field.</summary>
    void TrackField() =>
        AnalyticsEvent.GoldDiggerResetField(fieldResetCount + 1, openedCellsThisField, mainRewardReceivedMove, AnalyticsGuidJson).ServerTrack();

    /// <summary>Starts a field: closes all cells, and refills the pools of rewards.</summary>
    void ResetField()
    {
        finishedField = false;
        openedCellsThisField = 0;
        mainRewardReceivedMove = 0;
        RestartPools();
        field = new(Data.field);
    }
}
