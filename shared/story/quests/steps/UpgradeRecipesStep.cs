namespace Corvane;

/// <summary>Upgrade the recipes of factories.</summary>
public class UpgradeRecipesStep : SimpleQuestStep, IQuestStepCaptureEvent<UpgradeRecipesEvent>, ILongTermQuestStep
{
    public bool Capture(UpgradeRecipesEvent data, QuestStepProgress progress)
    {
        progress.progress++;
        return true;
    }
}
