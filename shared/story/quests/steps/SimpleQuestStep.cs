namespace Corvane;

/// <summary>A task with the same target for all players, unless the quest replaces it at the start.</summary>
public abstract class SimpleQuestStep : QuestStep
{
    public float value = 1;

    public override float GetTargetValue(QuestStepProgress progress) => GetData<QuestProgress.BaseQuestStepData>(progress)?.value ?? value;
}
