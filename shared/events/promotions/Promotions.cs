using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The promotions that are running for the player, and the results of those that have ended.</summary>
[ModuleVersion(2)]
public sealed partial class Promotions : Module<Promotions>, IAllEventsObserver, IAllAsyncEventsObserver, IModuleValidate, IProfileSaveHandler
{
    public ItemCollection<PromoData, PromoResult> completed { get; internal set; } = new();

    public ItemCollection<PromoData, PromoProgress> progress { get; internal set; } = new();

    /// <summary>The event progress that all requests use while the bot of <c>tools/simbot</c> plays. Null in the real game.</summary>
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

    /// <summary>Returns the state of a promotion for this player.</summary>
    /// <param name="data">The promotion. Null counts as not started.</param>
    /// <param name="checkRestartable">Whether a promotion that can run again counts as not started after it has ended.</param>
    public PromoState GetState(PromoData? data, bool checkRestartable)
    {
        if (data == null)
            return PromoState.NotStarted;
        if (progress.ContainsKey(data))
            return PromoState.Active;
        return completed.ContainsKey(data) && !(checkRestartable && data.IsRestartable) ? PromoState.Completed : PromoState.NotStarted;
    }

    /// <summary>Finds the start of the run that ended last or, if no run has ended yet, of the current run.</summary>
    /// <returns>False if the promotion has never started.</returns>
    public bool TryGetStartTime(PromoData data, out Timestamp startTime)
    {
        startTime = completed[data]?.startTime ?? progress[data]?.started ?? Timestamp.Null;
        return completed.ContainsKey(data) || progress.ContainsKey(data);
    }

    /// <summary>Returns whether an event can start without a schedule. Neither the event nor one of its alternative events may have started before.</summary>
    public bool EventAvailableToStartAsEmbed(EventData? data) =>
        data is ScheduledEventData { embedEvent: true } scheduled && !IsKnown(data) && !scheduled.alternativeEvents.Any(IsKnown);

    /// <summary>Returns the progress of a running event, converted to <typeparamref name="T"/>.</summary>
    /// <exception cref="AssertionException">The event isn't running, or its progress has another type.</exception>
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

    /// <summary>Returns the progress of the running event that takes place on an expedition, or null if there is none.</summary>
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
        // The stored end of an event is wrong if the clock was wrong or operators moved the event. So correct it before GeneralValidate ends events.
        foreach (var running in progress.Values.OfType<IEventProgressWithSchedule>())
            if (running.FollowSchedule())
                Profile.current!.MarkAsDirty(this);
        GeneralValidate();
    }

    public Task OnAfterProfileSave(ServerProfile profile) => NotifySaveHandlers(handler => handler.OnAfterProfileSave(profile));

    public Task OnFailedProfileSave() => NotifySaveHandlers(handler => handler.OnFailedProfileSave());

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

    async Task NotifySaveHandlers(Func<IProfileSaveHandler, Task> notify)
    {
        foreach (var handler in progress.Values.OfType<IProfileSaveHandler>().ToArray())
            await notify(handler);
    }

    bool IsKnown(PromoData data) => progress.ContainsKey(data) || completed.ContainsKey(data);
}
