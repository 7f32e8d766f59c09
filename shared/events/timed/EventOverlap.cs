using Corvane.Modules;

namespace Corvane;

/// <summary>Decides whether an event must wait because another one runs at the same time.</summary>
/// <remarks>Runs can be scheduled, which are the same for all players, or embedded: without a schedule, once for each player.</remarks>
static class EventOverlap
{
    /// <summary>Returns whether <c>targetEvent</c> must wait, because its next run overlaps with a run of <c>checkEvent</c>.</summary>
    public static bool IsLocked(LockedOnEventScheduleData data)
    {
        var (start, end) = GetNextRun(data.targetEvent);
        return GetRunsNear(data.checkEvent, start, end).Any(other => other.End > start && other.Start < end);
    }

    /// <summary>Returns the period of the event's current or next run. An embedded run would start now.</summary>
    static (Timestamp Start, Timestamp End) GetNextRun(EventData data)
    {
        if (data is ScheduledEventData scheduled && Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(data))
            return (Timestamp.Now, Timestamp.Now + scheduled.duration);
        var run = ScheduleData.Instance.GetNearestSchedule(data.itemId);
        return (run.startTime, run.EndTime);
    }

    /// <summary>Returns the player's embedded run, if any, and the scheduled runs in a period. Some of them can also lie before or after it.</summary>
    static IEnumerable<(Timestamp Start, Timestamp End)> GetRunsNear(EventData data, Timestamp from, Timestamp to)
    {
        var promotions = Promotions.InstanceReadonly;
        if (promotions.progress[data] is IEmbedEventProgress { IsEmbed: true } and ITimedPromoProgress running)
            yield return (running.StartTime, running.EndTime);
        if (promotions.completed[data] is EventPromoResult { embedEventFinishTime.IsNull: false } result)
            yield return (result.startTime, result.embedEventFinishTime);
        foreach (var run in ScheduleData.Instance.GetSchedules(data.itemId, from, to))
            yield return (run.startTime, run.EndTime);
    }
}
