using Corvane.Modules;

namespace Corvane;

/// <summary>Make something happen a number of times.</summary>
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
