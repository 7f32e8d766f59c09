using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an event that takes place on an expedition. The expedition starts and ends with the event.</summary>
/// <remarks>
/// Quests and obstacles of the expedition bring points, and points bring awards in stages. When the event's time is up, <see cref="Finalize"/> ends the
/// expedition and gives the remaining awards. Only then can the event be completed.
/// </remarks>
public sealed class ExpeditionEventPromoProgress : ScheduledEventPromoProgress<ExpeditionEventData>, IExpeditionEventProgress, IEventStageAwardsProgress,
    IEventAccumulatableCurrencyProgress, IServerEventObserver<Expeditions.ENodeComplete>, IServerEventObserver<ExpeditionScenes.ObstacleCleared>
{
    /// <summary>The score at which awards were last given.</summary>
    public int lastAwardScore { get; internal set; }

    /// <summary>The time at which the player last collected free energy. Null if that hasn't happened yet.</summary>
    public Timestamp lastEnergyBonusTime { get; internal set; }

    /// <summary>Whether the event's time is up and its final awards have been given.</summary>
    public bool isFinished { get; internal set; }

    public ExpeditionData Expedition => Data.expedition!; // Validation of the content ensures that there is one.

    public override string AnalyticsGuidJson => JsonSerializer.Serialize(new { expedition_guid = AnalyticsGuid, stage = CurrentStage });

    public EventStageAwardData AwardData => Data.awardData;

    /// <summary>Whether the player has reached a stage whose award wasn't collected yet.</summary>
    public bool HasAvailableStageAwards => EventAwardsUtils.HasPersonalAward(lastAwardScore, Score, this);

    /// <summary>The time from which the player can collect free energy again. Null, which counts as passed, before the first time.</summary>
    public Timestamp AccumulationTime => lastEnergyBonusTime.IsNull ? Timestamp.Null : lastEnergyBonusTime + Data.energyBonusAccumulation;
    public bool CanCollectCurrency => AccumulationTime.Passed;

    public override bool CanComplete => EndTime.Passed && isFinished;

    /// <summary>Whether the event's time is up, but its final awards haven't been given yet.</summary>
    public bool NeedFinalize => EndTime.Passed && !isFinished;

    /// <summary>Whether the event is running, not only announced. An embedded run, which started only for this player, has no announcement.</summary>
    public bool CanStartExpedition => (IsEmbed || !Data.IsAnnounceTime(ScheduleId)) && !EndTime.Passed;

    int IEventStageAwardsProgress.StageProgressScore
    {
        get => Score;
        set => Score = value;
    }

    int IEventStageAwardsProgress.StageProgressLastAwardScore
    {
        get => lastAwardScore;
        set => lastAwardScore = value;
    }

    int IEventStageAwardsProgress.StageProgressCurrentStage
    {
        get => CurrentStage;
        set => CurrentStage = value;
    }

    // The stages of this event have fixed awards. Only events with random awards need the following members.
    int IEventStageAwardsProgress.AwardsChainIteration
    {
        get => 0;
        set { }
    }

    List<ItemStack> IEventStageAwardsProgress.Awards
    {
        get => [];
        set { }
    }

    void IEventStageAwardsProgress.CalculateAwards()
    {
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

    bool IServerEventObserver<Expeditions.ENodeComplete>.Event(Expeditions.ENodeComplete data)
    {
        if (data.node is not ENodeQuest quest || !quest.owner.Equals(Expedition))
            return false;
        AddScore(Data.defaultQuestScore, isNode: true, quest.AnalyticsCaption, (int)quest.fileId);
        return true;
    }

    bool IServerEventObserver<ExpeditionScenes.ObstacleCleared>.Event(ExpeditionScenes.ObstacleCleared data)
    {
        if (!Expedition.AllScenes.Contains(data.scene))
            return false;
        AddScore(Data.GetScore(data.obstacle), isNode: false, data.obstacle.name, (int)data.obstacle.itemId);
        return true;
    }

    public void CollectCurrency()
    {
        if (!CanCollectCurrency)
            return;
        lastEnergyBonusTime = Timestamp.Now;
        Inventory.Instance.Award(ItemStack.ExpeditionEnergy(Data.energyBonusCount), checkStorage: false,
            new TransactionInfo(TransactionSource.ExpeditionEnergyCollectBonus, Expedition, customLocation: LocationType.Main, details: AnalyticsGuidJson));
    }

    /// <summary>Ends the expedition, gives the remaining awards, and removes items that are useful only on expeditions.</summary>
    public void Finalize(Inventory inventory)
    {
        if (!NeedFinalize)
            RequestBase.Fail($"Event {Data} dont need finalize");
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

    /// <summary>Starts the event's expedition. If it is already running, sets its end to the end of the event.</summary>
    void StartOrUpdateExpedition()
    {
        bool isRunning = Expeditions.InstanceReadonly.TryGetExpeditionProgress(Expedition, out var run);
        if (!isRunning && CanStartExpedition)
            Expeditions.Instance.TryStartExpedition(Expedition, EndTime);
        if (isRunning && run!.endTime != EndTime)
            Expeditions.Instance.UpdateEndTime(Expedition, EndTime);
    }

    void AddScore(int amount, bool isNode, string source, int sourceId)
    {
        Score = WalletMath.Add(Score, amount);
        AnalyticsEvent.ExpeditionStagePointReward(Expedition.itemId, amount, Score, isNode, source, sourceId, AnalyticsGuidJson).ServerTrack();
    }
}
