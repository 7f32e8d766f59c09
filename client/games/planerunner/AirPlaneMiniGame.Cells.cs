namespace Corvane.Games;

// The cells of the track: flags, obstacles and boosters. They come in rows with up to one cell on each lane. Several rows form a section of the track.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>The distances from the plane to the first row at the start of the race, and from the last row to the finish, in UI units.</summary>
    const float Lead = 4 * Space, Home = 3 * Space;

    readonly Dictionary<RunnerCellConfig, CellBehaviour> _cellByData = Cells.ToDictionary(cell => cell, CellBehaviour.Create);
    readonly Dictionary<RunnerCellConfig, ViewPool<CellView>> _viewPools;

    /// <summary>The position on the course where the next new row will appear.</summary>
    float _nextRow = Lead;

    /// <summary>Whether the plane has a booster that multiplies the points of flags.</summary>
    bool _isMultiplied;

    /// <summary>All kinds of cells that a track can contain, such as flags, obstacles and boosters.</summary>
    public static IEnumerable<RunnerCellConfig> Cells => GameData.All<RunnerCellsDataConfig>().SelectMany(container => container.elements);

    /// <summary>All kinds of boosters, whether the plane has picked them up or not.</summary>
    public IEnumerable<BoosterCellBehaviour> Boosters => _cellByData.Values.OfType<BoosterCellBehaviour>();

    public PlaneLevelFetcher LevelFetcher { get; } = new(PlaneMiniGameConfig.Instance!.chainLevelGenerator);

    /// <summary>The position of the finish on the course.</summary>
    public float Finish { get; private set; }

    /// <summary>The position on the course where the newest visible section of the track starts.</summary>
    public float SectorStart { get; private set; }

    /// <summary>The distance from the plane at which new rows appear, just outside the screen.</summary>
    float PlaneOffset => Course.ViewDistance + CellView.Reach;

    /// <summary>Loads the models of the plane and of all cells.</summary>
    public static Task Load() => Task.WhenAll(Cells
        .SelectMany(cell => cell is GamePointsRunnerCellConfig ? [cell.prefab.guid, CoinCellView.GetGolden(cell)] : (string[])[cell.prefab.guid])
        .Append(PlaneView.Model).Distinct().Select(App.Assets.LoadAsync<Model>));

    /// <summary>Called by a lane when the plane touches one of its cells. The lane has already removed the cell.</summary>
    internal void Meet(CellView view)
    {
        var behaviour = _cellByData[view.Data];
        if (view.Data.CellType == RunnerCellConfig.LevelCellType.Barrier)
        {
            // Between two lanes, the plane can touch two obstacles at once. Only the first one counts as a crash.
            if (!IsPause)
                Crash(view).Forget();
        }
        else if (behaviour.Collide(RaceData))
        {
            foreach (var booster in RaceData.boosters)
                if (!booster.Passed)
                    booster.OnCollideBoost(RaceData, view.Data);
            if (view is CoinCellView)
                Plane.Trail.AddFlag();
            Collected?.Invoke(behaviour);
        }
        ReturnToPool(view);
    }

    /// <summary>Called by a lane when the plane approaches an obstacle or a booster.</summary>
    internal void Announce(CellView view)
    {
        // After a crash the plane can't be steered, so a tutorial that starts now would never end.
        if (IsPause)
            return;
        view.IsAnnounced = true;
        CellNear?.Invoke(view);
    }

    internal void ReturnToPool(CellView view) => _viewPools[view.Data].RemoveObject(view);

    /// <summary>Creates as many cells of each kind as can be visible at once, and draws them for one frame.</summary>
    Task PrepareCells()
    {
        int rowsInSight = (int)((PlaneOffset + Course.Behind + CellView.Reach) / Space) + 2;
        return Task.WhenAll(_viewPools.Select(entry => entry.Value.Prepare(LevelFetcher.CountMost(entry.Key, rowsInSight))));
    }

    /// <summary>Adds the rows of the track that come into view.</summary>
    void FetchLevelSectors()
    {
        while (_nextRow < Plane.CoursePosition.X + PlaneOffset)
        {
            // The steering tutorial delays the cells, so the finish moves away by the same distance.
            if (IsActiveTutorial)
                MoveFinish(Finish + Space);
            else
                AddRow();
            _nextRow += Space;
        }
    }

    void MoveFinish(float position)
    {
        Finish = position;
        Course.Guests.MoveTo(position);
    }

    /// <summary>Adds the next row of the track. Does nothing after the last row.</summary>
    void AddRow()
    {
        var previousSector = LevelFetcher.CurrentSector?.sectorFileId;
        if (LevelFetcher.TryFetchSector() is not { } row)
            return;
        if (row.sectorFileId != previousSector)
            SectorStart = _nextRow - Space / 2;
        for (int i = 0; i < _lines.Length; i++)
            if (row.data[i] is { } cell)
                _lines[i].Add(_viewPools[cell].CreateObject(), _nextRow, _isMultiplied);
    }

    /// <summary>Advances the boosters. Flags and the plane change their colours while a booster multiplies points.</summary>
    void UpdateBoosters(float seconds)
    {
        bool isMultiplied = false;
        foreach (var booster in RaceData.boosters)
        {
            if (!booster.Passed)
                booster.OnUpdateBoost(seconds);
            isMultiplied |= booster is MultiplierCellBehaviour { Passed: false };
        }
        if (_isMultiplied == isMultiplied)
            return;
        _isMultiplied = Plane.BoosterFlagEnabled = isMultiplied;
        foreach (var line in _lines)
            line.SetGlow(isMultiplied);
    }
}
