namespace Corvane.Gui.Events;

/// <summary>The awards for an event's stages, which are counted from 0.</summary>
/// <remarks>
/// All stages together are a round. With <c>repeatAllStages</c>, another round with the same awards follows: stages 10 to 19 if there are ten. With
/// <c>useChain</c>, the next round has other, random awards. It begins with stage 0 again, so the stages of the previous round are now -10 to -1.
/// With <c>repeatLastStage</c>, all further stages have the award of the last one. Otherwise, there are no further stages.
/// </remarks>
/// <param name="given">The awards that the player has just got, one for each completed stage. The last one belongs to the stage before the current one.</param>
sealed class StageAwardList(IEventStageAwardsProgress progress, IReadOnlyList<Promotions.StageAwards> given)
{
    readonly EventStageAwardData _data = progress.AwardData;

    /// <summary>The player's stage when this list was created. It stays the same while a screen animates the stages before it.</summary>
    readonly int _currentStage = progress.StageProgressCurrentStage;

    /// <summary>Returns the player's stage or an earlier one, and the last stage of its round.</summary>
    /// <param name="offset">How many stages to go back. 0 returns the player's stage.</param>
    public (int Stage, int End) GetStage(int offset)
    {
        int stage = _currentStage - offset;
        int end = GetRoundStart(stage) + _data.AwardAmount - 1;
        // A player who has all awards is beyond the last stage.
        return (Math.Min(stage, end), end);
    }

    /// <summary>Returns the awards of the player's round, and the points towards the next one.</summary>
    public RewardsChainScreen.Data GetRound(TimeRange? eventTime)
    {
        int stage = GetStage(offset: 0).Stage, first = GetRoundStart(stage);
        var awards = Enumerable.Range(first, _data.AwardAmount).Select(GetAward);
        var points = StageInfo.OfNextPoint(_data, progress.StageProgressScore);
        return new(eventTime, [.. awards], stage - first, points.current, points.total);
    }

    /// <summary>Returns the award for a stage. If the stage has several, returns the first one.</summary>
    /// <returns>The award. For a negative stage, an empty stack, unless the player has just completed this stage.</returns>
    public ItemStack GetAward(int stage)
    {
        int firstGiven = _currentStage - given.Count;
        if (given.At(stage - firstGiven) is { } award)
            return award.raw.FirstOrDefault();
        if (stage < 0)
            return default;
        int index = stage - GetRoundStart(stage);
        // A chain's awards are chosen at random for each round, so the progress stores them.
        return _data.useChain ? progress.Awards.At(index) : _data.GetAwardBlock(_data.personalAwards[index].blockIndex).awards.FirstOrDefault();
    }

    /// <summary>Returns the first stage of the round to which a stage belongs.</summary>
    int GetRoundStart(int stage)
    {
        int count = _data.AwardAmount;
        if (_data.useChain || _data is { repeatAllStages: true, repeatLastStage: false })
            return (int)MathF.Floor((float)stage / count) * count;
        // Each repetition of the last stage moves the round on by one stage, so that it still ends with the player's stage.
        return _data.repeatLastStage ? Math.Max(stage - count + 1, 0) : 0;
    }
}
