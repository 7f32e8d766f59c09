namespace Corvane;

/// <summary>An event that is announced before it starts.</summary>
public interface IEventDataWithAnnounce
{
    Duration AnnounceDuration { get; }

    /// <summary>Returns whether the run has been announced but hasn't started yet.</summary>
    bool IsAnnounceTime(ScheduleId id);
}
