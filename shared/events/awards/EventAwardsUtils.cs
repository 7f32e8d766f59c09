using Corvane.Modules;

namespace Corvane;

/// <summary>Gives players the awards for the stages that they have reached in an event.</summary>
/// <remarks>
/// Some events open the chests among the awards at once, and show them stage by stage. They pass a response, which receives the contents. Other
/// events pass null: the player gets closed chests, and sees the awards of all stages together.
/// </remarks>
public static class EventAwardsUtils
{
    /// <summary>Adds points to the player's score and gives the awards of all stages that it reaches.</summary>
    /// <param name="progress">The player's progress in the event.</param>
    /// <param name="amount">The number of points to add.</param>
    /// <param name="response">Receives the scores and awards, which the client shows. If null, chests stay closed.</param>
    /// <param name="multiStage">Whether equal items of several stages are combined into one stack.</param>
    public static void AddScoreWithStage(
        IEventStageAwardsProgress progress, int amount, Promotions.CompleteMinigameResponse? response, bool multiStage)
    {
        if (response != null)
            response.LastScore = progress.StageProgressScore;
        progress.StageProgressScore = WalletMath.Add(progress.StageProgressScore, amount);
        AddStageAward(progress, response, multiStage);
    }

    /// <summary>Gives the awards of all stages that the score has reached since awards were last given.</summary>
    /// <inheritdoc cref="AddScoreWithStage"/>
    public static void AddStageAward(IEventStageAwardsProgress progress, Promotions.CompleteMinigameResponse? response, bool multiStage)
    {
        if (response != null)
            response.CurrentScore = progress.StageProgressScore;
        do
        {
            var stages = CompleteStages(progress);
            if (stages.Count > 0)
                GiveAwards(progress, stages, response, multiStage);
        }
        while (TryBeginRound(progress));
    }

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

    /// <summary>Returns the contents of the chests in a stack, or the stack itself if it holds something else.</summary>
    /// <remarks>The contents are drawn at random whenever the result is enumerated, so enumerate it only once.</remarks>
    public static IEnumerable<ItemStack> OpenChests(this ItemStack stack) => stack.stackType == StackType.DropTable
        ? Enumerable.Range(0, stack.amount).SelectMany(_ => stack.dropTable.Drop())
        : [stack];

    /// <summary>Marks those stages of the current round as complete that the score has reached.</summary>
    /// <returns>These stages, whose awards the caller must give to the player.</returns>
    static List<ReachedStage> CompleteStages(IEventStageAwardsProgress progress)
    {
        // If the stages repeat in rounds, points beyond this round count for the next one, which has other awards.
        int score = progress.AwardData.useChain
            ? Math.Min(progress.StageProgressScore, progress.AwardData.TotalAwardsScore)
            : progress.StageProgressScore;
        var stages = GetReachedStages(progress.StageProgressLastAwardScore, score, progress);
        // Each stage has awards, so there are none only if no stage was reached.
        if (stages.TrueForAll(stage => stage.Awards.Length == 0))
            return [];
        progress.StageProgressCurrentStage += stages.Count;
        // This may include points beyond the round. TryBeginRound then sets it to 0.
        progress.StageProgressLastAwardScore = progress.StageProgressScore;
        return stages;
    }

    /// <summary>Gives the player the awards of some stages, and adds them to the response.</summary>
    /// <inheritdoc cref="AddScoreWithStage"/>
    static void GiveAwards(
        IEventStageAwardsProgress progress, List<ReachedStage> stages, Promotions.CompleteMinigameResponse? response, bool multiStage)
    {
        ItemStack[][] awards = multiStage ? [[.. AddUp(stages)]] : [.. stages.Select(stage => stage.Awards)];
        var info = new TransactionInfo(TransactionSource.MiniGameProgressReward, GetAnalyticsItem(progress, awards), stages[^1].Number,
            (progress as IMiniEventGuidProgress)?.AnalyticsGuidJson);
        if (response == null)
        {
            Inventory.Instance.Award(awards.SelectMany(stacks => stacks), checkStorage: false, info);
            return;
        }
        Promotions.StageAwards[] opened = [.. awards.Select(Promotions.StageAwards.Open)];
        Inventory.Instance.Award(opened.SelectMany(stage => stage.awards), checkStorage: false, info);
        response.Add(opened);
    }

    /// <summary>Returns the item under which analytics record the awards: the expedition or, in other events, the first award.</summary>
    static ItemId GetAnalyticsItem(IEventStageAwardsProgress progress, ItemStack[][] awards) =>
        progress is IExpeditionEventProgress expedition ? expedition.Expedition.itemId : awards.First(stacks => stacks.Length > 0)[0].itemId;

    /// <summary>Starts a new round if all stages of the current one are complete. Points beyond the last stage count for the new round.</summary>
    /// <returns>Whether a new round has started. Always false unless <see cref="EventStageAwardData.useChain"/> is set.</returns>
    static bool TryBeginRound(IEventStageAwardsProgress progress)
    {
        int round = progress.AwardData.TotalAwardsScore;
        if (!progress.AwardData.useChain || round < 1 || progress.StageProgressScore < round)
            return false;
        progress.AwardsChainIteration++;
        progress.StageProgressScore -= round;
        progress.StageProgressLastAwardScore = 0;
        progress.StageProgressCurrentStage = 0;
        progress.CalculateAwards();
        return true;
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
