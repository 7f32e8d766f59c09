namespace Corvane;

public enum TutorialState
{
    /// <summary>The state of tutorials without an entry in the profile. Never stored.</summary>
    Unseen = -1,

    /// <summary>The tutorial was reset and can run again.</summary>
    Seen = 0,
    InProgress = 1,

    /// <summary>The tutorial has failed or was interrupted. It isn't offered again.</summary>
    Aborted = 2,
    Completed = 3,
}
