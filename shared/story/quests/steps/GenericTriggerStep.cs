using Corvane.Modules;

namespace Corvane;

/// <summary>Make something happen a number of times.</summary>
public class GenericTriggerStep : LevelDependencyQuestStep
{
    public Quests.QuestTrigger trigger;
}
