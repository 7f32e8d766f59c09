using Corvane.Modules;

namespace Corvane;

/// <summary>Finds the cooldown after an embedded run of an event. The event can't start again during that time.</summary>
/// <remarks>An embedded run has no schedule. It starts individually for a player who has never played the event.</remarks>
static class EventCooldown
{
    /// <summary>Returns the end of the event's own cooldown or, without one, the latest end among <see cref="ScheduledEventData.alternativeEvents"/>.</summary>
    /// <returns>Null if none of these events has a cooldown. The cooldown may already be over.</returns>
    public static Timestamp? FindEnd(EventData data)
    {
        if (FindOwnEnd(data) is { } ownEnd)
            return ownEnd;
        return data is ScheduledEventData scheduled ? scheduled.alternativeEvents.Max(FindOwnEnd) : null;
    }

    /// <summary>Returns the end of an event's own cooldown. Its embedded run may still be running.</summary>
    /// <returns>Null if the event has no embedded runs, or the player has neither completed the event nor started such a run.</returns>
    static Timestamp? FindOwnEnd(EventData data)
    {
        if (data is not ScheduledEventData { embedEvent: true } scheduled)
            return null;
        var promotions = Promotions.InstanceReadonly;
        // After a scheduled run, the finish time isn't set. It then counts as 1970, so the cooldown is over.
        if (promotions.completed[data] is EventPromoResult result)
            return result.embedEventFinishTime + scheduled.cooldownAfterFinished;
        if (promotions.progress[data] is IEmbedEventProgress { IsEmbed: true } and ITimedPromoProgress running)
            return running.EndTime + scheduled.cooldownAfterFinished;
        return null;
    }
}
