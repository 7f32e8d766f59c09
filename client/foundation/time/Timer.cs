namespace Corvane;

/// <summary>Calls back after some game time, once or repeatedly. A timer can be started again after it has ended.</summary>
/// <remarks>Game time has whole seconds, and a tick comes only after its second. So an interval of n seconds ticks every n + 1 seconds.</remarks>
public sealed class Timer(Action? callback)
{
    const int Forever = -1;

    Duration _duration;
    Timestamp _next;

    /// <summary>The schedule that contains the next tick.</summary>
    /// <remarks>Stored for <see cref="Stop"/>, because <see cref="VornSchedule.Instance"/> can throw an exception while the app closes.</remarks>
    VornSchedule? _clock;

    /// <summary>The number of remaining ticks, or -1 if the timer runs until it is stopped.</summary>
    int _count;

    /// <summary>Whether the timer isn't running.</summary>
    public bool IsCompleted => _count == 0;

    public static Timer SetTimeout(Action callback, Duration duration) => Start(callback, duration, 1);

    /// <summary>Calls back once, at a moment of game time. If the moment has already passed, this happens in the next frame.</summary>
    public static Timer SetTimeout(Action callback, Timestamp time) => SetTimeout(callback, time.TimeLeft);

    /// <summary>Stops the timer in a field and replaces it with a new one.</summary>
    /// <param name="time">The moment of the callback. Null only stops the old timer.</param>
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
        if (count != 0)
            ScheduleTick();
    }

    public void Stop()
    {
        if (_count == 0)
            return;
        _count = 0;
        _clock!.gameTimeSchedule.Unschedule(Tick);
    }

    static Timer Start(Action callback, Duration duration, int count)
    {
        var timer = new Timer(callback);
        timer.SetInterval(duration, count);
        return timer;
    }

    /// <summary>The delegate for <see cref="OnAction"/>. It is stored, so that ticks allocate no memory.</summary>
    Action Tick => field ??= OnAction;

    void OnAction()
    {
        // The timer may have been stopped or restarted by an earlier callback in the same frame. Otherwise, its time is always over.
        if (_count == 0 || _next >= Timestamp.Now)
            return;
        if (_count > 0)
            _count--;
        // The next tick is scheduled before the call, because the callback may stop the timer.
        if (_count != 0)
            ScheduleTick();
        callback?.Invoke();
    }

    void ScheduleTick()
    {
        _next = Timestamp.Now + _duration;
        _clock = VornSchedule.Instance;
        _clock.gameTimeSchedule.Schedule(Tick, _next);
    }
}
