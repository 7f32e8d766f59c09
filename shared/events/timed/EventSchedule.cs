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
        if (WasPlayed(run, data))
            return Requirement.Date(run.EndTime, inverse: false);
        if (Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(data))
            return null;
        return EventCooldown.FindEnd(data) is { } cooldownEnd
            ? GetRequirementAfterCooldown(cooldownEnd, run, data)
            : Between(GetAnnouncement(run, data), run.EndTime);
    }

    static Requirement? GetRequirementAfterCooldown(Timestamp cooldownEnd, ScheduleInfo run, EventData data)
    {
        // If the cooldown outlasts this run, the event can start in the run that is active then. Without one, the period below is empty.
        if (cooldownEnd >= run.EndTime)
            run = ScheduleData.Instance.GetSchedules(data.itemId, cooldownEnd, cooldownEnd).FirstOrDefault(run);
        return Between(Timestamp.Max(cooldownEnd, GetAnnouncement(run, data)), run.EndTime);
    }

    /// <summary>Requires that the present time lies in a period. Never met if the period is empty, because it ends before it begins.</summary>
    static Requirement? Between(Timestamp from, Timestamp to) => Requirement.Date(from, inverse: false) + Requirement.Date(to, inverse: true);

    /// <summary>Returns the time at which a run is announced. For events without an announcement, this is the start of the run.</summary>
    static Timestamp GetAnnouncement(ScheduleInfo run, EventData data) =>
        run.startTime - ((data as IEventDataWithAnnounce)?.AnnounceDuration ?? Duration.Zero);

    /// <summary>Returns whether the player has already completed this run, although it isn't over. Possible if the device's clock used to be ahead.</summary>
    static bool WasPlayed(ScheduleInfo run, EventData data) =>
        Promotions.InstanceReadonly.completed[data] is EventPromoResult { completeMode: PromoCompleteMode.Completed, guid: { Length: > 0 } played }
        && played == run.ToGuid(data.itemId);
}
