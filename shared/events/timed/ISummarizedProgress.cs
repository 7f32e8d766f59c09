using Corvane.Modules;

namespace Corvane;

/// <summary>An event that gives its last awards when it is over, and doesn't end before.</summary>
public interface ISummarizedProgress
{
    /// <summary>It is over, and the player hasn't got them.</summary>
    bool NeedSummarize { get; }

    Task Summarize(Promotions.SummarizeEventResponse response);
}
