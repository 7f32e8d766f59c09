using Corvane.Modules;

namespace Corvane;

/// <summary>Gives players the awards for the stages that they have reached in an event.</summary>
/// <remarks>
/// <para>The player reaches each stage with a certain score, for example the first one with 50 points and the second one with 150.</para>
/// <para>Races and puzzles show the awards after a game, stage by stage and with the contents of chests. So they pass the response that the client gets.
/// Events on expeditions pass no response. They give the awards of all stages together, with closed chests.</para>
/// </remarks>
public static partial class EventAwardsUtils
{
    /// <summary>Adds points to the player's score and gives the awards of all stages that it reaches.</summary>
    /// <param name="progress">The player's progress in the event, which this method updates.</param>
    /// <param name="amount">The number of points to add.</param>
    /// <param name="response">Receives the scores and awards, which the client shows. If null, chests stay closed.</param>
    /// <param name="multiStage">Whether to give the awards of several stages together, with equal items in one stack. True for events on expeditions.</param>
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
        {
            var stages = CompleteStages(progress);
            if (stages.Count > 0)
                GiveAwards(progress, stages, response, multiStage);
        }
        while (TryBeginRound(progress));
    }

    /// <summary>Completes those stages of the current round that the score has reached, and returns them. The caller must give their awards.</summary>
    static List<ReachedStage> CompleteStages(IEventStageAwardsProgress progress)
    {
        // Points beyond the end of a round count for the next one.
        int score = progress.AwardData.UseChain
            ? Math.Min(progress.StageProgressScore, progress.AwardData.TotalAwardsScore)
            : progress.StageProgressScore;
        var stages = ReachedStage.Find(progress, progress.StageProgressLastAwardScore, score);
        if (stages.Count > 0)
        {
            progress.StageProgressCurrentStage += stages.Count;
            progress.StageProgressLastAwardScore = score;
        }
        return stages;
    }

    /// <summary>Gives the player the awards of some stages, and adds them to the response.</summary>
    static void GiveAwards(
        IEventStageAwardsProgress progress, List<ReachedStage> stages, Promotions.CompleteMinigameResponse? response, bool multiStage)
    {
        ItemStack[][] awards = multiStage ? [[.. ReachedStage.CombineAwards(stages)]] : [.. stages.Select(stage => stage.Awards)];
        var info = DescribeForAnalytics(progress, stages);
        if (response == null)
        {
            Inventory.Instance.Award(awards.SelectMany(stacks => stacks), checkStorage: false, info);
            return;
        }
        Promotions.StageAwards[] opened = [.. awards.Select(Promotions.StageAwards.Open)];
        Inventory.Instance.Award(opened.SelectMany(stage => stage.awards), checkStorage: false, info);
        response.Add(opened);
    }

    /// <summary>Describes the awards for analytics, which record them under the expedition or, in other events, under the first award's item.</summary>
    static TransactionInfo DescribeForAnalytics(IEventStageAwardsProgress progress, List<ReachedStage> stages)
    {
        var item = progress is IExpeditionEventProgress expedition ? expedition.Expedition.itemId : stages[0].Awards[0].itemId;
        return new(TransactionSource.MiniGameProgressReward, item, stages[^1].Number, (progress as IMiniEventGuidProgress)?.AnalyticsGuidJson);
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
