namespace Corvane.Modules;

/// <summary>The promotions that are running for the player, such as events and offers, and the results of those that have ended.</summary>
/// <remarks>This file contains the data and the questions about it. The other parts of the class start and end promotions, and contain the requests.</remarks>
[ModuleVersion(2)]
public sealed partial class Promotions : Module<Promotions>
{
    /// <summary>The results of the last run of each promotion that has ended. It can be running again.</summary>
    public ItemCollection<PromoData, PromoResult> completed { get; internal set; } = new();

    /// <summary>The promotions that are running.</summary>
    public ItemCollection<PromoData, PromoProgress> progress { get; internal set; } = new();

    /// <summary>The progress that <see cref="GetTimedEventProgress"/> returns while the bot of <c>tools/simbot</c> plays. Null in the real game.</summary>
    [NonSerialized] internal PromoProgress? simulationPromoProgress;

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

    /// <summary>Returns the progress of a running event, even if its time is up. <see cref="GetBeforeEnd"/> fails in that case.</summary>
    /// <exception cref="AssertionException">The event isn't running, or its progress has another type.</exception>
    public T GetTimedEventProgress<T>(EventData? data) where T : class
    {
        if (simulationPromoProgress is T simulated)
            return simulated;
        var state = GetState(data, checkRestartable: true);
        if (state != PromoState.Active)
            RequestBase.Fail($"Event {data} in wrong state {state}");
        // The event is of another kind than the request expects. No event of that kind has started here.
        return progress[data] as T ?? throw new AssertionException($"Event {data} has not started yet");
    }

    /// <summary>Returns the progress of the running event that takes place on an expedition, or null if there is none.</summary>
    public IExpeditionEventProgress? GetExpeditionEventProgress(ExpeditionData? expedition) => progress.Values
        .OfType<IExpeditionEventProgress>()
        .FirstOrDefault(running => Equals(running.Expedition, expedition));

    /// <summary>Returns how many different promotions of a type have ended at least once.</summary>
    public int GetCompletedPromoCount<T>() where T : PromoData => completed.Keys.OfType<T>().Count();

    bool IsKnown(PromoData data) => progress.ContainsKey(data) || completed.ContainsKey(data);
}
