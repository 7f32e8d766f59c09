namespace Corvane.Gui.Events;

/// <summary>The awards for an event's stages, which are counted from 0.</summary>
/// <remarks>
/// After the last stage, there are no further awards, or stages repeat in one of three ways. With <c>useChain</c>, a new round with
/// other, random awards begins, and stages are counted from 0 again. With <c>repeatAllStages</c>, the same awards follow again, but the count of stages
/// continues. With <c>repeatLastStage</c>, the player can win the last award again and again.
/// </remarks>
/// <param name="given">The awards that the player has just got, one for each completed stage. The last one belongs to the stage before the current one.</param>
sealed class StageAwardList(IEventStageAwardsProgress progress, IReadOnlyList<Promotions.StageAwards> given)
{
    readonly EventStageAwardData _data = progress.AwardData;

    /// <summary>The player's stage when this list was created. It stays the same while a screen animates the stages before it.</summary>
    readonly int _currentStage = progress.StageProgressCurrentStage;

    /// <summary>The last stage of the first round.</summary>
    int Last => _data.AwardAmount - 1;

    /// <summary>Returns the player's stage or an earlier one, and the last stage of its round. Each repetition of a last stage is a round of its own.</summary>
    /// <param name="offset">How many stages to go back. 0 returns the player's stage.</param>
    public (int Stage, int End) GetStage(int offset)
    {
        int stage = _currentStage - offset;
        if (_data.useChain || _data.repeatAllStages)
            return (stage, stage - GetIndexInRound(stage) + Last);
        if (_data.repeatLastStage)
            return (stage, Math.Max(stage, Last));
        // A player who has completed all stages is beyond the last one.
        return (Math.Min(stage, Last), Last);
    }

    /// <summary>Returns the awards of the player's round, and the points towards the next one.</summary>
    /// <param name="time">The time in which the event runs.</param>
    public RewardsChainScreen.Data GetRound(TimeRange? time)
    {
        var (stage, end) = GetStage(offset: 0);
        int first = end - Last;
        var points = StageInfo.OfNextPoint(_data, progress.StageProgressScore);
        return new(time, [.. Enumerable.Range(first, _data.AwardAmount).Select(GetAward)], stage - first, points.current, points.total);
    }

    /// <summary>Returns the award for a stage. If the stage has several, returns the first one.</summary>
    /// <param name="stage">The stage. Negative for the previous round of a chain, of which only the awards in <c>given</c> are still known.</param>
    /// <returns>The award, or an empty stack if it isn't known.</returns>
    public ItemStack GetAward(int stage)
    {
        int firstGiven = _currentStage - given.Count;
        if (given.At(stage - firstGiven) is { } award)
            return award.raw.FirstOrDefault();
        if (stage < 0)
            return default;
        int index = _data.repeatLastStage ? Math.Min(stage, Last) : GetIndexInRound(stage);
        // A chain's awards are chosen at random for each round, so the progress stores them.
        return _data.useChain ? progress.Awards.At(index) : _data.GetAwardBlock(_data.personalAwards[index].blockIndex).awards.FirstOrDefault();
    }

    // The operator % alone would give a negative result for a negative stage.
    int GetIndexInRound(int stage) => (stage % _data.AwardAmount + _data.AwardAmount) % _data.AwardAmount;
}
