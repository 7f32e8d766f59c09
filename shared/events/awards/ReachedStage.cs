namespace Corvane;

/// <summary>A stage of an event that the player has reached.</summary>
/// <param name="Number">The stage's number, counted from 1. Repeated stages get new numbers, except with <c>useChain</c>.</param>
/// <param name="Awards">The awards for reaching the stage. Never empty.</param>
readonly record struct ReachedStage(int Number, ItemStack[] Awards)
{
    /// <summary>Returns the stages that lie between two scores, including those that are reached exactly with the second one.</summary>
    public static List<ReachedStage> Find(IEventStageAwardsProgress progress, int lastScore, int currentScore) =>
    [
        .. new StageSequence(progress.AwardData).GetBeyond(lastScore)
            .TakeWhile(stage => stage.Score <= currentScore)
            .Select(stage => new ReachedStage(stage.Index + 1, GetAwards(progress, stage.Index, stage.Award)))
    ];

    /// <summary>Returns the awards of several stages, with equal items combined into one stack.</summary>
    public static List<ItemStack> CombineAwards(List<ReachedStage> stages)
    {
        var all = new List<ItemStack>();
        foreach (var stack in stages.SelectMany(stage => stage.Awards))
            all.AddStack(stack);
        return all;
    }

    /// <summary>Returns the awards of a stage: the one that was drawn at random for this round, or all that are configured.</summary>
    static ItemStack[] GetAwards(IEventStageAwardsProgress progress, int index, EventPersonalAward stage) => progress.AwardData.UseChain
        ? [progress.Awards[index]]
        : [.. progress.AwardData.GetAwardBlock(stage.blockIndex).awards];
}
