namespace Corvane;

/// <summary>Calls back after some game time, once or repeatedly. The static methods start a new timer, and the others control an existing one.</summary>
/// <remarks>Game time has whole seconds. So that no tick is early, each comes a second late: an interval of 5 seconds ticks every 6.</remarks>
public sealed class Timer(Action callback)
{
    const int Forever = -1;

    Duration _duration;

    /// <summary>The number of remaining ticks: 0 if the timer isn't running, <see cref="Forever"/> if it runs until it is stopped.</summary>
    int _count;

    Timestamp _next;

    /// <summary>The list with the next tick. It is stored, because <see cref="VornSchedule.Instance"/> can throw an exception while the app closes.</summary>
    SortedListOfCallbacks<Timestamp>? _schedule;

    /// <summary>The delegate of <see cref="OnAction"/>. It is stored, so that ticks allocate no memory.</summary>
    Action Tick => field ??= OnAction;

    /// <summary>Whether the timer isn't running.</summary>
    public bool IsCompleted => _count == 0;

    public static Timer SetTimeout(Action callback, Duration duration) => Start(callback, duration, 1);

    /// <summary>Calls back once, at a moment of game time. If the moment has already passed, this happens in the next frame.</summary>
    public static Timer SetTimeout(Action callback, Timestamp time) => SetTimeout(callback, time.TimeLeft);

    /// <summary>Stops the timer in a field and replaces it with a new one. If <paramref name="time"/> is null, only stops the old timer.</summary>
    public static void SetTimeout(ref Timer? timer, Action callback, Timestamp? time)
    {
        timer?.Stop();
        timer = time is { } moment ? SetTimeout(callback, moment) : null;
    }

    public static Timer SetInterval(Action callback, Duration duration) => Start(callback, duration, Forever);

    /// <summary>Starts the timer, or restarts it if it is running.</summary>
    /// <param name="count">The number of ticks. With -1, the timer runs until it is stopped.</param>
    public void SetInterval(Duration duration, int count = Forever)
    {
        Stop();
        _count = count;
        _duration = duration;
        if (!IsCompleted)
            ScheduleTick();
    }

    public void Stop()
    {
        if (IsCompleted)
            return;
        _count = 0;
        _schedule!.Unschedule(Tick);
    }

    static Timer Start(Action callback, Duration duration, int count)
    {
        var timer = new Timer(callback);
        timer.SetInterval(duration, count);
        return timer;
    }

    void ScheduleTick()
    {
        _next = Timestamp.Now + _duration;
        _schedule = VornSchedule.Instance.gameTimeSchedule;
        _schedule.Schedule(Tick, _next);
    }

    void OnAction()
    {
        // Once a tick is due, it can't be cancelled. Another callback in the same frame may have stopped or restarted the timer since then.
        if (IsCompleted || _next >= Timestamp.Now)
            return;
        if (_count != Forever)
            _count--;
        // The next tick is scheduled before the call, because the callback may stop the timer.
        if (!IsCompleted)
            ScheduleTick();
        callback();
    }
}
