namespace Corvane.Gui.Events;

/// <summary>The awards for an event's stages, as the player sees them.</summary>
/// <remarks>
/// Stages are counted from 0, including repetitions. The player sees a round of them at a time: if an event has the awards A, B and C, first stages 0 to 2.
/// If all stages repeat, 3 to 5 are the next round. If only the last one does, each repetition ends a round: 1 to 3 (B C C), then 2 to 4 (C C C).
/// With <c>useChain</c>, the count starts again in each round, and stage -1 is the C of the previous round.
/// </remarks>
/// <param name="given">The awards that the player has just got, one for each completed stage. The last one belongs to the stage before the current one.</param>
sealed class StageAwardList(IEventStageAwardsProgress progress, IReadOnlyList<Promotions.StageAwards> given)
{
    readonly EventStageAwardData _data = progress.AwardData;

    /// <summary>The player's stage when this list was created. It stays the same while a screen animates the stages before it.</summary>
    readonly int _currentStage = progress.StageProgressCurrentStage;

    /// <summary>Returns the player's stage, or an earlier one.</summary>
    /// <param name="offset">How many stages to go back. 0 returns the player's stage.</param>
    public int GetStage(int offset)
    {
        int stage = _currentStage - offset;
        // Without repetitions, a player who has all awards stays at the last stage.
        return _data.Repetition == StageRepetition.None ? Math.Min(stage, _data.AwardAmount - 1) : stage;
    }

    /// <summary>Returns the last stage of the round to which a stage belongs. Its award is shown as the final one.</summary>
    public int GetEnd(int stage) => GetStart(stage) + _data.AwardAmount - 1;

    /// <summary>Returns all awards of the player's round, and the points towards the next one.</summary>
    public RewardsChainScreen.Data GetRound(TimeRange? eventTime)
    {
        int stage = GetStage(offset: 0), start = GetStart(stage);
        var awards = Enumerable.Range(start, _data.AwardAmount).Select(GetAward);
        var points = StageInfo.OfNextPoint(_data, progress.StageProgressScore);
        return new(eventTime, [.. awards], currentStage: stage - start, points.current, points.total);
    }

    /// <summary>Returns the award that is shown for a stage, the first one if it has several. Empty if there is none or it isn't known any more.</summary>
    public ItemStack GetAward(int stage)
    {
        int firstGiven = _currentStage - given.Count;
        if (given.At(stage - firstGiven) is { } justGiven)
            return justGiven.raw.FirstOrDefault();
        // A negative stage doesn't exist, or belongs to the previous round, whose awards are no longer known.
        return stage < 0 ? default : GetConfigured(index: stage - GetStart(stage));
    }

    /// <summary>Returns the award of the stage with this index in the settings. With <c>useChain</c>, it was chosen at random when the round began.</summary>
    ItemStack GetConfigured(int index) =>
        _data.UseChain ? progress.Awards.At(index) : _data.GetAwardBlock(_data.personalAwards[index].blockIndex).awards.FirstOrDefault();

    /// <summary>Returns the first stage of the round to which a stage belongs.</summary>
    int GetStart(int stage) => _data.Repetition == StageRepetition.AllStages
        ? stage - (int)MathUtils.Mod(stage, _data.AwardAmount)
        : Math.Max(0, stage - _data.AwardAmount + 1);
}
