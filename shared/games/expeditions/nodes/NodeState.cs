namespace Corvane;

/// <summary>The state of a goal of an expedition. Later states have higher values.</summary>
/// <remarks>A goal has one state at a time. The values are flags, so that buildings on the map can name several states in which they show a view.</remarks>
[Flags]
public enum NodeState : byte
{
    /// <summary>No request has started the goal. The player may already be able to work on it, for example at a construction site.</summary>
    NotStarted = 1,

    InProgress = 2,
    Completed = 4,

    /// <summary>The expedition to which the goal belongs has ended.</summary>
    Closed = 8,
}
