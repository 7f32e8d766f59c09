namespace Corvane;

/// <summary>What became of a wish to watch a video. Statistics know the names.</summary>
public enum AdvResultType
{
    Start = 0,

    /// <summary>The player was asked first, and declined.</summary>
    Skip = 1,

    NotAvailable = 2,
    LowLevel = 3,
    NoMemory = 4,
}
