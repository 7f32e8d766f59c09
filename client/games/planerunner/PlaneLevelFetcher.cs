namespace Corvane.Games;

/// <summary>Generates the track of a race, and returns its rows one after another.</summary>
public sealed class PlaneLevelFetcher(PlaneLevelGenerator generator)
{
    readonly List<PlaneLevelGenerator.LevelSector> _sectors = [];
    int _next;

    public int CellsCount => _sectors.Count;

    public int CurrentLevelIndex { get; private set; }

    /// <summary>The last row that <see cref="TryFetchSector"/> has returned, or null before its first call.</summary>
    public PlaneLevelGenerator.LevelSector? CurrentSector => _next > 0 ? _sectors[_next - 1] : null;

    public float Speed => CurrentSector?.speed ?? 1;

    /// <summary>The average speed of the rows that <see cref="TryFetchSector"/> has returned, as a factor. 0 before its first call.</summary>
    public float AverageSpeed => _sectors.Take(_next).Select(row => row.speed).DefaultIfEmpty().Average();

    public bool IsLevelEnd => _next == _sectors.Count;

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

    /// <summary>Returns how many cells of one kind can be visible at once.</summary>
    /// <param name="rows">The number of rows that are visible at once.</param>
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
