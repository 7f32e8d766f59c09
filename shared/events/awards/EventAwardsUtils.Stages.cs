namespace Corvane;

// Finds out which awards the player would get, without giving them.
public static partial class EventAwardsUtils
{
    /// <summary>Returns whether the player gets an award for a stage that lies between the two scores.</summary>
    public static bool HasPersonalAward(int lastAwardScore, int currentScore, IEventStageAwardsProgress progress) =>
        ReachedStage.Find(progress, lastAwardScore, currentScore).Count > 0;

    /// <summary>Returns the awards of the stages between two scores.</summary>
    /// <param name="lastAwardScore">The score at which awards were last given.</param>
    /// <param name="currentScore">The player's current score.</param>
    /// <param name="progress">The player's progress in the event, which contains the awards.</param>
    /// <param name="multiStage">Whether equal items of several stages are combined into one stack.</param>
    /// <param name="passed">The number of stages up to the second score, or 0 if no stage lies between the two scores.</param>
    /// <param name="stages">The number of stages between the two scores.</param>
    public static List<ItemStack> CalculatePersonalAward(
        int lastAwardScore, int currentScore, IEventStageAwardsProgress progress, bool multiStage, out int passed, out int stages)
    {
        var reached = ReachedStage.Find(progress, lastAwardScore, currentScore);
        passed = reached.LastOrDefault().Number;
        stages = reached.Count;
        return multiStage ? ReachedStage.CombineAwards(reached) : [.. reached.SelectMany(stage => stage.Awards)];
    }
}
