namespace Corvane.Gui.Events;

/// <summary>Defines how an event's stages go on after the last one.</summary>
/// <remarks>
/// Either there are no further awards, or stages repeat in one of three ways: With <c>useChain</c>, each round has new awards and counts its stages from 0.
/// With <c>repeatAllStages</c>, the same awards follow again, but stages are counted on. With <c>repeatLastStage</c>, the last award can be won again and
/// again.
/// </remarks>
readonly record struct StageRounds(EventStageAwardData Data)
{
    /// <summary>Returns the last stage. If the stages repeat, returns the last one of the round that contains the given stage.</summary>
    /// <param name="stage">The stage. Negative for stages of the previous round of a chain.</param>
    public int GetEnd(int stage)
    {
        int last = Data.AwardAmount - 1;
        if (Data.useChain || Data.repeatAllStages)
        {
            // The operator % would give a negative result for a negative stage.
            int indexInRound = (stage % Data.AwardAmount + Data.AwardAmount) % Data.AwardAmount;
            return stage - indexInRound + last;
        }
        return Data.repeatLastStage ? Math.Max(stage, last) : last;
    }

    public int GetIndex(int stage) => Data.repeatLastStage ? Math.Min(stage, Data.AwardAmount - 1) : stage % Data.AwardAmount;
}
