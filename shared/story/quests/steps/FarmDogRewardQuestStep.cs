using Corvane.Modules;

namespace Corvane;

/// <summary>A task to collect the farm dog's daily rewards.</summary>
public class FarmDogRewardQuestStep : SimpleQuestStep, IQuestStepCaptureEvent<Inventory.Transaction>, ILongTermQuestStep
{
    public bool Capture(Inventory.Transaction data, QuestStepProgress progress)
    {
        if (data.Info.source != TransactionSource.DogDailyBonus)
            return false;
        progress.progress++;
        return true;
    }
}
