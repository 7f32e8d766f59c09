using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an event that takes place on an expedition. The expedition starts and ends with the event.</summary>
/// <remarks>
/// Quests and obstacles of the expedition bring points, and points bring awards in stages. When the event's time is up, <see cref="Finalize"/> ends the
/// expedition and gives the remaining awards. Only then can the event be completed.
/// </remarks>
public sealed partial class ExpeditionEventPromoProgress : ScheduledEventPromoProgress<ExpeditionEventData>, IExpeditionEventProgress,
    IEventAccumulatableCurrencyProgress
{
    /// <summary>The score at which awards were last given.</summary>
    public int lastAwardScore { get; internal set; }

    /// <summary>The time at which the player last collected free energy. Null if that hasn't happened yet.</summary>
    public Timestamp lastEnergyBonusTime { get; internal set; }

    /// <summary>Whether the event's time is up and its final awards have been given.</summary>
    public bool isFinished { get; internal set; }

    public ExpeditionData Expedition => Data.expedition!; // Validation of the content ensures that there is one.

    public override string AnalyticsGuidJson => JsonSerializer.Serialize(new { expedition_guid = AnalyticsGuid, stage = CurrentStage });

    public override bool CanComplete => EndTime.Passed && isFinished;

    /// <summary>Whether the event's time is up, but its final awards haven't been given yet.</summary>
    public bool NeedFinalize => EndTime.Passed && !isFinished;

    /// <summary>Whether the event is running, not only announced. An embedded run, which started only for this player, has no announcement.</summary>
    public bool CanStartExpedition => (IsEmbed || !Data.IsAnnounceTime(ScheduleId)) && !EndTime.Passed;

    /// <summary>The time from which the player can collect free energy again. Null, which counts as passed, before the first time.</summary>
    public Timestamp AccumulationTime => lastEnergyBonusTime.IsNull ? Timestamp.Null : lastEnergyBonusTime + Data.energyBonusAccumulation;

    public bool CanCollectCurrency => AccumulationTime.Passed;

    /// <summary>Gives the player the free energy of the event, if it is available.</summary>
    public void CollectCurrency()
    {
        if (!CanCollectCurrency)
            return;
        lastEnergyBonusTime = Timestamp.Now;
        Inventory.Instance.Award(ItemStack.ExpeditionEnergy(Data.energyBonusCount), checkStorage: false,
            new TransactionInfo(TransactionSource.ExpeditionEnergyCollectBonus, Expedition, customLocation: LocationType.Main, details: AnalyticsGuidJson));
    }

    public override void OnAddedInModule()
    {
        base.OnAddedInModule();
        StartOrUpdateExpedition();
    }

    /// <summary>Updates the event and its expedition at the start of a session, because the event's schedule may have changed.</summary>
    public override async Task<bool> Event(Status.NewSessionEvent data)
    {
        bool changed = await base.Event(data);
        StartOrUpdateExpedition();
        return changed;
    }

    /// <summary>Starts the event's expedition. If it is already running, sets its end to the end of the event.</summary>
    void StartOrUpdateExpedition()
    {
        if (Expeditions.InstanceReadonly.TryGetExpeditionProgress(Expedition, out var running))
        {
            if (running.endTime != EndTime)
                Expeditions.Instance.UpdateEndTime(Expedition, EndTime);
        }
        else if (CanStartExpedition)
            Expeditions.Instance.TryStartExpedition(Expedition, EndTime);
    }

    /// <summary>Ends the expedition, removes items that are useful only on expeditions, and gives the remaining awards.</summary>
    public void Finalize(Inventory inventory)
    {
        if (!NeedFinalize)
            RequestBase.Fail($"Event {Data} dont need finalize");
        // Must come first, because it also completes the quests that are done. Some of their rewards are removed below, and their points bring awards.
        Expeditions.Instance.TryCompleteExpedition(Expedition);
        inventory.SpendAll(inventory.GetItems<ExpeditionCommonItemData>().ToList(),
            new TransactionInfo(TransactionSource.MiniGameClearItems, customLocation: LocationType.Expedition), needClearItem: true);
        EventAwardsUtils.AddStageAward(this, response: null, multiStage: true);
        isFinished = true;
    }

    public override void Complete(PromoCompleteMode mode)
    {
        if (mode == PromoCompleteMode.Completed && !isFinished)
            RequestBase.Fail("First finalize event");
        base.Complete(mode);
    }

    protected override string GetStartDetails() =>
        JsonSerializer.Serialize(new { expedition_guid = AnalyticsGuid, energy = Inventory.InstanceReadonly.expeditionEnergy });
}
