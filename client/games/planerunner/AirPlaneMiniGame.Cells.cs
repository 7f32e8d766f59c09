namespace Corvane.Games;

// What the plane meets on its way: flags, obstacles and boosters. They are called cells. AirPlaneMiniGame.Track.cs places them on the lanes.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>What happens when the plane touches a cell, for each kind of cell.</summary>
    readonly Dictionary<RunnerCellConfig, CellBehaviour> _cellByData = Cells.ToDictionary(cell => cell, CellBehaviour.Create);

    /// <summary>All kinds of cells that a track can contain.</summary>
    public static IEnumerable<RunnerCellConfig> Cells => GameData.All<RunnerCellsDataConfig>().SelectMany(container => container.elements);

    /// <summary>All kinds of boosters, whether the plane has picked them up or not.</summary>
    public IEnumerable<BoosterCellBehaviour> Boosters => _cellByData.Values.OfType<BoosterCellBehaviour>();

    /// <summary>Loads the models of the plane and of all cells.</summary>
    public static Task Load()
    {
        var goldenFlags = Cells.OfType<GamePointsRunnerCellConfig>().Select(CoinCellView.GetGolden);
        var models = Cells.Select(cell => cell.prefab.guid).Concat(goldenFlags).Append(PlaneView.Model).Distinct();
        return Task.WhenAll(models.Select(App.Assets.LoadAsync<Model>));
    }

    /// <summary>Called by a lane when the plane approaches an obstacle or a booster.</summary>
    internal void Announce(CellView view)
    {
        // After a crash, a tutorial would be aborted at once, and wouldn't be shown again during this event.
        if (IsPause)
            return;
        view.IsAnnounced = true;
        CellNear?.Invoke(view);
    }

    /// <summary>Called by a lane when the plane touches one of its cells. The lane has already removed the cell.</summary>
    internal void Meet(CellView view)
    {
        bool isObstacle = view.Data.CellType == RunnerCellConfig.LevelCellType.Barrier;
        // Between two lanes, the plane can touch two obstacles at once. The first one pauses the race, and only that one counts as a crash.
        if (!isObstacle)
            Collect(view);
        else if (!IsPause)
            Crash(view).Forget();
        ReturnToPool(view);
    }

    /// <summary>Gives the player the points or the booster of a cell. Other cells, such as goods, are only decoration.</summary>
    void Collect(CellView view)
    {
        var behaviour = _cellByData[view.Data];
        bool isCollected = behaviour.Collide(RaceData);
        if (!isCollected)
            return;
        foreach (var booster in RaceData.boosters)
            if (!booster.Passed)
                booster.OnCollideBoost(RaceData, view.Data);
        if (view is CoinCellView)
            Plane.Trail.AddFlag();
        Collected?.Invoke(behaviour);
    }

    /// <summary>Advances the boosters. While one of them multiplies points, the flags on the lanes are golden, and the plane carries an extra flag.</summary>
    void UpdateBoosters(float seconds)
    {
        bool isMultiplied = false;
        foreach (var booster in RaceData.boosters)
        {
            if (!booster.Passed)
                booster.OnUpdateBoost(seconds);
            isMultiplied |= booster is MultiplierCellBehaviour { Passed: false };
        }
        Plane.BoosterFlagEnabled = isMultiplied;
        foreach (var line in _lines)
            line.SetGlow(isMultiplied);
    }
}
