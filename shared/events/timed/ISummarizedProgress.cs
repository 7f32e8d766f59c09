using Corvane.Modules;

namespace Corvane;

/// <summary>The progress of an event that gives its last awards when its time is up. The event stays in the profile until then.</summary>
public interface ISummarizedProgress
{
    /// <summary>Whether the event's time is up, but the player hasn't received the last awards yet.</summary>
    bool NeedSummarize { get; }

    Task Summarize(Promotions.SummarizeEventResponse response);
}
