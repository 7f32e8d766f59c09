namespace Corvane.Gui.Events;

/// <summary>Defines how an event's stages go on after the last one.</summary>
/// <remarks>
/// Stages count from 0. After the last one, there are no further awards, or stages repeat in one of three ways. With <c>useChain</c>, a new round with
/// other awards begins, which counts from 0 again. With <c>repeatAllStages</c>, the same awards follow again, but stages are counted on. With
/// <c>repeatLastStage</c>, the player can win the last award again and again.
/// </remarks>
readonly record struct StageRounds(EventStageAwardData Data)
{
    int Last => Data.AwardAmount - 1;

    /// <summary>Returns the last stage of the round that contains the given stage. Each repetition of a last stage is a round of its own.</summary>
    /// <param name="stage">The stage. Negative while the awards of a chain's previous round are still being shown.</param>
    public int GetEnd(int stage)
    {
        if (Data.useChain || Data.repeatAllStages)
            return stage - GetIndexInRound(stage) + Last;
        return Data.repeatLastStage ? Math.Max(stage, Last) : Last;
    }

    /// <summary>Returns the index of the stage's award among the awards of a round.</summary>
    public int GetIndex(int stage) => Data.repeatLastStage ? Math.Min(stage, Last) : GetIndexInRound(stage);

    // The operator % alone would give a negative result for a negative stage.
    int GetIndexInRound(int stage) => (stage % Data.AwardAmount + Data.AwardAmount) % Data.AwardAmount;
}
