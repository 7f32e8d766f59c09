namespace Corvane;

// Finds the stages that lie between two scores, and their awards. Nothing here changes the player's progress.
public static partial class EventAwardsUtils
{
    /// <summary>Returns whether the player gets an award for a stage that lies between the two scores.</summary>
    public static bool HasPersonalAward(int lastAwardScore, int currentScore, IEventStageAwardsProgress progress) =>
        CalculatePersonalAward(lastAwardScore, currentScore, progress, multiStage: false, out _, out _).Count > 0;

    /// <summary>Returns the awards of the stages between two scores, without giving them to the player.</summary>
    /// <param name="lastAwardScore">The score at which awards were last given.</param>
    /// <param name="currentScore">The player's current score.</param>
    /// <param name="progress">The player's progress in the event, which contains the awards.</param>
    /// <param name="multiStage">Whether equal items of several stages are combined into one stack.</param>
    /// <param name="passed">The number of stages up to the second score, or 0 if no stage lies between the two scores.</param>
    /// <param name="stages">The number of stages between the two scores.</param>
    public static List<ItemStack> CalculatePersonalAward(
        int lastAwardScore, int currentScore, IEventStageAwardsProgress progress, bool multiStage, out int passed, out int stages)
    {
        var reached = GetReachedStages(lastAwardScore, currentScore, progress);
        passed = reached.LastOrDefault().Number;
        stages = reached.Count;
        return multiStage ? AddUp(reached) : [.. reached.SelectMany(stage => stage.Awards)];
    }

    static List<ReachedStage> GetReachedStages(int lastAwardScore, int currentScore, IEventStageAwardsProgress progress)
    {
        var reached = new List<ReachedStage>();
        foreach (var (index, score, award) in progress.AwardData.EnumerateStages(lastAwardScore))
        {
            if (score > currentScore)
                break;
            reached.Add(new(index + 1, [.. GetAwards(progress, index, award)]));
        }
        return reached;
    }

    /// <summary>Combines equal items of all stages into one stack.</summary>
    static List<ItemStack> AddUp(List<ReachedStage> stages)
    {
        var all = new List<ItemStack>();
        foreach (var stack in stages.SelectMany(stage => stage.Awards))
            all.AddStack(stack);
        return all;
    }

    /// <summary>Returns the awards of one stage: the one that was chosen at random for this round, or all that are configured.</summary>
    static IEnumerable<ItemStack> GetAwards(IEventStageAwardsProgress progress, int index, EventPersonalAward award) =>
        progress.AwardData.useChain
            ? [progress.Awards[index]]
            : progress.AwardData.GetAwardBlock(award.blockIndex).awards;

    /// <summary>A stage that the player has reached.</summary>
    /// <param name="Number">The stage's number, counted from 1. Keeps growing if stages repeat.</param>
    /// <param name="Awards">The awards for reaching the stage.</param>
    readonly record struct ReachedStage(int Number, ItemStack[] Awards);
}
