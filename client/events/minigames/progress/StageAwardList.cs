namespace Corvane.Gui.Events;

/// <summary>The awards for an event's stages. The player sees them in rows, each with as many stages as the event defines. Stages are counted from 0.</summary>
/// <param name="given">The awards that the player has just got, one for each completed stage. The last one belongs to the stage before the current one.</param>
sealed class StageAwardList(IEventStageAwardsProgress progress, IReadOnlyList<Promotions.StageAwards> given)
{
    readonly EventStageAwardData _data = progress.AwardData;

    /// <summary>The player's stage when this list was created. It stays the same while a screen animates the stages before it.</summary>
    readonly int _currentStage = progress.StageProgressCurrentStage;

    /// <summary>Returns the player's stage or an earlier one, and the last stage of its row.</summary>
    /// <param name="offset">How many stages to go back. 0 returns the player's stage.</param>
    public (int Stage, int End) GetStage(int offset)
    {
        int stage = _currentStage - offset;
        int end = GetRowStart(stage) + _data.AwardAmount - 1;
        // A player who has all awards is beyond the last stage.
        return (Math.Min(stage, end), end);
    }

    /// <summary>Returns the row of the player's stage, and the points towards the next award.</summary>
    public RewardsChainScreen.Data GetRound(TimeRange? eventTime)
    {
        int stage = GetStage(offset: 0).Stage, first = GetRowStart(stage);
        var awards = Enumerable.Range(first, _data.AwardAmount).Select(GetAward);
        var points = StageInfo.OfNextPoint(_data, progress.StageProgressScore);
        return new(eventTime, [.. awards], stage - first, points.current, points.total);
    }

    /// <summary>Returns the first award for a stage. Empty for a negative stage, unless the player has just completed it.</summary>
    public ItemStack GetAward(int stage)
    {
        int firstGiven = _currentStage - given.Count;
        if (given.At(stage - firstGiven) is { } justGiven)
            return justGiven.raw.FirstOrDefault();
        if (stage < 0)
            return default;
        int index = stage - GetRowStart(stage);
        // A chain's awards are chosen at random for each round, so the progress stores them.
        return _data.useChain ? progress.Awards.At(index) : _data.GetAwardBlock(_data.personalAwards[index].blockIndex).awards.FirstOrDefault();
    }

    /// <summary>Returns the first stage of a stage's row. The examples are for an event with ten stages, of which the player has completed twelve.</summary>
    int GetRowStart(int stage)
    {
        int count = _data.AwardAmount, roundStart = (int)Math.Floor((double)stage / count) * count;
        return _data switch
        {
            // 0 to 9, because each round is counted from 0. The stages of the previous round are now -10 to -1.
            { useChain: true } => roundStart,
            // 3 to 12. Stages 9 to 12 all have the last award.
            { repeatLastStage: true } => Math.Max(stage - count + 1, 0),
            // 10 to 19, with the same awards as 0 to 9.
            { repeatAllStages: true } => roundStart,
            // Always 0 to 9. No further stages follow.
            _ => 0,
        };
    }
}
