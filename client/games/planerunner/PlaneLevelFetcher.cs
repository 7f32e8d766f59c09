using Corvane.Modules;

namespace Corvane.Games;

/// <summary>Hands out the rows of a track, one after the other.</summary>
public sealed class PlaneLevelFetcher(PlaneLevelGenerator generator)
{
    readonly List<PlaneLevelGenerator.LevelSector> _sectors = [];
    int _next;

    /// <summary>Rows of the track.</summary>
    public int CellsCount => _sectors.Count;

    /// <summary>The track that was made.</summary>
    public int CurrentLevelIndex { get; private set; }

    /// <summary>The last row that was handed out.</summary>
    public PlaneLevelGenerator.LevelSector? CurrentSector => _next > 0 ? _sectors[_next - 1] : null;

    public float Speed => CurrentSector?.speed ?? 1;

    /// <summary>There are no more rows.</summary>
    public bool IsLevelEnd => _next == _sectors.Count;

    /// <summary>Makes the track.</summary>
    public void Start(Promotions.StartMinigameResponse race)
    {
        _sectors.Clear();
        _next = 0;
        var track = generator.GenerateLevel(race.Seed, race.CurrentLevelIndex, race.PlayerStage, disableRequirements: false);
        while (track.MoveNext())
            _sectors.Add(track.Current);
        CurrentLevelIndex = generator.CurrentLevelIndex;
    }

    public PlaneLevelGenerator.LevelSector? TryFetchSector() => IsLevelEnd ? null : _sectors[_next++];

    /// <summary>The most cells of a kind that so many rows in a row have.</summary>
    public int CountMost(RunnerCellConfig cell, int rows)
    {
        int most = 0, now = 0;
        for (int i = 0; i < _sectors.Count; i++)
        {
            now += _sectors[i].data.Count(cell.Equals);
            if (i >= rows)
                now -= _sectors[i - rows].data.Count(cell.Equals);
            most = Math.Max(most, now);
        }
        return most;
    }
}
