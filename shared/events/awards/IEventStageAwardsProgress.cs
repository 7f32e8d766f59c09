namespace Corvane;

/// <summary>A player's progress through the stages of an event. <see cref="EventAwardsUtils"/> updates it and gives the awards.</summary>
public interface IEventStageAwardsProgress
{
    EventStageAwardData AwardData { get; }

    /// <summary>The score in the current round or, without rounds, in the whole event.</summary>
    int StageProgressScore { get; set; }

    /// <summary>The score at which awards were last given. Stages between it and <see cref="StageProgressScore"/> haven't given their awards yet.</summary>
    int StageProgressLastAwardScore { get; set; }

    /// <summary>The number of stages in the current round, or in the whole event, that have given their awards. Also the index of the next stage.</summary>
    int StageProgressCurrentStage { get; set; }

    // The following members are only used if the stages repeat in rounds (EventStageAwardData.useChain). Other events needn't implement them.

    /// <summary>How often the player has completed all stages and started a new round.</summary>
    int AwardsChainIteration { get => 0; set { } }

    /// <summary>The awards of the current round, one for each stage.</summary>
    List<ItemStack> Awards { get => []; set { } }

    /// <summary>Chooses the <see cref="Awards"/> of a new round at random. Called when the player has completed the previous one.</summary>
    void CalculateAwards() { }
}
