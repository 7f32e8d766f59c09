namespace Corvane;

/// <summary>How the words of a tutorial look.</summary>
public enum TutorialTextType
{
    Default = 0,

    /// <summary>Somebody of the story speaks.</summary>
    QuestScenario = 1,
}
