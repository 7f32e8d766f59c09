using Corvane.Modules;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A race of the plane along its lanes: rows of cells come from the right, flags are collected, and whoever hits a barrier is out.</summary>
/// <remarks>It stands still until <see cref="Continue"/>. While it runs, it takes no memory.</remarks>
public sealed partial class AirPlaneMiniGame
{
    // The tracks of the content are proved fair for these figures and for the radii of plane and cells.

    /// <summary>Units in a second, and between two rows.</summary>
    public const float Speed = 360, Space = 120;

    const float changeLineTime = .25f, changeSpeedSense = 7.5f;

    static readonly float[] Lanes = [218, 0, -218];

    /// <summary>Seconds of a frame. A window that hung for longer has only made the race wait.</summary>
    const float LongestStep = .05f;

    /// <summary>From the plane to the first row, when a race begins.</summary>
    const float Lead = 4 * Space;

    /// <summary>From the last row to the finish.</summary>
    const float Home = 3 * Space;

    /// <summary>Where it comes down: so far above the middle lane.</summary>
    const float Landing = -60;

    /// <summary>Seconds in which the player sees what has happened.</summary>
    const float afterCollideDelay = 1.1f;

    readonly PlaneEventPromoBehaviour _behaviour;
    readonly Dictionary<RunnerCellConfig, CellBehaviour> _cellByData;
    readonly Dictionary<RunnerCellConfig, ViewPool<CellView>> _viewPools;
    readonly Line[] _lines;
    readonly PlaneLevelFetcher _levelFetcher = new(PlaneMiniGameConfig.Instance!.chainLevelGenerator);

    /// <summary>Where the next row lies.</summary>
    float _nextRow = Lead;

    float _lastChangeLineTime = changeLineTime, _changeStart;

    /// <summary>So far a crash has thrown the plane back from where the player looks. The view waits for it.</summary>
    float _lag;
    int _currentLineIndex = 1;
    bool _levelDone;

    /// <param name="behaviour">The event that it is flown for.</param>
    /// <param name="race">As the server has begun it.</param>
    /// <param name="course">With all models loaded.</param>
    /// <param name="sounds">Loaded.</param>
    public AirPlaneMiniGame(PlaneEventPromoBehaviour behaviour, Promotions.StartMinigameResponse race, RaceCourse course, RaceSounds sounds)
    {
        (_behaviour, Course, Race, Sounds) = (behaviour, course, race, sounds);
        RaceData = new() { lastWon = race.LastGameWon };
        course.Object.AddChild(Sky);
        Plane = Sky.AddChild(new PlaneView(course));
        Sky.AddChild(Plane.Trail);
        _lines = Array.ConvertAll(Lanes, height => new Line(this, height));
        _cellByData = Cells.ToDictionary(cell => cell, CellBehaviour.Create);
        _viewPools = Cells.ToDictionary(cell => cell, cell => new ViewPool<CellView>(() => Sky.AddChild(CellView.Create(cell))));
        _levelFetcher.Start(race);
        Finish = Lead + (_levelFetcher.CellsCount - 1) * Space + Home;
        Plane.MoveTo(new(0, Lanes[_currentLineIndex]), 0);
    }

    /// <summary>All that can lie on a track.</summary>
    public static IEnumerable<RunnerCellConfig> Cells => GameData.All<RunnerCellsDataConfig>().SelectMany(container => container.elements);

    /// <summary>Loads all that can be met in the air.</summary>
    public static Task Load() => Task.WhenAll(Cells
        .SelectMany(cell => cell is GamePointsRunnerCellConfig ? [cell.prefab.guid, CoinCellView.GetGolden(cell)] : (string[])[cell.prefab.guid])
        .Append(PlaneView.Model).Distinct().Select(App.Assets.LoadAsync<Model>));

    /// <summary>The player has crashed, and has seen it.</summary>
    public Action? Failed { get; init; }

    /// <summary>The plane is home.</summary>
    public Action? LineEnded { get; init; }

    /// <summary>The player has got something.</summary>
    public Action<CellBehaviour>? Collected { get; init; }

    /// <summary>The plane is about to meet something.</summary>
    public Action<CellView>? CellNear { get; init; }

    /// <summary>All that there are, picked up or not.</summary>
    public IEnumerable<BoosterCellBehaviour> Boosters => _cellByData.Values.OfType<BoosterCellBehaviour>();

