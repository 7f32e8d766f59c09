namespace Corvane;

/// <summary>An event that is announced before it starts.</summary>
public interface IEventDataWithAnnounce
{
    Duration AnnounceDuration { get; }
}
