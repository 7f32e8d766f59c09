namespace Corvane;

public enum TutorialState
{
    /// <summary>How a tutorial without an entry reads; never stored.</summary>
    Unseen = -1,
    Seen = 0,
    InProgress = 1,

    /// <summary>Broken off. It isn't offered again.</summary>
    Aborted = 2,
    Completed = 3,
}
