namespace Corvane;

/// <summary>The results of an attempt to start a rewarded video. Analytics depend on the names.</summary>
public enum AdvResultType
{
    Start = 0,

    /// <summary>The player declined the confirmation before the video.</summary>
    Skip = 1,

    NotAvailable = 2,
    LowLevel = 3,
    NoMemory = 4,
}
