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

    /// <summary>Returns the stage that a score belongs to. A score that has just completed a stage belongs to that one, so that its bar stays full.</summary>
    public static StageInfo At(EventStageAwardData data, int score) => StageScoreFromTotal(data, score, score).First();

    /// <summary>Returns the stage to which the next points belong. Directly after a completed stage, this is the following one, with 0 points.</summary>
    public static StageInfo NextAt(EventStageAwardData data, int score) => StageScoreFromTotal(data, score, score).Last();

    /// <summary>Returns the stages through which a score moves when the player gains points.</summary>
    /// <remarks>
    /// An example with stages of 10 and 20 points: from 5 to 15 points, the first bar moves from 5 to 10 of 10, and the second one from 0 to 5 of 20.
    /// If the score stays at 10, the first bar stays at 10 of 10, and the second one at 0 of 20. Above 30, only the last bar is left, at 20 of 20.
    /// </remarks>
    /// <param name="score">The score before.</param>
    /// <param name="maxScore">The score afterwards. It may be lower, if it counts only the points of a new round.</param>
    public static IEnumerable<StageInfo> StageScoreFromTotal(EventStageAwardData data, int score, int maxScore)
    {
        if (maxScore < score)
            maxScore += data.TotalAwardsScore;
        // The stages of a chain repeat in rounds without end.
        var stages = data is { useChain: true, TotalAwardsScore: > 0 }
            ? Enumerable.Range(0, int.MaxValue).Select(data.GetAward)
            : data.EnumerateEventPersonalAwards(maxScore);
        int start = 0, period = 0;
        foreach (var stage in stages)
        {
            // A score on the boundary belongs to two stages: the full one and the next. So neither comparison excludes it.
            if (start > maxScore)
                yield break;
            period = stage.scorePeriod;
            if (start + period >= score)
                yield return new(Math.Max(score - start, 0), Math.Min(maxScore - start, period), period);
            start += period;
        }
        bool isBeyondLast = start < score || period == 0;
        if (isBeyondLast)
            yield return new(period, period, period);
    }
}
