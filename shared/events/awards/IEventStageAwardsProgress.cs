namespace Corvane;

/// <summary>A player's progress through an event's stages. With <see cref="EventStageAwardData.useChain"/>, a new round begins after the last stage.</summary>
public interface IEventStageAwardsProgress
{
    /// <summary>The score in the current round or, without rounds, in the whole event.</summary>
    int StageProgressScore { get; set; }

    /// <summary>The score at which awards were last given.</summary>
    int StageProgressLastAwardScore { get; set; }

    /// <summary>The number of stages that were completed with this score. Equals the index of the current stage.</summary>
    int StageProgressCurrentStage { get; set; }

    EventStageAwardData AwardData { get; }

    // Only events that choose their awards at random, for one round after another, need the following members.

    /// <summary>How often the player has completed all stages and started a new round.</summary>
    int AwardsChainIteration
    {
        get => 0;
        set { }
    }

    /// <summary>The awards that were chosen at random for the current round, one for each stage.</summary>
    List<ItemStack> Awards
    {
        get => [];
        set { }
    }

    /// <summary>Chooses the <see cref="Awards"/> of a new round at random.</summary>
    void CalculateAwards()
    {
    }
}
