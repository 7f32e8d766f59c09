using Corvane.Modules;

namespace Corvane;

/// <summary>When an event may start, with and without a schedule.</summary>
static class EventSchedule
{
    /// <summary>
    /// The dates of a run, from its announcement on. An event that may also run by itself has none while it can, and
    /// afterwards waits until that run has cooled down.
    /// </summary>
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
                (from, to) = After(cooldown, from, to, data, announce);
        }
        return Requirement.Date(from, inverse: false) + Requirement.Date(to, inverse: true);
    }

    /// <summary>When the last run without a schedule has cooled down; false when there was none.</summary>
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

    /// <summary>The other event runs, ran or will run during the next run of the target.</summary>
    public static bool IsLocked(LockedOnEventScheduleData data)
    {
        var (from, to) = NextRun(data.targetEvent);
        var other = data.checkEvent;
        var promotions = Promotions.InstanceReadonly;
        return EmbeddedRun(other) is { } run && run.EndTime > from && promotions.progress[other]!.StartTime < to
            || promotions.completed[other] is EventPromoResult result && result.embedEventFinishTime > from && result.startTime < to
            || ScheduleData.Instance.GetSchedules(other.itemId, from, to).Any(schedule => schedule.EndTime > from && schedule.startTime < to);
    }

    /// <summary>After a clock was set right, a run that has ended may be on again.</summary>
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

    /// <summary>The window once the cooldown is over: the rest of this run, or the run that comes then.</summary>
    static (Timestamp, Timestamp) After(Timestamp cooldown, Timestamp from, Timestamp to, EventData data, Duration announce)
    {
        if (cooldown < to)
            return (cooldown, to);
        foreach (var next in ScheduleData.Instance.GetSchedules(data.itemId, cooldown, cooldown))
            return (Timestamp.Max(cooldown, next.startTime - announce), next.EndTime);
        return (cooldown, to); // No run comes: the event stays closed.
    }
}
