namespace Corvane.Games;

/// <summary>A race along three lanes. Rows of cells come from the right. The plane collects flags, and hitting an obstacle ends the race.</summary>
/// <remarks>
/// The race is paused until <see cref="Continue"/> is called. It allocates no memory while it is running.
/// This part of the class moves the plane and the cells. Others contain the crashes, the finish, the tutorials and the data for analytics.
/// </remarks>
public sealed partial class AirPlaneMiniGame
{
    // Changing these values, or the collision radii of plane and cells, can make tracks of the content impossible to complete.

    /// <summary>The speed of the plane in UI units per second, and the distance between two rows of cells in UI units.</summary>
    public const float Speed = 360, Space = 120;

    /// <summary>How quickly the plane adapts to the speed of the track: the share of the difference that it makes up per second.</summary>
    const float changeSpeedSense = 7.5f;

    static readonly float[] Lanes = [218, 0, -218];

    /// <summary>The longest time step of the race, in seconds. After a longer frame, the race advances only by this time, so the plane doesn't jump.</summary>
    const float LongestStep = .05f;

    /// <summary>The distance from the plane to the first row at the start of the race, in UI units.</summary>
    const float Lead = 4 * Space;

    /// <summary>The distance from the last row to the finish, in UI units.</summary>
    const float Home = 3 * Space;

    readonly PlaneEventPromoBehaviour _behaviour;
    readonly Dictionary<RunnerCellConfig, CellBehaviour> _cellByData;
    readonly Dictionary<RunnerCellConfig, ViewPool<CellView>> _viewPools;
    readonly Line[] _lines;

    /// <summary>The position on the course where the next new row will appear.</summary>
    float _nextRow = Lead;

    /// <summary>The last lane change. The race starts with a finished one.</summary>
    LaneChange _laneChange = new(0, LaneChange.changeLineTime);

    /// <summary>How far the plane is behind its usual position on the screen, in UI units. Above 0 only for a while after <see cref="Redeem"/>.</summary>
    float _lag;

    /// <summary>The index of the lane on which the plane flies, or to which it is changing.</summary>
    int _currentLineIndex = 1;

    bool _levelDone;

    public AirPlaneMiniGame(PlaneEventPromoBehaviour behaviour, Promotions.StartMinigameResponse race, RaceCourse course, RaceSounds sounds)
    {
        _behaviour = behaviour;
        Course = course;
        Race = race;
        Sounds = sounds;
        RaceData = new() { lastWon = race.LastGameWon };
        course.Object.AddChild(Sky);
        Plane = Sky.AddChild(new PlaneView(course));
        Sky.AddChild(Plane.Trail);
        _lines = Array.ConvertAll(Lanes, height => new Line(this, height));
        _cellByData = Cells.ToDictionary(cell => cell, CellBehaviour.Create);
        _viewPools = Cells.ToDictionary(cell => cell, cell => new ViewPool<CellView>(() => Sky.AddChild(CellView.Create(cell))));
        LevelFetcher.Start(race);
        MoveFinish(Lead + (LevelFetcher.CellsCount - 1) * Space + Home);
        Plane.MoveTo(new(0, Lanes[_currentLineIndex]), 0);
    }

    /// <summary>All kinds of cells that a track can contain, such as flags, obstacles and boosters.</summary>
    public static IEnumerable<RunnerCellConfig> Cells => GameData.All<RunnerCellsDataConfig>().SelectMany(container => container.elements);

    /// <summary>Loads the models of the plane and of all cells.</summary>
    public static Task Load() => Task.WhenAll(Cells
        .SelectMany(cell => cell is GamePointsRunnerCellConfig ? [cell.prefab.guid, CoinCellView.GetGolden(cell)] : (string[])[cell.prefab.guid])
        .Append(PlaneView.Model).Distinct().Select(App.Assets.LoadAsync<Model>));

    /// <summary>Called when the player has crashed, after the crash has been shown.</summary>
    public Action? Failed { get; init; }

    public Action? FinishReached { get; init; }

    /// <summary>Called when the plane has collected a flag or a booster.</summary>
    public Action<CellBehaviour>? Collected { get; init; }

    /// <summary>Called when the plane approaches an obstacle or a booster.</summary>
    public Action<CellView>? CellNear { get; init; }

    /// <summary>All kinds of boosters, whether the plane has picked them up or not.</summary>
    public IEnumerable<BoosterCellBehaviour> Boosters => _cellByData.Values.OfType<BoosterCellBehaviour>();

    /// <summary>The server's response to the start of the race.</summary>
    public Promotions.StartMinigameResponse Race { get; }

    public RaceCourse Course { get; }
    public RaceSounds Sounds { get; }

    /// <summary>The parent of the plane and of all objects on the lanes.</summary>
    public SceneObject Sky { get; } = new("Sky");

    public PlaneView Plane { get; }
    public RaceDataWrapper RaceData { get; }
    public PlaneLevelFetcher LevelFetcher { get; } = new(PlaneMiniGameConfig.Instance!.chainLevelGenerator);

    /// <summary>The lanes, from top to bottom.</summary>
    public IReadOnlyList<Line> Lines => _lines;

