namespace Corvane.Gui.Events;

/// <summary>The points of one stage, as a progress bar shows them.</summary>
/// <param name="startCurrent">The points at the start of the animation.</param>
/// <param name="current">The points at its end.</param>
/// <param name="total">The points that the stage needs.</param>
public readonly record struct StageInfo(int startCurrent, int current, int total)
{
    /// <summary>Whether the new points have completed the stage.</summary>
    public bool IsCompletedNow => startCurrent < current && current == total;

    /// <summary>The share of the stage that is complete, from 0 to 1.</summary>
    public float Share => total > 0 ? (float)current / total : 1;

    /// <summary>Returns all stages between two scores. If the scores are equal, returns the stage that contains the score; a score at a boundary belongs to the earlier stage.</summary>
    /// <param name="data">The record that defines the stages.</param>
    /// <param name="score">The score before.</param>
    /// <param name="maxScore">The score after. It is lower if a round of stages has ended in between.</param>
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

    /// <summary>Returns the points of each stage, up to the one that the score has reached. The stages of a chain repeat.</summary>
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
