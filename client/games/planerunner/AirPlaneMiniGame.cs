namespace Corvane.Games;

/// <summary>A race along three lanes. Rows of cells come from the right: flags and boosters, which the plane collects, and obstacles.</summary>
/// <remarks>
/// The race is paused until <see cref="Continue"/> is called. It allocates no memory while it is running.
/// This part of the class prepares and runs it. The parts Flight and Track move the plane and place the cells and the finish, Cells decides what the
/// cells do, and Ending shows crashes and the finish. The others are for tutorials, the server and analytics.
/// </remarks>
public sealed partial class AirPlaneMiniGame
{
    /// <summary>The distance between two lanes, in UI units. It fits the rows of corks on the river, which separate the lanes.</summary>
    const float LaneDistance = 218;

    /// <summary>The longest time step of the race, in seconds. After a longer frame, the race advances only by this time, so the plane doesn't jump.</summary>
    const float LongestStep = .05f;

    readonly PlaneEventPromoBehaviour _behaviour;
    readonly Line[] _lines;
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
        _lines = [new(this, LaneDistance), new(this, 0), new(this, -LaneDistance)];
        CreateTrack();
    }

    /// <summary>Called when the plane hits an obstacle, which pauses the race.</summary>
    public Action? Crashed { get; init; }

    /// <summary>Called a moment after <see cref="Crashed"/>, when the player has seen the crash.</summary>
    public Action? CrashShown { get; init; }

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

    public bool IsPause { get; private set; }

    /// <summary>Draws everything once before the race becomes visible. Otherwise the race would stutter when something is drawn for the first time.</summary>
    public async Task Prepare()
    {
        var start = new Vector2(0, _lines[_currentLineIndex].StartPositionY);
        var cells = PrepareCells();
        Plane.Place(start, hasExtras: true);
        Course.DrawAhead();
        await cells;
        // The screen may have closed while the cells were being drawn.
        if (Plane.IsDestroyed)
            return;
        Plane.Place(start, hasExtras: false);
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
        RaceData.raceDurations += seconds;
        MovePlane(seconds);
        ExtendTrack();
        foreach (var line in _lines)
            line.OnUpdate();
        UpdateBoosters(seconds);
        // If the plane has just hit an obstacle, its lane has paused the race. The crash then counts, not the finish.
        if (RemainingDistance > 0 || IsPause)
            return;
        _levelDone = true;
        FinishReached?.Invoke();
    }

    void SetPaused(bool paused)
    {
        IsPause = paused;
        Plane.SetPaused(paused);
        foreach (var line in _lines)
            line.SetPaused(paused);
    }
}
