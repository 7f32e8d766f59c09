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
    /// <remarks>An event can start between its announcement and the end of the run.</remarks>
    public static Requirement? GetRequirement(ScheduleId id, EventData data)
    {
        var schedule = ScheduleData.Instance.GetSchedule(id);
        // Each run can be played only once, so the player must wait until it is over.
        if (WasPlayed(data, schedule))
            return Requirement.Date(schedule.EndTime, inverse: false);

        if (data is ScheduledEventData { MayRunEmbedded: true } scheduled)
        {
            if (Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(data))
                return null;
            if (FindCooldownEnd(scheduled) is { } cooldown && cooldown >= GetAnnouncement(schedule, data))
                return GetRequirementAfterCooldown(cooldown, schedule, data);
        }
        return Between(GetAnnouncement(schedule, data), schedule.EndTime);
    }

    /// <summary>Returns whether <c>targetEvent</c> must wait, because its next run overlaps with a run of <c>checkEvent</c>.</summary>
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

    /// <summary>Returns the unmet requirements for starting an event whose cooldown lasts beyond the announcement of a run.</summary>
    static Requirement? GetRequirementAfterCooldown(Timestamp cooldownEnd, ScheduleInfo schedule, EventData data)
    {
        // If the cooldown outlasts this run, the event can start in the run that is active then. Without such a run, it can't start:
        // the period below ends before it begins, so nothing meets both requirements.
        if (cooldownEnd >= schedule.EndTime)
            schedule = ScheduleData.Instance.GetSchedules(data.itemId, cooldownEnd, cooldownEnd).FirstOrDefault(schedule);
        return Between(Timestamp.Max(cooldownEnd, GetAnnouncement(schedule, data)), schedule.EndTime);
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

    /// <summary>Returns the player's progress in an event that is running without a schedule, or null.</summary>
    static ITimedPromoProgress? EmbeddedRun(EventData data) =>
        Promotions.InstanceReadonly.progress[data] is ITimedPromoProgress run and IEmbedEventProgress { IsEmbed: true } ? run : null;

    /// <summary>Returns the end of the event's own cooldown or, if it has none, the latest end among those of its alternative events.</summary>
    /// <returns>Null if there is no cooldown. The cooldown may already be over.</returns>
    static Timestamp? FindCooldownEnd(ScheduledEventData data) => GetOwnCooldownEnd(data) ?? data.alternativeEvents.Max(GetOwnCooldownEnd);

    /// <summary>Returns the end of the cooldown after the embedded run of an event, which may still be running. Null if there was no such run.</summary>
    static Timestamp? GetOwnCooldownEnd(EventData data)
    {
        if (data is not ScheduledEventData { embedEvent: true } scheduled)
            return null;
        // After a scheduled run, embedEventFinishTime is null. The result is then a time in the distant past, not null, so that the cooldowns of
        // alternative events don't matter.
        var end = Promotions.InstanceReadonly.completed[data] is EventPromoResult result ? result.embedEventFinishTime : EmbeddedRun(data)?.EndTime;
        return end + scheduled.cooldownAfterFinished;
    }
}
