namespace Corvane;

/// <summary>A task whose target depends on the player's level.</summary>
public abstract class LevelDependencyQuestStep : QuestStep
{
    public LevelDependency requirements;
}
