namespace Corvane;

/// <summary>A player's progress through the stages of an event. If <see cref="EventStageAwardData.useChain"/> is set, each round starts at the first stage.</summary>
public interface IEventStageAwardsProgress
{
    int StageProgressScore { get; set; }

    /// <summary>The score at which awards were last given.</summary>
    int StageProgressLastAwardScore { get; set; }

    int StageProgressCurrentStage { get; set; }

    /// <summary>The number of completed rounds.</summary>
    int AwardsChainIteration { get; set; }

    EventStageAwardData AwardData { get; }

    /// <summary>The awards that were drawn for the current round, one for each stage.</summary>
    List<ItemStack> Awards { get; set; }

    /// <summary>Draws the <see cref="Awards"/> of a new round.</summary>
    void CalculateAwards();
}
