namespace Corvane;

/// <summary>How a promotion ended. Profiles store the numbers.</summary>
[Flags]
public enum PromoCompleteMode
{
    Completed = 1,

    /// <summary>It was switched off.</summary>
    Canceled = 2,
    Timeout = 4,

    /// <summary>Another one ended it.</summary>
    Aborted = 8,
}

public enum PromoState
{
    NotStarted = 1,
    Active = 2,
    Completed = 3,
}
