namespace Corvane.Gui.Games;

/// <summary>The awards of an event on the map of the river. They lie at equal distances, whatever score lies between them.</summary>
sealed class AwardRoute(EventPersonalAward[] awards)
{
    /// <summary>At which a stage is reached.</summary>
    public int GetScore(int stage) => awards.Take(stage + 1).Sum(award => award.scorePeriod);

    public RiverMap.Stage[] GetStages(int score) => [.. awards.Select((_, stage) => new RiverMap.Stage(score >= GetScore(stage), HasAward: true, $"{GetScore(stage)}"))];

    /// <returns>How far such a score leads, from 0 to 1.</returns>
    public float GetWay(int score)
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
