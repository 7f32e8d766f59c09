namespace Corvane;

/// <summary>The base class of tasks whose configured target is the same for all players, such as "enlarge the barn 3 times".</summary>
/// <remarks>The target of a <see cref="LevelDependencyQuestStep"/> depends on the player's level instead.</remarks>
public abstract class SimpleQuestStep : QuestStep
{
    /// <summary>The configured target, such as 3 enlargements of the barn. The subclass determines what is counted.</summary>
    public float value = 1;

    /// <summary>Returns the target that a season has chosen for this player at the start of the quest, or the configured one.</summary>
    public override float GetTargetValue(QuestStepProgress progress) => GetData<QuestProgress.BaseQuestStepData>(progress)?.value ?? value;
}
