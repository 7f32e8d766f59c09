using Corvane.Modules;

namespace Corvane;

/// <summary>Gives players the awards for the stages that they have reached in an event.</summary>
/// <remarks>
/// Events with a game give the awards stage by stage, and open the chests among them at once. They pass a response, from which the client shows all
/// this. Events on expeditions pass null: the player gets the awards of all stages together, with closed chests.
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
        // The stages can repeat in rounds, and each round has its own awards. The score can reach the end of several rounds at once.
        do
            CompleteStages(progress, response, multiStage);
        while (TryBeginRound(progress));
    }

    /// <summary>Completes those stages of the current round that the score has reached, and gives their awards.</summary>
    /// <inheritdoc cref="AddScoreWithStage"/>
    static void CompleteStages(IEventStageAwardsProgress progress, Promotions.CompleteMinigameResponse? response, bool multiStage)
    {
        // Points beyond the end of a round count for the next one.
        int score = progress.AwardData.UseChain
            ? Math.Min(progress.StageProgressScore, progress.AwardData.TotalAwardsScore)
            : progress.StageProgressScore;
        var stages = ReachedStage.Find(progress, progress.StageProgressLastAwardScore, score);
        if (stages.Count == 0)
            return;
        progress.StageProgressCurrentStage += stages.Count;
        progress.StageProgressLastAwardScore = score;
        GiveAwards(progress, stages, response, multiStage);
    }

    /// <summary>Gives the player the awards of some stages, and adds them to the response.</summary>
    /// <inheritdoc cref="AddScoreWithStage"/>
    static void GiveAwards(
        IEventStageAwardsProgress progress, List<ReachedStage> stages, Promotions.CompleteMinigameResponse? response, bool multiStage)
    {
        ItemStack[][] awards = multiStage ? [[.. ReachedStage.CombineAwards(stages)]] : [.. stages.Select(stage => stage.Awards)];
        // Analytics record the awards under the expedition or, in other events, under the first award. Every stage has at least one award.
        var item = progress is IExpeditionEventProgress expedition ? expedition.Expedition.itemId : awards[0][0].itemId;
        var info = new TransactionInfo(
            TransactionSource.MiniGameProgressReward, item, stages[^1].Number, (progress as IMiniEventGuidProgress)?.AnalyticsGuidJson);
        if (response == null)
        {
            Inventory.Instance.Award(awards.SelectMany(stacks => stacks), checkStorage: false, info);
            return;
        }
        Promotions.StageAwards[] opened = [.. awards.Select(Promotions.StageAwards.Open)];
        Inventory.Instance.Award(opened.SelectMany(stage => stage.awards), checkStorage: false, info);
        response.Add(opened);
    }

    /// <summary>Starts a new round if all stages of the current one are complete. Points beyond the last stage count for the new round.</summary>
    /// <returns>Whether a new round has started. Always false unless <see cref="EventStageAwardData.useChain"/> is set.</returns>
    static bool TryBeginRound(IEventStageAwardsProgress progress)
    {
        int round = progress.AwardData.TotalAwardsScore;
        if (!progress.AwardData.UseChain || round < 1 || progress.StageProgressScore < round)
            return false;
        progress.AwardsChainIteration++;
        progress.StageProgressScore -= round;
        progress.StageProgressLastAwardScore = 0;
        progress.StageProgressCurrentStage = 0;
        progress.CalculateAwards();
        return true;
    }
}
