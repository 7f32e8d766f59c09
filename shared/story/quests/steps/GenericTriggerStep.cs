using Corvane.Modules;

namespace Corvane;

/// <summary>A task to do something a number of times, such as opening chests of the bureau.</summary>
public class GenericTriggerStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<Quests.QuestTriggerEvent>, ILongTermQuestStep, ISeasonPassDailyQuestStep
{
    public Quests.QuestTrigger trigger;

    public bool Capture(Quests.QuestTriggerEvent data, QuestStepProgress progress)
    {
        if (data.trigger != trigger)
            return false;
        progress.progress++;
        return true;
    }
}
