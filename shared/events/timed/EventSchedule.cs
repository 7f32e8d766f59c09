using Corvane.Modules;

namespace Corvane;

/// <summary>Decides when an event may start.</summary>
/// <remarks>
/// Scheduled runs are the same for all players. Some events can also start without a schedule, once for each player who has never played
/// them. Such a run is called embedded. After it, the player must wait for the end of a cooldown before the next scheduled run.
/// </remarks>
static class EventSchedule
{
    /// <summary>Returns the unmet requirements for starting an event in a certain run. Null if the event can start now.</summary>
    /// <remarks>
    /// An event can start between its announcement and the end of the run. If the run is announced on 3 May and lasts from 5 to 12 May, but the
    /// player's cooldown ends on 8 May, the player can start the event from 8 to 12 May.
    /// </remarks>
    public static Requirement? GetRequirement(ScheduleId id, EventData data)
    {
        var run = ScheduleData.Instance.GetSchedule(id);
        // Each run can be played only once, so the player must wait until it is over.
        if (WasPlayed(data, run))
            return Requirement.Date(run.EndTime, inverse: false);

        if (data is ScheduledEventData { MayRunEmbedded: true } scheduled)
        {
            if (Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(data))
                return null;
            if (FindCooldownEnd(scheduled) is { } cooldownEnd)
                return GetRequirementAfterCooldown(cooldownEnd, run, data);
        }
        return Between(GetAnnouncement(run, data), run.EndTime);
    }

    /// <summary>Returns whether <c>targetEvent</c> must wait, because its next run overlaps with a run of <c>checkEvent</c>.</summary>
    public static bool IsLocked(LockedOnEventScheduleData data)
    {
        var (from, to) = NextRun(data.targetEvent);
        return RunsNear(data.checkEvent, from, to).Any(run => run.To > from && run.From < to);
    }

    static Requirement? GetRequirementAfterCooldown(Timestamp cooldownEnd, ScheduleInfo run, EventData data)
    {
        // If the cooldown outlasts this run, the event can start in the run that is active then. Without such a run, it can't start:
        // the period below ends before it begins, so nothing meets both requirements.
        if (cooldownEnd >= run.EndTime)
            run = ScheduleData.Instance.GetSchedules(data.itemId, cooldownEnd, cooldownEnd).FirstOrDefault(run);
        return Between(Timestamp.Max(cooldownEnd, GetAnnouncement(run, data)), run.EndTime);
    }

    static Requirement? Between(Timestamp from, Timestamp to) => Requirement.Date(from, inverse: false) + Requirement.Date(to, inverse: true);

    /// <summary>Returns the time at which a run is announced. For events without an announcement, this is the start of the run.</summary>
    static Timestamp GetAnnouncement(ScheduleInfo schedule, EventData data) =>
        schedule.startTime - ((data as IEventDataWithAnnounce)?.AnnounceDuration ?? Duration.Zero);

    /// <summary>Returns whether the player has already completed this run, although it isn't over. Possible if the device's clock used to be ahead.</summary>
    static bool WasPlayed(EventData data, ScheduleInfo schedule) =>
        Promotions.InstanceReadonly.completed[data] is EventPromoResult { completeMode: PromoCompleteMode.Completed, guid: { Length: > 0 } run }
        && run == schedule.ToGuid(data.itemId);

    /// <summary>Returns the period of the event's current or next run. An embedded run would start now.</summary>
    static (Timestamp From, Timestamp To) NextRun(EventData data)
    {
        if (data is ScheduledEventData scheduled && Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(data))
            return (Timestamp.Now, Timestamp.Now + scheduled.duration);
        var schedule = ScheduleData.Instance.GetNearestSchedule(data.itemId);
        return (schedule.startTime, schedule.EndTime);
    }

    /// <summary>Returns the player's embedded run, if any, and the scheduled runs in a period. Some of them can also lie before or after it.</summary>
    static IEnumerable<(Timestamp From, Timestamp To)> RunsNear(EventData data, Timestamp from, Timestamp to)
    {
        if (EmbeddedRun(data) is { } running)
            yield return (running.StartTime, running.EndTime);
        if (Promotions.InstanceReadonly.completed[data] is EventPromoResult { embedEventFinishTime.IsNull: false } result)
            yield return (result.startTime, result.embedEventFinishTime);
        foreach (var run in ScheduleData.Instance.GetSchedules(data.itemId, from, to))
            yield return (run.startTime, run.EndTime);
    }

    /// <summary>Returns the player's progress in an event that is running without a schedule, or null.</summary>
    static ITimedPromoProgress? EmbeddedRun(EventData data) =>
        Promotions.InstanceReadonly.progress[data] is ITimedPromoProgress run and IEmbedEventProgress { IsEmbed: true } ? run : null;

    /// <summary>Returns the end of the event's own cooldown or, if it has none, the latest end among those of its alternative events.</summary>
    /// <returns>Null if there is no cooldown. The cooldown may already be over.</returns>
    static Timestamp? FindCooldownEnd(ScheduledEventData data) => GetOwnCooldownEnd(data) ?? data.alternativeEvents.Max(GetOwnCooldownEnd);

    /// <summary>Returns the end of the cooldown after the embedded run of an event, which may still be running.</summary>
    /// <returns>Null if the player has neither a result of the event nor an embedded run.</returns>
    static Timestamp? GetOwnCooldownEnd(EventData data)
    {
        if (data is not ScheduledEventData { embedEvent: true } scheduled)
            return null;
        // After a scheduled run, the finish time isn't set, which means 1970. So the cooldown is over, and those of alternative events don't matter.
        if (Promotions.InstanceReadonly.completed[data] is EventPromoResult result)
            return result.embedEventFinishTime + scheduled.cooldownAfterFinished;
        return EmbeddedRun(data)?.EndTime + scheduled.cooldownAfterFinished;
    }
}
