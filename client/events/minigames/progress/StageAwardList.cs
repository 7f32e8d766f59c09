namespace Corvane.Gui.Events;

/// <summary>The awards for an event's stages, as the player sees them.</summary>
/// <remarks>Stages are counted from 0, including repetitions. Only with <c>useChain</c>, each round starts at 0, and earlier stages are negative.</remarks>
/// <param name="given">The awards that the player has just got, one for each completed stage. The last one belongs to the stage before the current one.</param>
sealed class StageAwardList(IEventStageAwardsProgress progress, IReadOnlyList<Promotions.StageAwards> given)
{
    readonly EventStageAwardData _data = progress.AwardData;

    /// <summary>The player's stage when this list was created. It stays the same while a screen animates the stages before it.</summary>
    readonly int _currentStage = progress.StageProgressCurrentStage;

    int LastIndex => _data.AwardAmount - 1;

    /// <summary>Returns the player's stage, or an earlier one.</summary>
    /// <param name="offset">How many stages to go back. 0 returns the player's stage.</param>
    public int GetStage(int offset)
    {
        int stage = _currentStage - offset;
        // Without repetitions, a player who has all awards stays at the last stage.
        return _data.Repetition == StageRepetition.None ? Math.Min(stage, LastIndex) : stage;
    }

    /// <summary>Returns the last stage of the round to which a stage belongs. Its award is shown as the final one.</summary>
    /// <remarks>If only the last stage repeats, each repetition is a final one.</remarks>
    public int GetEnd(int stage) => stage + LastIndex - GetIndex(stage);

    /// <summary>Returns all awards up to the final one, and the points towards the next one.</summary>
    public RewardsChainScreen.Data GetRound(TimeRange? eventTime)
    {
        int stage = GetStage(offset: 0), index = GetIndex(stage);
        var awards = Enumerable.Range(stage - index, _data.AwardAmount).Select(GetAward);
        var points = StageInfo.OfNextPoint(_data, progress.StageProgressScore);
        return new(eventTime, [.. awards], index, points.current, points.total);
    }

    /// <summary>Returns the first award for a stage, or an empty stack if there is none or it isn't known any more.</summary>
    public ItemStack GetAward(int stage)
    {
        int firstGiven = _currentStage - given.Count;
        if (given.At(stage - firstGiven) is { } justGiven)
            return justGiven.raw.FirstOrDefault();
        // A negative stage doesn't exist, or belongs to the previous round, whose awards are no longer known.
        if (stage < 0)
            return default;
        int index = GetIndex(stage);
        // With useChain, each stage has one award, which was chosen at random when the round began. Otherwise, it gives all awards of its block.
        return _data.UseChain ? progress.Awards.At(index) : _data.GetAwardBlock(_data.personalAwards[index].blockIndex).awards.FirstOrDefault();
    }

    /// <summary>Returns the index of a stage, which can be negative, in the event's settings. These contain repeated stages only once.</summary>
    int GetIndex(int stage)
    {
        int count = _data.AwardAmount;
        return _data.Repetition == StageRepetition.AllStages ? (stage % count + count) % count : Math.Min(stage, LastIndex);
    }
}
