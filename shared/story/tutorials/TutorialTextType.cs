namespace Corvane;

/// <summary>The ways in which a tutorial or scenario can show a text.</summary>
public enum TutorialTextType
{
    Default = 0,

    /// <summary>A dialogue between characters at the bottom of the screen.</summary>
    QuestScenario = 1,
}
