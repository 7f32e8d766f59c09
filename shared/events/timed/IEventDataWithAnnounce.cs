namespace Corvane;

/// <summary>An event that is announced before it starts.</summary>
public interface IEventDataWithAnnounce
{
    Duration AnnounceDuration { get; }

    /// <summary>That run has been announced and has not begun.</summary>
    bool IsAnnounceTime(ScheduleId id);
}
