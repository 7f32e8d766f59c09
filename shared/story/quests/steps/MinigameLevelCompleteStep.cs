using Corvane.Modules;

namespace Corvane;

/// <summary>Win races of an event's game, or points in them.</summary>
public class MinigameLevelCompleteStep : LevelDependencyQuestStep, IQuestStepCaptureEvent<Promotions.MinigameCompleted>, ILongTermQuestStep, ISeasonPassDailyQuestStep
{
    public Quests.MinigameQuestTrigger trigger;

    /// <summary>A season draws the target from here.</summary>
    public RangeInt targetRange;

    /// <summary>The drawn target is a multiple of this.</summary>
    public int targetRangeFactor = 1;

    /// <summary>Only levels count that were won at the first try.</summary>
    public bool completeOnFirstTry;

    public bool RoundTargetValue => targetRangeFactor > 1;

    public bool Capture(Promotions.MinigameCompleted data, QuestStepProgress progress)
    {
        if (!data.raceIsWon)
            return false;
        if (trigger == Quests.MinigameQuestTrigger.MinigameGetPoints)
            progress.progress += data.score;
        else if (!completeOnFirstTry || data.finishedOnFirstTry)
            progress.progress++;
        else
            return false;
        return true;
    }
}
