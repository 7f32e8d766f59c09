namespace Corvane;

/// <summary>
/// Runs what waits for the next frame, for a moment of the frame clock, or for a moment of game time; then moves the
/// game's clock on and tells who follows it.
/// </summary>
/// <remarks>For the main thread, but for the members that say otherwise. A callback that fails is logged, and the others run.</remarks>
public sealed class VornSchedule : Component, IUpdate
{
    static VornSchedule? s_instance;
    static Thread? s_mainThread;

    List<Action> _currentFrameActions = [];

    /// <summary>Those of the update under way. What they queue waits for the next one.</summary>
    List<Action> _tempActions = [];

    /// <summary>Of the game, in the last frame.</summary>
    Timestamp _lastTime;

    /// <summary>Keep it to unsubscribe: when the app ends, it is gone before others.</summary>
    public static VornSchedule Instance => s_instance.Alive() ?? (s_instance = Utils.GetGlobalScript<VornSchedule>());

    /// <summary>Callable from any thread.</summary>
    public static bool IsMainClientThread => Thread.CurrentThread == s_mainThread;

    /// <summary>By seconds of the frame clock, which stands still while the game is frozen.</summary>
    public SortedListOfCallbacks<double> realTimeSchedule { get; } = new();

    /// <summary>By game time. It waits while there is no profile.</summary>
    public SortedListOfCallbacks<Timestamp> gameTimeSchedule { get; } = new();

    /// <summary>The game time is another second.</summary>
    public Signal TimestampChange { get; } = new();

    /// <summary>Once a frame, after what was due.</summary>
    public Signal OnUpdate { get; } = new();

    /// <summary>True when the game is minimised or ends, false when it is restored.</summary>
    public Signal<bool> OnPause { get; } = new();

    /// <summary>Callable from any thread.</summary>
    public static void ExecuteInMainThread(Action callback) => App.Post(callback);

    /// <summary>Calls back whenever the game time is another second: <c>OwnWhileEnabled(VornSchedule.EachSecond(Refresh))</c>.</summary>
    /// <returns>Ends that.</returns>
    public static Action EachSecond(Action callback) => Instance.TimestampChange.Follow(callback);

    public void ScheduleNextFrame(Action callback) => _currentFrameActions.Add(callback);

    public void UnscheduleNextFrame(Action callback) => _currentFrameActions.Remove(callback);

    /// <summary>For a restart of the game: forgets everybody who waits or listens.</summary>
    public void ClearAllSchedules()
    {
        _currentFrameActions.Clear();
        realTimeSchedule.Clear();
        gameTimeSchedule.Clear();
        TimestampChange.Clear();
        OnUpdate.Clear();
        OnPause.Clear();
    }

    public void Update()
    {
        realTimeSchedule.FillCurrentActions(_currentFrameActions, App.Clock.ScaledNow);
        bool timeChanged = false;
        if (Profile.current is ClientProfile profile)
        {
            profile.UpdateCurrentFrameTime();
            // An answer of the server may have set the clock since the last frame.
            timeChanged = profile.time != _lastTime;
            _lastTime = profile.time;
            gameTimeSchedule.FillCurrentActions(_currentFrameActions, profile.time);
        }
        RunCurrentActions();
        if (timeChanged)
            TimestampChange.Raise();
        OnUpdate.Raise();
    }

    protected override void OnCreate()
    {
        s_mainThread = Thread.CurrentThread;
        Own(App.PauseChanged.Follow(OnPause.Raise));
        Own(App.Quitting.Follow(() => OnPause.Raise(true)));
    }

    void RunCurrentActions()
    {
        (_tempActions, _currentFrameActions) = (_currentFrameActions, _tempActions);
        foreach (var action in _tempActions)
            try
            {
                action();
            }
            catch (Exception failure)
            {
                Log.Exception(failure);
            }
        _tempActions.Clear();
    }
}
