namespace Corvane.Gui.Games;

/// <summary>Converts an event's score into a position on the <see cref="RiverMap"/>. There, all awards are equally far apart, unlike their scores.</summary>
sealed class RiverMapScale(EventPersonalAward[] awards)
{
    /// <summary>Returns the total score at which a stage is reached.</summary>
    public int GetScore(int stage) => awards.Take(stage + 1).Sum(award => award.scorePeriod);

    public RiverMap.Stage[] GetStages(int score) =>
        [.. awards.Select((_, stage) => new RiverMap.Stage(score >= GetScore(stage), HasAward: true, $"{GetScore(stage)}"))];

    /// <summary>Returns the position on the map for a score: 0 at the start, 1 at the last award.</summary>
    public float GetPosition(int score)
    {
        int from = 0;
        for (int stage = 0; stage < awards.Length; stage++)
        {
            int next = GetScore(stage);
            if (score < next)
                return (stage + (score - from) / (float)(next - from)) / awards.Length;
            from = next;
        }
        return 1;
    }
}
