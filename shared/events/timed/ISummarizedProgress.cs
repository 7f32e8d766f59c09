using Corvane.Modules;

namespace Corvane;

/// <summary>The progress of an event that gives its final awards after its end. The event stays in the profile until the player has received them.</summary>
public interface ISummarizedProgress
{
    /// <summary>Whether the event's time is up, but the player hasn't received the final awards yet.</summary>
    bool NeedSummarize { get; }

    Task Summarize(Promotions.SummarizeEventResponse response);
}
