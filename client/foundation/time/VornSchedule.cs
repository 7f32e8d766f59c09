namespace Corvane;

/// <summary>Calls back in the next frame, at a time on the frame clock, or at a moment of game time. Also reports each new second of game time.</summary>
/// <remarks>Only for the main thread, except for members that say otherwise. If a callback throws, this is logged, and the others still run.</remarks>
public sealed class VornSchedule : Component, IUpdate
{
    static Thread? s_mainThread;

    List<Action> _currentFrameActions = [];

    /// <summary>The callbacks that are currently running. A separate list, because they may add callbacks for the next frame.</summary>
    List<Action> _tempActions = [];

    Timestamp _lastTime;

    /// <summary>The only instance. Store it if you must unsubscribe later, because this property can throw an exception while the app closes.</summary>
    public static VornSchedule Instance => field.Alive() ?? (field = Utils.GetGlobalScript<VornSchedule>());

    /// <summary>Whether the current thread is the main thread. Can be called from any thread.</summary>
    public static bool IsMainClientThread => Thread.CurrentThread == s_mainThread;

    /// <summary>Callbacks that run when <see cref="Clock.ScaledNow"/> reaches a certain value. Despite the name, they wait while the game is paused.</summary>
    public SortedListOfCallbacks<double> realTimeSchedule { get; } = new();

    /// <summary>Callbacks by game time. They wait while no profile is loaded.</summary>
    public SortedListOfCallbacks<Timestamp> gameTimeSchedule { get; } = new();

    /// <summary>Raised when the game time reaches another second.</summary>
    public Signal TimestampChange { get; } = new();

    /// <summary>Raised in each frame, after all callbacks that were due.</summary>
    public Signal OnUpdate { get; } = new();

    /// <summary>Raised with true when the game is minimised or closed, and with false when it is restored.</summary>
    public Signal<bool> OnPause { get; } = new();

    /// <summary>Calls back on the main thread. Can be called from any thread.</summary>
    public static void ExecuteInMainThread(Action callback) => App.Post(callback);

    /// <summary>Calls back at each new second of game time, but not when subscribing: <c>OwnWhileEnabled(VornSchedule.EachSecond(Refresh))</c>.</summary>
    /// <returns>An action that ends the subscription.</returns>
    public static Action EachSecond(Action callback) => Instance.TimestampChange.Follow(callback);

    public void ScheduleNextFrame(Action callback) => _currentFrameActions.Add(callback);

    public void UnscheduleNextFrame(Action callback) => _currentFrameActions.Remove(callback);

    /// <summary>Removes all callbacks and subscriptions. Called when the game restarts.</summary>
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
            // Compared with the last frame, because a response of the server may have changed the time in between.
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
            Guard.Run(action);
        _tempActions.Clear();
    }
}
