namespace Corvane.Games;

/// <summary>A race along three lanes. Rows of cells come from the right. The plane collects flags, and hitting an obstacle ends the race.</summary>
/// <remarks>
/// The race is paused until <see cref="Continue"/> is called. It allocates no memory while it is running.
/// This part of the class moves the plane. The others are about the track, its cells, crashes and the finish, tutorials, and the data for analytics.
/// </remarks>
public sealed partial class AirPlaneMiniGame
{
    /// <summary>The speed of the plane in UI units per second, and the distance between two rows of cells in UI units.</summary>
    /// <remarks>Changing them, the collision radii or the time of a lane change can make tracks of the content impossible to complete.</remarks>
    public const float Speed = 360, Space = 120;

    /// <summary>How quickly the plane adapts to the speed of the track: the share of the difference that it makes up per second.</summary>
    const float changeSpeedSense = 7.5f;

    /// <summary>The longest time step of the race, in seconds. After a longer frame, the race advances only by this time, so the plane doesn't jump.</summary>
    const float LongestStep = .05f;

    readonly PlaneEventPromoBehaviour _behaviour;
    readonly Line[] _lines;

    /// <summary>The last lane change. The race starts with a finished one.</summary>
    LaneChange _laneChange = new(0, LaneChange.changeLineTime);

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
        _lines = [new(this, 218), new(this, 0), new(this, -218)];
        CreateTrack();
        Plane.MoveTo(new(0, _lines[_currentLineIndex].StartPositionY), 0);
    }

    /// <summary>Called when the plane has hit an obstacle, which pauses the race.</summary>
    public Action? Crashed { get; init; }

    /// <summary>Called when the player has crashed, after the crash has been shown.</summary>
    public Action? Failed { get; init; }

    public Action? FinishReached { get; init; }

    /// <summary>Called when the plane has collected a flag or a booster.</summary>
    public Action<CellBehaviour>? Collected { get; init; }

    /// <summary>Called when the plane approaches an obstacle or a booster.</summary>
    public Action<CellView>? CellNear { get; init; }

    /// <summary>The server's response to the start of the race.</summary>
    public Promotions.StartMinigameResponse Race { get; }

    public RaceCourse Course { get; }
    public RaceSounds Sounds { get; }

    /// <summary>The parent of the plane and of all objects on the lanes.</summary>
    public SceneObject Sky { get; } = new("Sky");

    public PlaneView Plane { get; }
    public RaceDataWrapper RaceData { get; }

    /// <summary>The lanes, from top to bottom.</summary>
    public IReadOnlyList<Line> Lines => _lines;

    /// <summary>The current speed of the race, as a factor. 1 is the normal speed.</summary>
    public float SpeedGain { get; private set; } = 1;

    public bool IsPause { get; private set; }

    /// <summary>Draws everything once before the race becomes visible. Otherwise the race would stutter when something is drawn for the first time.</summary>
    public async Task Prepare()
    {
        var cells = PrepareCells();
        ShowExtras(true);
        Course.DrawAhead();
        await cells;
        if (Plane.IsDestroyed)
            return;
        ShowExtras(false);
        ExtendTrack();
        Pause();
        Course.Show();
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
        ExtendTrack();
        foreach (var line in _lines)
            line.OnUpdate();
        UpdateBoosters(seconds);
        // A lane pauses the race if the plane has crashed.
        if (RemainingDistance > 0 || IsPause)
            return;
        _levelDone = true;
        FinishReached?.Invoke();
    }

    /// <summary>Steers the plane to another lane. On the outermost lane, it stays there, but this counts as a change, too.</summary>
    /// <param name="stepDelta">The number of lanes: -1 is one lane up, 1 is one lane down.</param>
    /// <param name="forceChange">Whether to change lanes even if the previous change isn't finished.</param>
    /// <returns>False if the previous change isn't finished.</returns>
    public bool ChangeLine(int stepDelta, bool forceChange = false)
    {
        if (!_laneChange.IsFinished && !forceChange)
            return false;
        IsChangeLine = true; // The steering tutorial waits for this.
        _laneChange = new(Plane.CoursePosition.Y);
        _currentLineIndex = Math.Clamp(_currentLineIndex + stepDelta, 0, _lines.Length - 1);
        Sounds.Maneuver.Play();
        return true;
    }

    /// <summary>Moves the plane forwards, and sideways while it changes lanes. The camera follows it.</summary>
    void MovePlane(float seconds)
    {
        float lag = Course.ScrollPosition - Plane.CoursePosition.X;
        float x = Plane.CoursePosition.X + seconds * SpeedGain * Speed;
        float y = _laneChange.Advance(seconds, _lines[_currentLineIndex].StartPositionY);
        Plane.MoveTo(new(x, y), seconds);
        // A crash throws the plane back. If the race goes on, the plane catches up with the camera gradually, so that the picture doesn't jump.
        Course.ScrollPosition = x + MathF.Max(0, lag - seconds * Speed / 2);
    }

    /// <summary>Shows or hides what the plane gets only during the race: the flag of a booster, and a full trail.</summary>
    void ShowExtras(bool shown)
    {
        Plane.BoosterFlagEnabled = shown;
        Plane.Trail.Fill(shown);
        Plane.MoveTo(Plane.CoursePosition, 0);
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