    public Promotions.StartMinigameResponse Race { get; }
    public RaceCourse Course { get; }
    public RaceSounds Sounds { get; }

    /// <summary>All that is in the air.</summary>
    public SceneObject Sky { get; } = new("Sky");

    public PlaneView Plane { get; }
    public RaceDataWrapper RaceData { get; }
    public PlaneLevelFetcher LevelFetcher => _levelFetcher;

    /// <summary>The top one first.</summary>
    public IReadOnlyList<Line> Lines => _lines;

    /// <summary>The speed of the race at the moment; 1 is the usual one.</summary>
    public float SpeedGain { get; private set; } = 1;

    /// <summary>The player has changed lanes since the lesson about that began.</summary>
    public bool IsChangeLine { get; private set; }

    public bool IsPause { get; private set; }

    /// <summary>Where the track ends, on the course.</summary>
    public float Finish
    {
        get;
        private set => Course.GuestsPlace = field = value;
    }

    /// <summary>Where the piece of the track begins, on the course, that came into sight last.</summary>
    public float SectorStart { get; private set; }

    public float RemainingDistance => Finish - Plane.Place.X;

    /// <summary>From 0 to 1.</summary>
    public float RaceProgress => Math.Clamp(Plane.Place.X / Finish, 0, 1);

    /// <summary>Rows appear beyond the edge of the screen.</summary>
    float PlaneOffset => Course.Sight + CellView.Reach;

    /// <summary>Flags count several times.</summary>
    bool IsMultiplied { get; set; }

    /// <summary>Shows all that can be met before the player sees the river. The first time takes a moment, which would be felt in the middle of a race.</summary>
    public async Task Prepare()
    {
        int rowsInSight = (int)((PlaneOffset + Course.Behind + CellView.Reach) / Space) + 2;
        var views = Task.WhenAll(_viewPools.Select(entry => entry.Value.Prepare(_levelFetcher.CountMost(entry.Key, rowsInSight))));
        Plane.BoosterFlagEnabled = true;
        Plane.Trail.Fill(true);
        Plane.MoveTo(Plane.Place, 0);
        Course.DrawAhead();
        await views;
        if (Plane.IsDestroyed)
            return;
        Plane.BoosterFlagEnabled = false;
        Plane.Trail.Fill(false);
        Plane.MoveTo(Plane.Place, 0);
        FetchLevelSectors();
        SetPaused(true);
        Course.Show();
    }

    public void Continue() => SetPaused(false);

    public void Pause() => SetPaused(true);

    /// <summary>One frame.</summary>
    public void OnUpdate(float deltaTime)
    {
        if (IsPause || _levelDone)
            return;
        float seconds = MathF.Min(deltaTime, LongestStep);
        SpeedGain = float.Lerp(SpeedGain, _levelFetcher.Speed, MathF.Min(1, seconds * changeSpeedSense));
        RaceData.raceDurations += seconds;
        _lastChangeLineTime += seconds;
        float change = MathF.Min(1, _lastChangeLineTime / changeLineTime);
        Plane.MoveTo(new(Plane.Place.X + seconds * SpeedGain * Speed, float.Lerp(_changeStart, Lanes[_currentLineIndex], Ease.OutQuad.At(change))), seconds);
        _lag = MathF.Max(0, _lag - seconds * Speed / 2);
        Course.Way = Plane.Place.X + _lag;
        FetchLevelSectors();
        foreach (var line in _lines)
            line.OnUpdate();
        UpdateBoosters(seconds);
        if (RemainingDistance > 0 || IsPause)
            return;
        _levelDone = true;
        LineEnded?.Invoke();
    }

    /// <param name="stepDelta">-1 is one lane up.</param>
    /// <param name="forceChange">Also while the plane still changes lanes.</param>
    /// <returns>False while it does.</returns>
    public bool ChangeLine(int stepDelta, bool forceChange = false)
    {
        if (_lastChangeLineTime < changeLineTime && !forceChange)
            return false;
        (IsChangeLine, _lastChangeLineTime, _changeStart) = (true, 0, Plane.Place.Y);
        _currentLineIndex = Math.Clamp(_currentLineIndex + stepDelta, 0, _lines.Length - 1);
        Sounds.Maneuver.Play();
        return true;
    }

