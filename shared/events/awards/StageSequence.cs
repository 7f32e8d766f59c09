namespace Corvane;

/// <summary>The stages of an event in the order in which the player reaches them. The sequence can be endless, because stages can repeat.</summary>
sealed class StageSequence
{
    readonly EventPersonalAward[] _stages;

    /// <summary>The stages that follow again and again after the last one. Empty if the sequence has an end.</summary>
    readonly EventPersonalAward[] _repeated;

    public StageSequence(EventStageAwardData data)
    {
        // Stages without points are invalid. They could repeat forever at the same score, so the sequence ends before the first of them.
        _stages = [.. data.personalAwards.TakeWhile(stage => stage.scorePeriod > 0)];
        bool isValid = _stages.Length == data.personalAwards.Length;
        _repeated = isValid ? GetRepeated(data) : [];
    }

    /// <summary>Returns all stages that the player hasn't reached with a score.</summary>
    public IEnumerable<StageInSequence> GetBeyond(int score)
    {
        var sequence = Place(_stages, 0, 0);
        if (_repeated.Length > 0)
            sequence = sequence.Concat(Repeat(score));
        return sequence.SkipWhile(stage => stage.Score <= score);
    }

    static EventPersonalAward[] GetRepeated(EventStageAwardData data)
    {
        if (data.repeatLastStage)
            return [.. data.personalAwards.TakeLast(1)];
        return data.repeatAllStages ? data.personalAwards : [];
    }

    /// <summary>Returns the repetitions, without end. Leaves out those that the player has completed, because there can be millions of them.</summary>
    /// <param name="score">The player's score.</param>
    IEnumerable<StageInSequence> Repeat(int score)
    {
        long firstStart = SumPoints(_stages), points = SumPoints(_repeated);
        long completed = Math.Max(0, score - firstStart) / points;
        for (long i = completed; ; i++)
            foreach (var stage in Place(_repeated, _stages.Length + (int)i * _repeated.Length, firstStart + i * points))
                yield return stage;
    }

    /// <summary>Places stages one after another in the sequence.</summary>
    /// <param name="index">The index of the first one.</param>
    /// <param name="score">The score that the player already has before the first one.</param>
    static IEnumerable<StageInSequence> Place(EventPersonalAward[] stages, int index, long score)
    {
        foreach (var stage in stages)
        {
            score += stage.scorePeriod;
            yield return new(index, score, stage);
            index++;
        }
    }

    static long SumPoints(EventPersonalAward[] stages) => stages.Sum(stage => (long)stage.scorePeriod);
}

/// <summary>A stage in a <see cref="StageSequence"/>.</summary>
/// <param name="Index">The number of stages before this one, including repetitions.</param>
/// <param name="Score">The score at which the player reaches the stage.</param>
/// <param name="Award">The stage as it is configured.</param>
readonly record struct StageInSequence(int Index, long Score, EventPersonalAward Award)
{
    /// <summary>The score at which the player reaches the previous stage.</summary>
    public long PreviousScore => Score - Award.scorePeriod;
}
