namespace Corvane;

/// <summary>A task whose target depends on the player's level.</summary>
public abstract class LevelDependencyQuestStep : QuestStep
{
    public LevelDependency requirements;

    public override float GetTargetValue(QuestStepProgress progress) =>
        GetData<QuestProgress.BaseQuestStepData>(progress)?.value ?? requirements.Current;
}
