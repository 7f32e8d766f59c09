namespace Corvane;

// Finds out which awards the player would get for the stages between two scores, without giving them.
public static partial class EventAwardsUtils
{
    /// <summary>Returns whether the player gets an award for a stage between two scores.</summary>
    public static bool HasPersonalAward(int lastAwardScore, int currentScore, IEventStageAwardsProgress progress) =>
        ReachedStage.Find(progress, lastAwardScore, currentScore).Count > 0;

    /// <summary>Returns the awards for the stages between two scores. If there are none, everything in the result is empty or 0.</summary>
    /// <param name="lastAwardScore">The score at which awards were last given.</param>
    /// <param name="currentScore">The player's current score.</param>
    /// <param name="progress">The player's progress in the event, which contains the awards.</param>
    /// <param name="multiStage">Whether equal items of several stages are combined into one stack.</param>
    /// <returns>The awards, the number of all stages up to the current score, and the number of stages between the two scores.</returns>
    public static (List<ItemStack> Awards, int Passed, int Stages) CalculatePersonalAward(
        int lastAwardScore, int currentScore, IEventStageAwardsProgress progress, bool multiStage)
    {
        var reached = ReachedStage.Find(progress, lastAwardScore, currentScore);
        if (reached.Count == 0)
            return ([], 0, 0);
        List<ItemStack> awards = multiStage ? ReachedStage.CombineAwards(reached) : [.. reached.SelectMany(stage => stage.Awards)];
        return (awards, reached[^1].Number, reached.Count);
    }
}
