namespace Corvane;

/// <summary>A task to buy upgrades for factories.</summary>
public class UpgradeRecipesStep : SimpleQuestStep, IQuestStepCaptureEvent<UpgradeRecipesEvent>, ILongTermQuestStep
{
    public bool Capture(UpgradeRecipesEvent data, QuestStepProgress progress)
    {
        progress.progress++;
        return true;
    }
}
