namespace Corvane.Story;

/// <summary>Tutorials that may start together, while all others have to wait.</summary>
public enum TutorialGroup
{
    Blast = 1,
    Plane = 2,
    GoldDigger = 3,
    BlastEvent = 4,
    Expedition = 5,
}
