using Corvane.Modules;

namespace Corvane;

/// <summary>Decides when an event may start, with or without a schedule.</summary>
static class EventSchedule
{
    /// <summary>Returns the unmet requirements for starting an event in a certain run. Null if the event can start now.</summary>
    /// <remarks>
    /// An event can start between its announcement and the end of the run. If the event allows a start without a schedule, players who
    /// have never played it can start it at any time. After such a start, later runs must wait for the end of a cooldown.
    /// </remarks>
    public static Requirement? GetRequirement(ScheduleId id, EventData data)
    {
        var schedule = ScheduleData.Instance.GetSchedule(id);
        if (WasPlayed(data, schedule))
            return Requirement.Date(schedule.EndTime, inverse: false);
        var announce = (data as IEventDataWithAnnounce)?.AnnounceDuration ?? Duration.Zero;
        var from = schedule.startTime - announce;
        var to = schedule.EndTime;

        if (data is ScheduledEventData { MayRunEmbedded: true } scheduled)
        {
            if (Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(data))
                return null;
            if (FindCooldownEnd(scheduled) is { } cooldown && cooldown >= from)
                (from, to) = GetPeriodAfterCooldown(cooldown, from, to, data, announce);
        }
        return Requirement.Date(from, inverse: false) + Requirement.Date(to, inverse: true);
    }

    /// <summary>Finds the end of the cooldown after an unscheduled run of an event. The event's next run can't start earlier.</summary>
    /// <returns>False if no cooldown was found. A cooldown that was found may already be over.</returns>
    public static bool TryGetCooldownEnd(EventData data, out Timestamp time)
    {
        time = Timestamp.Null;
        if (data is not ScheduledEventData { embedEvent: true } scheduled)
            return false;
        if (Promotions.InstanceReadonly.completed[data] is EventPromoResult result)
            time = result.embedEventFinishTime + scheduled.cooldownAfterFinished;
        else if (EmbeddedRun(data) is { } run)
            time = run.EndTime + scheduled.cooldownAfterFinished;
        else
            return false;
        return true;
    }

    /// <summary>Returns whether the next run of <c>targetEvent</c> overlaps with a run of <c>checkEvent</c>.</summary>
    public static bool IsLocked(LockedOnEventScheduleData data)
    {
        var (from, to) = NextRun(data.targetEvent);
        var other = data.checkEvent;
        var promotions = Promotions.InstanceReadonly;
        if (EmbeddedRun(other) is { } run && Overlaps(promotions.progress[other]!.StartTime, run.EndTime))
            return true;
        if (promotions.completed[other] is EventPromoResult result && Overlaps(result.startTime, result.embedEventFinishTime))
            return true;
        return ScheduleData.Instance.GetSchedules(other.itemId, from, to).Any(schedule => Overlaps(schedule.startTime, schedule.EndTime));

        bool Overlaps(Timestamp start, Timestamp end) => end > from && start < to;
    }

    /// <summary>Returns whether the player has already completed this run, although it isn't over. Possible if the device's clock used to be ahead.</summary>
    static bool WasPlayed(EventData data, ScheduleInfo schedule) =>
        Promotions.InstanceReadonly.completed[data] is EventPromoResult { completeMode: PromoCompleteMode.Completed, guid: { Length: > 0 } run }
        && run == schedule.ToGuid(data.itemId);

    static (Timestamp From, Timestamp To) NextRun(EventData data)
    {
        if (data is ScheduledEventData scheduled && Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(data))
            return (Timestamp.Now, Timestamp.Now + scheduled.duration);
        var schedule = ScheduleData.Instance.GetNearestSchedule(data.itemId);
        return (schedule.startTime, schedule.EndTime);
    }

    static ITimedPromoProgress? EmbeddedRun(EventData data) =>
        Promotions.InstanceReadonly.progress[data] is ITimedPromoProgress run and IEmbedEventProgress { IsEmbed: true } ? run : null;

    /// <summary>Returns the end of the event's own cooldown or, if it has none, the latest end among those of its alternative events.</summary>
    static Timestamp? FindCooldownEnd(ScheduledEventData data)
    {
        if (TryGetCooldownEnd(data, out var own))
            return own;
        Timestamp? last = null;
        foreach (var other in data.alternativeEvents)
            if (TryGetCooldownEnd(other, out var time) && (last is null || time > last.Value))
                last = time;
        return last;
    }

    /// <summary>Returns the period in which the event may start after a cooldown: the rest of the run that is active when the cooldown ends.</summary>
    /// <remarks>If the period ends before it begins, the event can't start.</remarks>
    static (Timestamp, Timestamp) GetPeriodAfterCooldown(Timestamp cooldown, Timestamp from, Timestamp to, EventData data, Duration announce)
    {
        if (cooldown < to)
            return (cooldown, to);
        ScheduleInfo[] next = [.. ScheduleData.Instance.GetSchedules(data.itemId, cooldown, cooldown).Take(1)];
        // If there is no later run, the end lies before the start, so the event can't start.
        return next is [var run] ? (Timestamp.Max(cooldown, run.startTime - announce), run.EndTime) : (cooldown, to);
    }
}