    /// <summary>The plane may fly on from where it has crashed. What is in its way vanishes.</summary>
    public void Redeem(FailRedeemData redeemData)
    {
        RaceData.boughtLives++;
        if (redeemData.booster is BoosterRunnerCellConfig booster && _cellByData.TryGetValue(booster, out var behaviour))
            behaviour.Collide(RaceData);
        SpeedGain = 1;
        // From where it was thrown it comes back into its lane.
        (_lag, _changeStart, _lastChangeLineTime) = (Course.Way - Plane.Place.X, Plane.Place.Y, 0);
        foreach (var line in _lines)
            line.RemoveBarriers();
    }

    /// <summary>It falls into the river.</summary>
    public Task PlaneFall()
    {
        Plane.Trail.Object.Active = false;
        return Plane.PlayAnimation("Fall");
    }

    /// <summary>It flies a loop for joy, and comes down in the middle of the river. Nothing else is left there.</summary>
    public async Task PlaneLoop()
    {
        Plane.Trail.Leave();
        await Plane.PlayAnimation("Dead_loop");
        if (Plane.IsDestroyed)
            return;
        foreach (var line in _lines)
            line.Clear();
        Course.HideLanes();
        await Plane.Land(new(Course.Way + RaceCourse.Ahead, Landing));
    }

    internal void Meet(CellView view)
    {
        var behaviour = _cellByData[view.Data];
        if (view.Data.CellType == RunnerCellConfig.LevelCellType.Barrier)
        {
            // Between two lanes a plane can touch two of them at once.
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
        PutAway(view);
    }

    internal void Announce(CellView view)
    {
        // A lesson that began after a crash would wait for a plane that can't be steered.
        if (IsPause)
            return;
        view.IsAnnounced = true;
        CellNear?.Invoke(view);
    }

    internal void PutAway(CellView view) => _viewPools[view.Data].RemoveObject(view);

    async Task Crash(CellView barrier)
    {
        RaceData.collisionsData.Push(new((int)(RaceProgress * 100), _levelFetcher.CurrentSector?.sectorConfigName ?? "", barrier.Data.prefab.guid));
        Pause();
        ShowCrash(barrier.Place);
        await afterCollideDelay;
        if (!Plane.IsDestroyed)
            Failed?.Invoke();
    }

    /// <summary>A cloud where they have met, and what has come off.</summary>
    void ShowCrash(Vector2 barrier)
    {
        var place = Course.Object.ToWorld(Course.At(Vector2.Lerp(Plane.Place, barrier, .5f), RaceCourse.Air) - Course.Forward * 2);
        Puff.Dust(Sky, place, new(1.2f), 26, scale: 1.6f);
        foreach (var color in (Color[])[Color.White, Color.Hex(0xF3B13B), Color.Hex(0xE2523B)])
            Puff.Confetti(Sky, place, new(.5f), 7, color);
        Plane.Crash();
    }

    void FetchLevelSectors()
    {
        while (_nextRow < Plane.Place.X + PlaneOffset)
        {
            // Whoever still learns to steer has the river to themselves.
            if (IsActiveTutorial)
                Finish += Space;
            else if (_levelFetcher.CurrentSector?.sectorFileId is var before && _levelFetcher.TryFetchSector() is { } sector)
            {
                if (sector.sectorFileId != before)
                    SectorStart = _nextRow - Space / 2;
                RaceData.AddSpeed(sector.speed);
                for (int i = 0; i < _lines.Length; i++)
                    if (sector.data[i] is { } cell)
                        _lines[i].Add(_viewPools[cell].CreateObject(), _nextRow, IsMultiplied);
            }
            _nextRow += Space;
        }
    }

    void UpdateBoosters(float seconds)
    {
        bool isMultiplied = false;
        foreach (var booster in RaceData.boosters)
        {
            if (!booster.Passed)
                booster.OnUpdateBoost(seconds);
            isMultiplied |= booster is MultiplierCellBehaviour { Passed: false };
        }
        if (IsMultiplied == isMultiplied)
            return;
        IsMultiplied = Plane.BoosterFlagEnabled = isMultiplied;
        foreach (var line in _lines)
            line.SetGlow(isMultiplied);
    }

    void SetPaused(bool paused)
    {
        IsPause = paused;
        Plane.SetPaused(paused);
        foreach (var line in _lines)
            line.SetPaused(paused);
    }
}
