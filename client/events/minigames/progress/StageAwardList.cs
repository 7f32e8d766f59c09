namespace Corvane.Gui.Events;

/// <summary>The awards for an event's stages. The player sees one round of them at a time.</summary>
/// <remarks>
/// Stages are counted from 0, including repetitions. These are the rounds of an event with the awards A, B and C:
/// <code>
///                     First round     Second round    Third round
/// No repetition       0 to 2: A B C
/// All stages repeat   0 to 2: A B C   3 to 5: A B C   6 to 8: A B C
/// Last stage repeats  0 to 2: A B C   1 to 3: B C C   2 to 4: C C C
/// </code>
/// With <c>useChain</c>, all stages repeat, but the count starts again in each round. Stage -1 is then the last one of the previous round.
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
        // Each repetition of the last stage ends a round. All stages before the repetitions belong to the first round.
        : Math.Max(0, stage - _data.AwardAmount + 1);
}
