namespace Corvane.Games;

/// <summary>Generates the track of a race, and returns its rows one after another. Some names call the track a level, and a row a sector or cell.</summary>
public sealed class PlaneLevelFetcher(PlaneLevelGenerator generator)
{
    readonly List<PlaneLevelGenerator.LevelSector> _track = [];
    int _fetchedRows;

    // The whole track

    public int CellsCount => _track.Count;

    /// <summary>The track's index. It can be higher than requested, because tracks that don't fit the player's stage are skipped.</summary>
    public int CurrentLevelIndex { get; private set; }

    public void Start(Promotions.StartMinigameResponse race)
    {
        _track.Clear();
        _fetchedRows = 0;
        var rows = generator.GenerateLevel(race.Seed, race.CurrentLevelIndex, race.PlayerStage, disableRequirements: false);
        while (rows.MoveNext())
            _track.Add(rows.Current);
        CurrentLevelIndex = generator.CurrentLevelIndex;
    }

    /// <summary>Returns how many objects of one kind can be visible at once.</summary>
    /// <param name="rows">The number of rows that are visible at once.</param>
    public int CountMost(RunnerCellConfig cell, int rows)
    {
        int[] counts = [.. _track.Select(row => row.data.Count(cell.Equals))];
        var countsInView = counts.Select((_, first) => counts.Skip(first).Take(rows).Sum());
        return countsInView.DefaultIfEmpty().Max();
    }

    // The rows that have come into view

    public bool IsLevelEnd => _fetchedRows == _track.Count;

    /// <summary>The last row that <see cref="TryFetchSector"/> has returned, or null before its first call.</summary>
    public PlaneLevelGenerator.LevelSector? CurrentSector => _fetchedRows > 0 ? _track[_fetchedRows - 1] : null;

    /// <summary>The speed of the newest row, as a factor. The plane adapts to it as soon as the row appears.</summary>
    public float Speed => CurrentSector?.speed ?? 1;

    /// <summary>The average speed of the rows that <see cref="TryFetchSector"/> has returned, as a factor. 0 before its first call.</summary>
    public float AverageSpeed => _track.Take(_fetchedRows).Select(row => row.speed).DefaultIfEmpty().Average();

    /// <summary>Returns the next row, or null after the last one.</summary>
    public PlaneLevelGenerator.LevelSector? TryFetchSector() => IsLevelEnd ? null : _track[_fetchedRows++];
}
