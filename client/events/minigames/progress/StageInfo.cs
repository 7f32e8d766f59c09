namespace Corvane.Gui.Events;

/// <summary>The points of one stage, as a bar shows them.</summary>
/// <param name="startCurrent">From where they grow.</param>
/// <param name="current">To where.</param>
/// <param name="total">Of how many.</param>
public readonly record struct StageInfo(int startCurrent, int current, int total)
{
    /// <summary>It was ended by these points.</summary>
    public bool IsCompletedNow => startCurrent < current && current == total;

    /// <summary>Share of the stage, from 0 to 1.</summary>
    public float Share => total > 0 ? (float)current / total : 1;

    /// <summary>All stages between two scores. If they are the same, the one in which the score lies: the end of a stage still belongs to it.</summary>
    /// <param name="data">Knows the stages.</param>
    /// <param name="score">Before.</param>
    /// <param name="maxScore">After. It is lower when a round of stages has ended meanwhile.</param>
    public static IEnumerable<StageInfo> StageScoreFromTotal(EventStageAwardData data, int score, int maxScore)
    {
        if (maxScore < score)
            maxScore += data.TotalAwardsScore;
        var last = new StageInfo();
        int end = 0;
        bool isAny = false;
        foreach (int period in GetPeriods(data, maxScore))
        {
            int start = end;
            end += period;
            last = new(period, period, period);
            if (end < score)
                continue;
            isAny = true;
            yield return new(Math.Max(score - start, 0), Math.Min(maxScore - start, period), period);
        }
        if (!isAny)
            yield return last;
    }

    /// <summary>Up to the stage that the score has begun. A chain of awards goes round and round.</summary>
    static IEnumerable<int> GetPeriods(EventStageAwardData data, int maxScore)
    {
        if (!data.useChain)
        {
            foreach (var award in data.EnumerateEventPersonalAwards(maxScore))
                yield return award.scorePeriod;
            yield break;
        }
        if (data.TotalAwardsScore < 1)
            yield break;
        for (int index = 0, start = 0; start <= maxScore; start += data.GetAward(index++).scorePeriod)
            yield return data.GetAward(index).scorePeriod;
    }
}
