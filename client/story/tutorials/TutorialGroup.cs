namespace Corvane.Story;

/// <summary>Groups of tutorials. <see cref="TutorialSystem.Lock(TutorialGroup)"/> lets only the tutorials of one group start.</summary>
public enum TutorialGroup
{
    Blast = 1,
    Plane = 2,
    GoldDigger = 3,
    BlastEvent = 4,
    Expedition = 5,
}
