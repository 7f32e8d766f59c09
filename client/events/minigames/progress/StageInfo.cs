namespace Corvane.Gui.Events;

/// <summary>The points of one stage, as a progress bar shows them.</summary>
/// <param name="startCurrent">The points at the start of the bar's animation.</param>
/// <param name="current">The points at the end of the animation.</param>
/// <param name="total">The points that the stage needs.</param>
public readonly record struct StageInfo(int startCurrent, int current, int total)
{
    /// <summary>Whether the new points have completed the stage.</summary>
    public bool IsCompletedNow => startCurrent < current && current == total;

    /// <summary>The share of the stage that is complete, from 0 to 1.</summary>
    public float Share => total > 0 ? (float)current / total : 1;

    /// <summary>Returns all stages between two scores.</summary>
    /// <remarks>
    /// If the scores are equal, returns the stage that contains the score. At the boundary of two stages, returns both: the completed one, which a bar
    /// shows as full until there are more points, and the next one.
    /// If the score is beyond the last stage, returns the last stage as complete.
    /// </remarks>
    /// <param name="maxScore">The new score. It is lower than the old one if a new round of stages has started, which counts its points from 0.</param>
    public static IEnumerable<StageInfo> StageScoreFromTotal(EventStageAwardData data, int score, int maxScore)
    {
        if (maxScore < score)
            maxScore += data.TotalAwardsScore;
        int[] periods = [.. GetPeriods(data, maxScore)];
        int start = 0;
        foreach (int period in periods)
        {
            if (start + period >= score)
                yield return new(Math.Max(score - start, 0), Math.Min(maxScore - start, period), period);
            start += period;
        }
        bool isBeyondLast = start < score || periods.Length == 0;
        if (isBeyondLast)
        {
            int last = periods.LastOrDefault();
            yield return new(last, last, last);
        }
    }

    /// <summary>Returns how many points each stage needs, from the first stage to the one that contains the score.</summary>
    static IEnumerable<int> GetPeriods(EventStageAwardData data, int score)
    {
        // With a chain, the stages repeat in rounds without end.
        if (!data.useChain)
        {
            foreach (var award in data.EnumerateEventPersonalAwards(score))
                yield return award.scorePeriod;
            yield break;
        }
        if (data.TotalAwardsScore < 1)
            yield break;
        int start = 0;
        for (int index = 0; start <= score; index++)
        {
            int period = data.GetAward(index).scorePeriod;
            yield return period;
            start += period;
        }
    }
}
