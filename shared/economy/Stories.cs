namespace Corvane.Modules;

/// <summary>How far the player is in the city's story.</summary>
public sealed partial class Stories : Module<Stories>
{
    /// <summary>The chapter in progress; the number of chapters when all are done.</summary>
    public int currentChapter { get; internal set; }

    /// <summary>The introduction was shown.</summary>
    public bool dialogShowed { get; internal set; }

    public Timestamp lastSeenDate { get; internal set; }
}
