using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an event with digging.</summary>
/// <remarks>
/// <para>Digging a cell costs a shovel and gives a reward from the field's pools. Some of these rewards are keys. With enough keys, the
/// player gets the field's main reward, and can go on to the next field.</para>
/// <para>When the event's time is up, the client requests <see cref="Finalize"/>, which exchanges what is left and sets <see cref="isFinished"/>. Then the
/// run is completed: a <see cref="GoldDiggerEventResult"/> replaces this progress in the profile.</para>
/// <para>This file contains the stored state, and the start and end of a run. The others are about the digging (Field), the rewards below the cells (Pools),
/// the event's shops (Shops), and the main rewards: how they are chosen (MainRewardOffer) and sold (MainRewards), also automatically (AutoCollect).</para>
/// </remarks>
public sealed partial class GoldDiggerEventProgress : ScheduledEventPromoProgress<GoldDiggerEventData>, IEventWithShopProgress,
    IEventAccumulatableCurrencyProgress, IEventWithMainRewardProgress
{
    // Profiles store these members in the order of the code, so they can't be sorted by topic. New ones can be anywhere, because they are read by name.
    // ResetField resets those that are about the current field. All others are about the whole run of the event.

    /// <summary>The main rewards of this run, as indices in <see cref="EventMainRewardData.AllRewards"/>. 0 is the default reward.</summary>
    public int[] mainRewardsIndexes { get; internal set; } = [];

    /// <summary>The number of cells that the player has opened in the current field, which is also the number of rewards found there.</summary>
    public int openedCellsThisField { get; internal set; }

    /// <summary>The value of <see cref="openedCellsThisField"/> when the player received the field's main reward. 0 before that. For analytics.</summary>
    public int mainRewardReceivedMove { get; internal set; }

    /// <summary>The index of the pool from which the next rewards of the current field come. -1 if the next reward will open the first pool.</summary>
    public int currentPoolIndex { get; internal set; }

    /// <summary>The number of fields in this run before the current one.</summary>
    public int fieldResetCount { get; internal set; }

    /// <summary>The number of cells that the player has opened in this run. For analytics.</summary>
    public int openedCellsAllFields { get; internal set; }

    /// <summary>Whether the player has received the main reward of the current field.</summary>
    public bool finishedField { get; internal set; }

    /// <summary>The indices of the rewards that are left in the field's current pool, in the order in which the player will find them.</summary>
    public List<int> rewardsPool { get; internal set; } = [];

    /// <summary>Whether the event has ended and the player's remaining event currencies were exchanged for rewards.</summary>
    public bool isFinished { get; internal set; }

    /// <summary>The cells that the player has opened in the current field.</summary>
    public GoldDiggerFieldProgress field { get; internal set; } = new();

    /// <summary>The event's shop for items: what it sells in this run, and what the player has bought.</summary>
    public EventShopProgress<GoldDiggerEventData> eventShop { get; internal set; } = null!;

    /// <summary>The free shovels: how often the player has collected some, and since when the player has waited for the next ones.</summary>
    public EventLifeShopProgress eventLifeShop { get; internal set; } = new();

    /// <summary>The main rewards that the player has received, as indices in <see cref="mainRewardsIndexes"/>.</summary>
    public OrderedHashSet<int> receivedMainRewards { get; internal set; } = new();

    public bool NeedFinalize => EndTime.Passed && !isFinished;

    public override bool CanComplete => EndTime.Passed && isFinished;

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

    /// <summary>Exchanges the player's remaining event currencies for rewards. Allowed only after the event's end.</summary>
    public void Finalize(Promotions.GoldDiggerFinalizeResponse response)
    {
        if (!NeedFinalize)
            RequestBase.Fail($"Event {Data.itemIdAsString} dont need finalize");
        response.conversionInfo = Data.ConvertCurrencies(new TransactionInfo(TransactionSource.GoldDiggerConverting, openedCellsThisField, AnalyticsGuidJson));
        isFinished = true;
    }

    /// <summary>Takes away all keys and shop currencies, and starts the run again with the same main rewards. Called by a cheat.</summary>
    public void ResetProgress()
    {
        Inventory.Instance.SpendAll(Data.mainReward.Currency.CurrencyStack, TransactionSource.MiniGameClearLife);
        eventShop.ResetShopCurrencies(force: true);
        TrackField(); // Before the reset, because analytics get the numbers of the current field.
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

    /// <summary>Starts with the first field. Resets all members of this class except <see cref="mainRewardsIndexes"/> and <see cref="isFinished"/>.</summary>
    void ResetAll()
    {
        ResetField(); // The cells, the pools of rewards, and what is counted for each field.
        receivedMainRewards.Clear();
        eventShop = CreateShop();
        eventLifeShop = new(Data.freeScoopNoCooldownCount);
        fieldResetCount = 0;
        openedCellsAllFields = 0;
    }
}
