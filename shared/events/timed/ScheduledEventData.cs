namespace Corvane;

/// <summary>An event that follows a schedule. It can also start without one, individually for each player.</summary>
public abstract class ScheduledEventData : EventData, IEventDataWithAnnounce, IScheduleContext
{
    /// <summary>Whether the event starts without a schedule for players who have never played it.</summary>
    public bool embedEvent;

    /// <summary>The duration of an unscheduled run. Scheduled runs have their own duration.</summary>
    public Duration duration;

    /// <summary>The minimum pause between an unscheduled run and the next run.</summary>
    public Duration cooldownAfterFinished;

    /// <summary>Similar events. Once the player has played one of them, this event can start only in scheduled runs.</summary>
    public EventData[] alternativeEvents = [];

    public Duration announceDuration = Duration.Days(2);

    public virtual Duration AnnounceDuration => announceDuration;

    public override ScheduleInfo DefaultSchedule => ScheduleInfo.None;
    public override bool ShowOnMainScreen => false;

    /// <summary>Whether one of the <see cref="alternativeEvents"/> can start without a schedule. Not used at present.</summary>
    public bool HasEmbedAlternativeEvents => alternativeEvents.Any(data => data is ScheduledEventData { embedEvent: true });

    public virtual bool IsAnnounceTime(ScheduleId id) => ScheduleExtensions.IsAnnounceTime(id, this);

    public virtual IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) => itemId.GetTLESchedules(from, end);

    public override Requirement? GetRequirement(ScheduleId id) => base.GetRequirement(id) + ScheduleExtensions.GetRequirement(id, this);
}
