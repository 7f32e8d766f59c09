namespace Corvane;

/// <summary>The way in which a promotion has ended. Profiles store the numbers, so they must not change.</summary>
[Flags]
public enum PromoCompleteMode
{
    Completed = 1,

    /// <summary>The promotion was disabled in the configuration, or an event with leaderboards ended before the player joined one.</summary>
    Canceled = 2,
    Timeout = 4,

    /// <summary>Another promotion has ended this one.</summary>
    Aborted = 8,
}

public enum PromoState
{
    NotStarted = 1,
    Active = 2,
    Completed = 3,
}
