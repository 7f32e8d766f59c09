namespace Corvane;

/// <summary>An event that runs by a schedule, or by itself when the player may start it.</summary>
public abstract class ScheduledEventData : EventData, IEventDataWithAnnounce, IScheduleContext
{
    /// <summary>May run without a schedule.</summary>
    public bool embedEvent;

    /// <summary>Of a run without a schedule.</summary>
    public Duration duration;

    /// <summary>From the end of such a run until the next.</summary>
    public Duration cooldownAfterFinished;

    /// <summary>Events that can't run beside it.</summary>
    public EventData[] alternativeEvents = [];

    public Duration announceDuration = Duration.Days(2);

    public virtual Duration AnnounceDuration => announceDuration;

    public override ScheduleInfo DefaultSchedule => ScheduleInfo.None;
    public override bool ShowOnMainScreen => false;

    public bool HasEmbedAlternativeEvents => alternativeEvents.Any(data => data is ScheduledEventData { embedEvent: true });

    /// <summary>This event or one that excludes it may run without a schedule.</summary>
    public bool MayRunEmbedded => embedEvent || HasEmbedAlternativeEvents;

    public virtual bool IsAnnounceTime(ScheduleId id) => ScheduleExtensions.IsAnnounceTime(id, this);

    public virtual IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) => itemId.GetTLESchedules(from, end);

    public override Requirement? GetRequirement(ScheduleId id) => base.GetRequirement(id) + ScheduleExtensions.GetRequirement(id, this);
}
