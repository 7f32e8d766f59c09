using Corvane.Modules;

namespace Corvane;

/// <summary>A task to complete orders on the order board, in the port or in the bureau.</summary>
public class AnyOrderCompleteStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<Quests.QuestTriggerEvent>, ILongTermQuestStep
{
    public static readonly Quests.QuestTrigger[] Triggers =
        [Quests.QuestTrigger.OrderCompleted, Quests.QuestTrigger.BureauOrderCompleted, Quests.QuestTrigger.CargoportOrderCompleted];

    public bool Capture(Quests.QuestTriggerEvent data, QuestStepProgress progress)
    {
        if (!Triggers.Contains(data.trigger))
            return false;
        progress.progress++;
        return true;
    }
}
