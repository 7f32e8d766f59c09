namespace Corvane.Gui.Events;

/// <summary>The stages of an event, counted from 0, and their awards. After the last stage, they can repeat, as <see cref="StageRounds"/> explains.</summary>
sealed record StageAwardList(IEventStageAwardsProgress Progress)
{
    /// <summary>The player's stage when this list was created. It stays the same while a screen animates the stages before it.</summary>
    readonly int _currentStage = Progress.StageProgressCurrentStage;

    /// <summary>The awards that the player has just got, one for each completed stage. The last one belongs to the stage before the current one.</summary>
    public IReadOnlyList<Promotions.StageAwards> Given { get; init; } = [];

    StageRounds Rounds => new(Progress.AwardData);

    /// <summary>Returns the player's stage or an earlier one, and the last stage of its round.</summary>
    /// <param name="offset">How many stages to go back. 0 returns the player's stage.</param>
    public (int Stage, int End) GetStage(int offset)
    {
        int stage = _currentStage - offset;
        int end = Rounds.GetEnd(stage);
        // If stages don't repeat, a player who has completed all of them is beyond the last one.
        return (Math.Min(stage, end), end);
    }

    /// <summary>Returns the awards of the player's round, and the index of the next one among them.</summary>
    public (ItemStack[] Awards, int Next) GetRound()
    {
        var (stage, end) = GetStage(offset: 0);
        int count = Progress.AwardData.AwardAmount, first = end - count + 1;
        return ([.. Enumerable.Range(first, count).Select(GetAward)], stage - first);
    }

    /// <summary>Returns a stage's award, or an empty stack if it isn't known any more.</summary>
    /// <param name="stage">The stage. Negative for the previous round of a chain: only its awards in <see cref="Given"/> are known.</param>
    public ItemStack GetAward(int stage)
    {
        int firstGiven = _currentStage - Given.Count;
        if (stage >= firstGiven && stage < _currentStage)
            return Given[stage - firstGiven].raw.FirstOrDefault();
        if (stage < 0)
            return default;
        var data = Progress.AwardData;
        int index = Rounds.GetIndex(stage);
        return data.useChain ? Progress.Awards.At(index) : data.GetAwardBlock(data.personalAwards[index].blockIndex).awards.FirstOrDefault();
    }
}
