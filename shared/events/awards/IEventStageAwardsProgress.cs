namespace Corvane;

/// <summary>Progress through the stages of an event. With a chain it begins anew after each round.</summary>
public interface IEventStageAwardsProgress
{
    int StageProgressScore { get; set; }

    /// <summary>The score when the last award was given.</summary>
    int StageProgressLastAwardScore { get; set; }

    int StageProgressCurrentStage { get; set; }

    /// <summary>Rounds that are over.</summary>
    int AwardsChainIteration { get; set; }

    EventStageAwardData AwardData { get; }

    /// <summary>The drawn awards of this round, one for each stage.</summary>
    List<ItemStack> Awards { get; set; }

    /// <summary>Draws them.</summary>
    void CalculateAwards();
}
