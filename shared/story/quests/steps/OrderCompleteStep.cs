using Corvane.Modules;

namespace Corvane;

/// <summary>A task to complete orders on the order board.</summary>
public class OrderCompleteStep : SimpleQuestStep, IQuestStepCaptureEvent<Quests.QuestTriggerEvent>
{
    public bool Capture(Quests.QuestTriggerEvent data, QuestStepProgress progress)
    {
        if (data.trigger != Quests.QuestTrigger.OrderCompleted)
            return false;
        progress.progress++;
        return true;
    }
}