    /// <summary>The current speed of the race, as a factor. 1 is the normal speed.</summary>
    public float SpeedGain { get; private set; } = 1;

    public bool IsPause { get; private set; }

    /// <summary>The position of the finish on the course.</summary>
    public float Finish { get; private set; }

    /// <summary>The position on the course where the newest visible section of the track starts.</summary>
    public float SectorStart { get; private set; }

    public float RemainingDistance => Finish - Plane.CoursePosition.X;

    /// <summary>The share of the track that the plane has passed, from 0 to 1.</summary>
    public float RaceProgress => Math.Clamp(Plane.CoursePosition.X / Finish, 0, 1);

    /// <summary>The distance from the plane at which new rows appear, just outside the screen.</summary>
    float PlaneOffset => Course.ViewDistance + CellView.Reach;

    /// <summary>Whether the plane has a booster that multiplies the points of flags.</summary>
    bool IsMultiplied { get; set; }

    /// <summary>Draws everything once before the race becomes visible. Otherwise the race would stutter when something is drawn for the first time.</summary>
    public async Task Prepare()
    {
        int rowsInSight = (int)((PlaneOffset + Course.Behind + CellView.Reach) / Space) + 2;
        var views = Task.WhenAll(_viewPools.Select(entry => entry.Value.Prepare(LevelFetcher.CountMost(entry.Key, rowsInSight))));
        ShowExtras(true);
        Course.DrawAhead();
        await views;
        if (Plane.IsDestroyed)
            return;
        ShowExtras(false);
        FetchLevelSectors();
        SetPaused(true);
        Course.Show();
    }

    /// <summary>Shows or hides what the plane gets only during the race: the flag of a booster, and a full trail.</summary>
    void ShowExtras(bool shown)
    {
        Plane.BoosterFlagEnabled = shown;
        Plane.Trail.Fill(shown);
        Plane.MoveTo(Plane.CoursePosition, 0);
    }

    public void Continue() => SetPaused(false);

    public void Pause() => SetPaused(true);

    public void OnUpdate(float deltaTime)
    {
        if (IsPause || _levelDone)
            return;
        float seconds = MathF.Min(deltaTime, LongestStep);
        SpeedGain = float.Lerp(SpeedGain, LevelFetcher.Speed, MathF.Min(1, seconds * changeSpeedSense));
        RaceData.raceDurations += seconds;
        MovePlane(seconds);
        // The plane catches up gradually, so that the picture doesn't jump.
        _lag = MathF.Max(0, _lag - seconds * Speed / 2);
        Course.ScrollPosition = Plane.CoursePosition.X + _lag;
        FetchLevelSectors();
        foreach (var line in _lines)
            line.OnUpdate();
        UpdateBoosters(seconds);
        if (RemainingDistance > 0 || IsPause)
            return;
        _levelDone = true;
        FinishReached?.Invoke();
    }

    /// <summary>Steers the plane to another lane.</summary>
    /// <param name="stepDelta">The number of lanes: -1 is one lane up, 1 is one lane down.</param>
    /// <param name="forceChange">Whether to change lanes even if the previous change isn't finished.</param>
    public bool ChangeLine(int stepDelta, bool forceChange = false)
    {
        if (!_laneChange.IsFinished && !forceChange)
            return false;
        IsChangeLine = true;
        _laneChange = new(Plane.CoursePosition.Y);
        _currentLineIndex = Math.Clamp(_currentLineIndex + stepDelta, 0, _lines.Length - 1);
        Sounds.Maneuver.Play();
        return true;
    }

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

    /// <summary>Moves the plane forwards, and sideways while it changes lanes.</summary>
    void MovePlane(float seconds)
    {
        float x = Plane.CoursePosition.X + seconds * SpeedGain * Speed;
        float y = _laneChange.Advance(seconds, Lanes[_currentLineIndex]);
        Plane.MoveTo(new(x, y), seconds);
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

    /// <summary>Adds the next row of the track, which has up to one cell on each lane. Does nothing after the last row.</summary>
    void AddRow()
    {
        var previousSector = LevelFetcher.CurrentSector?.sectorFileId;
        if (LevelFetcher.TryFetchSector() is not { } row)
            return;
        if (row.sectorFileId != previousSector)
            SectorStart = _nextRow - Space / 2;
        RaceData.AddSpeed(row.speed);
        for (int i = 0; i < _lines.Length; i++)
            if (row.data[i] is { } cell)
                _lines[i].Add(_viewPools[cell].CreateObject(), _nextRow, IsMultiplied);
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

    /// <summary>The plane's flight to another lane.</summary>
    /// <param name="start">The height on the course at which the plane leaves its lane.</param>
    struct LaneChange(float start, float time = 0)
    {
        /// <summary>How long the plane takes to change lanes, in seconds.</summary>
        public const float changeLineTime = .25f;

        public readonly bool IsFinished => time >= changeLineTime;

        /// <summary>Continues the change, and returns the new height of the plane.</summary>
        /// <param name="lane">The height of the lane to which the plane flies.</param>
        public float Advance(float seconds, float lane)
        {
            time += seconds;
            return float.Lerp(start, lane, Ease.OutQuad.At(MathF.Min(1, time / changeLineTime)));
        }
    }
}
