using Corvane.Modules;

namespace Corvane;

/// <summary>Gives players the awards for the stages that they have reached in an event.</summary>
/// <remarks>
/// Some events open the chests among the awards at once, and show them stage by stage. They pass a response, which receives the contents. Other
/// events pass null: the player gets closed chests, and sees the awards of all stages together.
/// </remarks>
public static partial class EventAwardsUtils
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
}
