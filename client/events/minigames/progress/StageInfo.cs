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

    /// <summary>Returns the stage of the last point of a score. If this point has completed the stage, its bar is full.</summary>
    public static StageInfo OfLastPoint(EventStageAwardData data, int score) => StageScoreFromTotal(data, score, score).First();

    /// <summary>Returns the stage of the next point after a score. If the last point has completed a stage, this is the following one, with 0 points.</summary>
    public static StageInfo OfNextPoint(EventStageAwardData data, int score) => StageScoreFromTotal(data, score, score).Last();

    /// <summary>Returns the stages through which a score moves when the player gains points.</summary>
    /// <remarks>
    /// An example with stages of 10 and 20 points: from 5 to 15 points, the first bar moves from 5 to 10 of 10, and the second one from 0 to 5 of 20.
    /// If the score stays at 10, the first bar stays at 10 of 10, and the second one at 0 of 20. Above 30, only the last bar is left, at 20 of 20.
    /// </remarks>
    /// <param name="score">The score before.</param>
    /// <param name="maxScore">The score afterwards.</param>
    public static IEnumerable<StageInfo> StageScoreFromTotal(EventStageAwardData data, int score, int maxScore)
    {
        // A lower score than before counts only the points of a new round.
        if (maxScore < score)
            maxScore += data.TotalAwardsScore;
        int last = data.personalAwards.LastOrDefault()?.scorePeriod ?? 0;
        // A score on the boundary of two stages belongs to both. Beyond the last stage, only its full bar is left.
        return GetBounds(data, maxScore)
            .SkipWhile(stage => stage.End < score)
            .TakeWhile(stage => stage.Start <= maxScore)
            .Select(stage => new StageInfo(Math.Max(score - stage.Start, 0), Math.Min(maxScore, stage.End) - stage.Start, stage.End - stage.Start))
            .DefaultIfEmpty(new(last, last, last));
    }

    /// <summary>Returns the scores at which each stage begins and ends, at least up to a certain score.</summary>
    static IEnumerable<(int Start, int End)> GetBounds(EventStageAwardData data, int score)
    {
        // The stages of a chain repeat in rounds without end.
        var stages = data is { UseChain: true, TotalAwardsScore: > 0 }
            ? Enumerable.Range(0, int.MaxValue).Select(data.GetAward)
            : data.EnumerateEventPersonalAwards(score);
        int start = 0;
        foreach (var stage in stages)
        {
            yield return (start, start + stage.scorePeriod);
            start += stage.scorePeriod;
        }
    }
}
