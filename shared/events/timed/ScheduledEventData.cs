namespace Corvane;

/// <summary>An event with a schedule. Each scheduled run has the same times for all players.</summary>
/// <remarks>
/// Players who have never played the event can get it without a schedule. Such a run is called embedded. It starts individually for each player.
/// </remarks>
public abstract class ScheduledEventData : EventData, IEventDataWithAnnounce, IScheduleContext
{
    /// <summary>Whether the event has embedded runs.</summary>
    public bool embedEvent;

    /// <summary>The duration of an embedded run. Scheduled runs have their own duration.</summary>
    public Duration duration;

    /// <summary>The minimum pause between the end of the player's embedded run and the next run, which is always a scheduled one.</summary>
    public Duration cooldownAfterFinished;

    /// <summary>Similar events. Players who have played one of them get no embedded run of this event.</summary>
    /// <remarks>If that was an embedded run, its <see cref="cooldownAfterFinished"/> also delays this event.</remarks>
    public EventData[] alternativeEvents = [];

    /// <summary>The time between the announcement of a scheduled run and its start. Code reads <see cref="AnnounceDuration"/> instead.</summary>
    public Duration announceDuration = Duration.Days(2);

    public virtual Duration AnnounceDuration => announceDuration;

    /// <summary>Whether one of the <see cref="alternativeEvents"/> has embedded runs. Not used at present.</summary>
    public bool HasEmbedAlternativeEvents => alternativeEvents.Any(data => data is ScheduledEventData { embedEvent: true });

    public override ScheduleInfo DefaultSchedule => ScheduleInfo.None;
    public override bool ShowOnMainScreen => false;

    public virtual bool IsAnnounceTime(ScheduleId id) => ScheduleExtensions.IsAnnounceTime(id, this);

    public virtual IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) => itemId.GetTLESchedules(from, end);

    public override Requirement? GetRequirement(ScheduleId id) => base.GetRequirement(id) + ScheduleExtensions.GetRequirement(id, this);
}
