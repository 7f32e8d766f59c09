using Corvane.Modules;

namespace Corvane;

// The awards for the stages that the player reaches with points. With EventStageAwardData.useChain, a new round with other awards begins after the last
// stage. "Iterations" are such rounds, and a "chain" is the stages of one round.
public abstract partial class TLEEventPromoProgress
{
    /// <summary>The player's total score in the event. <c>Score</c> counts only the points of the current round.</summary>
    public int ScoreWithIterations => AddRounds(Score);

    /// <summary>The total score at which awards were last given.</summary>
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

    /// <summary>Chooses a random award for each stage of a round, from the stage's <see cref="EventAwardBlock"/>.</summary>
    public void CalculateAwards()
    {
        // Stages can share a block. So that their awards differ, each index can be drawn only once.
        var undrawn = AwardData.AwardBlocks.Select(block => Enumerable.Range(0, block.awards.Length).ToList()).ToArray();
        CalculatedAwards.Clear();
        foreach (var stage in AwardData.personalAwards)
            CalculatedAwards.Add(GetFromBlock(stage, Draw(undrawn[stage.blockIndex])));
    }

    /// <summary>Removes a random index from a list and returns it. If the list is empty, returns 0, the index of the block's first award.</summary>
    static int Draw(List<int> undrawn)
    {
        if (undrawn.Count == 0)
            return 0;
        int position = RNG.Instance.To(undrawn.Count);
        int drawn = undrawn[position];
        undrawn.RemoveAt(position);
        return drawn;
    }

    /// <summary>Adds awards for new stages of the configuration, and replaces those whose items no longer exist.</summary>
    /// <remarks>These stages get the first award of their block, not a random one, so that client and server repair a profile in the same way.</remarks>
    void RepairAwards()
    {
        CalculatedAwards ??= [];
        var stages = AwardData.personalAwards;
        for (int i = 0; i < stages.Length; i++)
        {
            if (i == CalculatedAwards.Count)
                CalculatedAwards.Add(GetFromBlock(stages[i], 0));
            else if (DroppedContent.IsIn([CalculatedAwards[i]]))
                CalculatedAwards[i] = GetFromBlock(stages[i], 0);
        }
    }

    /// <summary>Returns an award of the stage's <see cref="EventAwardBlock"/> in the stage's own amount.</summary>
    /// <param name="stage">The stage.</param>
    /// <param name="index">The index of the award in the block.</param>
    ItemStack GetFromBlock(EventPersonalAward stage, int index)
    {
        var award = AwardData.GetAwardBlock(stage.blockIndex).awards[index];
        return award.WithAmount(stage.GetAmount(inBlock: award.amount));
    }

    /// <summary>Adds the points of all completed rounds to a score in the current round.</summary>
    int AddRounds(int score) => AwardData.UseChain
        ? WalletMath.Add(score, WalletMath.Multiply(AwardsIteration, AwardData.TotalAwardsScore))
        : score;
}
