using Corvane.Modules;

namespace Corvane;

// The awards for the stages that the player reaches with points. A new round with other awards can begin after the last stage.
// The main part of this class stores the state: Score and LastAwardScore (the score at which awards were last given) belong to the current round.
public abstract partial class TLEEventPromoProgress
{
    /// <summary>The player's total score in the event. <c>Score</c> counts only the points since all stages were last completed.</summary>
    public int ScoreWithIterations => AddRounds(Score);

    public int LastScoreWithIterations => AddRounds(LastAwardScore);

    public EventStageAwardData AwardData => Data.awardData;

    // EventAwardsUtils, which all events with stages share, reads and changes the state through the following members.

    int IEventStageAwardsProgress.StageProgressScore
    {
        get => Score;
        set => Score = value;
    }

    int IEventStageAwardsProgress.StageProgressLastAwardScore
    {
        get => LastAwardScore;
        set => LastAwardScore = value;
    }

    int IEventStageAwardsProgress.StageProgressCurrentStage
    {
        get => CurrentStage;
        set => CurrentStage = value;
    }

    int IEventStageAwardsProgress.AwardsChainIteration
    {
        get => AwardsIteration;
        set => AwardsIteration = value;
    }

    List<ItemStack> IEventStageAwardsProgress.Awards
    {
        get => CalculatedAwards;
        set => CalculatedAwards = value;
    }

    /// <summary>Chooses a random award for each stage from the stage's <see cref="EventAwardBlock"/>. Awards repeat only if the block has too few.</summary>
    public void CalculateAwards()
    {
        var left = Data.awardData.awardBlocks.Select(block => Enumerable.Range(0, block.awards.Length).ToList()).ToArray();
        CalculatedAwards.Clear();
        foreach (var stage in Data.awardData.personalAwards)
        {
            var pool = left[stage.blockIndex];
            int drawn = 0;
            if (pool.Count > 0)
            {
                int index = RNG.Instance.To(pool.Count);
                drawn = pool[index];
                pool.RemoveAt(index);
            }
            CalculatedAwards.Add(GetAward(stage, drawn));
        }
    }

    /// <summary>Adds awards for new stages of the configuration, and replaces those whose items no longer exist.</summary>
    /// <remarks>These stages get the first award of their block, not a random one, so that client and server repair a profile in the same way.</remarks>
    void RepairAwards()
    {
        CalculatedAwards ??= [];
        var stages = Data.awardData.personalAwards;
        for (int i = 0; i < Math.Min(stages.Length, CalculatedAwards.Count); i++)
            if (DroppedContent.IsIn([CalculatedAwards[i]]))
                CalculatedAwards[i] = GetAward(stages[i], 0);
        for (int i = CalculatedAwards.Count; i < stages.Length; i++)
            CalculatedAwards.Add(GetAward(stages[i], 0));
    }

    /// <summary>Returns an award of the stage's <see cref="EventAwardBlock"/>, by its index there.</summary>
    ItemStack GetAward(EventPersonalAward stage, int index)
    {
        var stack = Data.awardData.awardBlocks[stage.blockIndex].awards[index];
        stack.amount = stage.GetAmount(inBlock: stack.amount);
        return stack;
    }

    int AddRounds(int score) => AwardData.useChain ? WalletMath.Add(score, WalletMath.Multiply(AwardsIteration, AwardData.TotalAwardsScore)) : score;
}
