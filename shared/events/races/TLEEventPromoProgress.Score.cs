namespace Corvane;

// The score, and the stages that the player has reached with it. EventAwardsUtils updates both and gives the awards, as in all events with stages.
// If EventStageAwardData.useChain is set, the stages repeat in rounds, and each round counts the points from 0 again. Older names call the rounds "iterations".
public abstract partial class TLEEventPromoProgress
{
    /// <summary>The player's total score in the event. <c>Score</c> counts only the points of the current round.</summary>
    public int ScoreWithIterations => AddRounds(Score);

    /// <summary>The total score at which awards were last given.</summary>
    public int LastScoreWithIterations => AddRounds(LastAwardScore);

    int IEventStageAwardsProgress.StageProgressScore { get => Score; set => Score = value; }
    int IEventStageAwardsProgress.StageProgressLastAwardScore { get => LastAwardScore; set => LastAwardScore = value; }
    int IEventStageAwardsProgress.StageProgressCurrentStage { get => CurrentStage; set => CurrentStage = value; }
    int IEventStageAwardsProgress.AwardsChainIteration { get => AwardsIteration; set => AwardsIteration = value; }
    List<ItemStack> IEventStageAwardsProgress.Awards { get => CalculatedAwards; set => CalculatedAwards = value; }

    /// <summary>Adds the points of all completed rounds to a score in the current round.</summary>
    int AddRounds(int score) => AwardData.UseChain
        ? WalletMath.Add(score, WalletMath.Multiply(AwardsIteration, AwardData.TotalAwardsScore))
        : score;
}
