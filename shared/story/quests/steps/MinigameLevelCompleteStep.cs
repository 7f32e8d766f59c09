using Corvane.Modules;

namespace Corvane;

/// <summary>A task to win games of an event, or to get points in games that the player wins.</summary>
public class MinigameLevelCompleteStep
    : LevelDependencyQuestStep, IQuestStepCaptureEvent<Promotions.MinigameCompleted>, ILongTermQuestStep, ISeasonPassDailyQuestStep
{
    public Quests.MinigameQuestTrigger trigger;

    /// <summary>The range from which a season draws the target at random.</summary>
    public RangeInt targetRange;

    /// <summary>The random target is rounded to a multiple of this number. 1 means no rounding.</summary>
    public int targetRangeFactor = 1;

    /// <summary>Whether only games count that the player has won at the first attempt. Has no effect if the task counts points.</summary>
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
