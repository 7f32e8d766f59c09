using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The promotions and events that run for the player, and how the others ended.</summary>
[ModuleVersion(2)]
public sealed partial class Promotions : Module<Promotions>, IAllEventsObserver, IAllAsyncEventsObserver, IModuleValidate, IProfileSaveHandler
{
    public ItemCollection<PromoData, PromoResult> completed { get; internal set; } = new();

    public ItemCollection<PromoData, PromoProgress> progress { get; internal set; } = new();

    /// <summary>Stands in for the progress of whatever event a simulation plays.</summary>
    [NonSerialized] internal PromoProgress? simulationPromoProgress;

    public bool NeedValidate
    {
        get
        {
            foreach (var running in progress.Values)
                if (IsDue(running) || running.NeedValidate)
                    return true;
            return false;
        }
    }

    /// <param name="data">The promotion.</param>
    /// <param name="checkRestartable">One that may run again counts as not started once it has ended.</param>
    public PromoState GetState(PromoData? data, bool checkRestartable)
    {
        if (data == null)
            return PromoState.NotStarted;
        if (progress.ContainsKey(data))
            return PromoState.Active;
        return completed.ContainsKey(data) && !(checkRestartable && data.IsRestartable) ? PromoState.Completed : PromoState.NotStarted;
    }

    /// <summary>When the promotion last started, as far as that is known: a run that has ended comes first.</summary>
    public bool TryGetStartTime(PromoData data, out Timestamp startTime)
    {
        startTime = completed[data]?.startTime ?? progress[data]?.started ?? Timestamp.Null;
        return completed.ContainsKey(data) || progress.ContainsKey(data);
    }

    /// <summary>The player may start the event now, without a schedule.</summary>
    public bool EventAvailableToStartAsEmbed(EventData? data) =>
        data is ScheduledEventData { embedEvent: true } scheduled && !IsKnown(data) && !scheduled.alternativeEvents.Any(IsKnown);

    /// <summary>The running progress of an event, as what the caller needs.</summary>
    /// <exception cref="AssertionException">The event doesn't run, or is of another kind.</exception>
    public T GetTimedEventProgress<T>(EventData? data) where T : class
    {
        if (simulationPromoProgress is T simulated)
            return simulated;
        var state = GetState(data, checkRestartable: true);
        if (state != PromoState.Active)
            RequestBase.Fail($"Event {data} in wrong state {state}");
        if (progress[data] is not T running)
            throw new AssertionException($"Event {data} has not started yet");
        return running;
    }

    /// <summary>The first running event that is played on the expedition.</summary>
    public IExpeditionEventProgress? GetExpeditionEventProgress(ExpeditionData? expedition) => progress.Values
        .OfType<IExpeditionEventProgress>()
        .FirstOrDefault(running => Equals(running.Expedition, expedition));

    public int GetCompletedPromoCount<T>() where T : PromoData => completed.Keys.OfType<T>().Count();

    public void Validate(bool reconnecting)
    {
        GeneralValidate();
        foreach (var running in progress.Values.ToArray())
            if (running.NeedValidate)
                running.Validate(reconnecting);
    }

    public void GeneralValidate()
    {
        AutoCompletePromo();
        AutoClearTutorial(null);
    }

    public override void Deserialize(SerializeMode mode)
    {
        completed ??= new();
        progress ??= new();
        foreach (var running in progress.Values)
            running.Repair();
        if (mode != SerializeMode.Server)
            return;
        // Before anything ends: after a wrong clock, or when operators have moved an event, the stored end says nothing.
        foreach (var running in progress.Values.OfType<IEventProgressWithSchedule>())
            if (running.FollowSchedule())
                Profile.current!.MarkAsDirty(this);
        GeneralValidate();
    }

    public Task OnAfterProfileSave(ServerProfile profile) => TellSaveHandlers(handler => handler.OnAfterProfileSave(profile));

    public Task OnFailedProfileSave() => TellSaveHandlers(handler => handler.OnFailedProfileSave());

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        foreach (var running in progress.Values)
        {
            if (v < 1)
                (running as TLEEventPromoProgress)?.MigrateGuid();
            if (v < 2)
                (running as IEventProgressWithSchedule)?.MigrateSchedule();
        }
    }

    async Task TellSaveHandlers(Func<IProfileSaveHandler, Task> tell)
    {
        foreach (var handler in progress.Values.OfType<IProfileSaveHandler>().ToArray())
            await tell(handler);
    }

    bool IsKnown(PromoData data) => progress.ContainsKey(data) || completed.ContainsKey(data);
}
