namespace Corvane;

/// <summary>Calls back on game time, once or again and again. It can be started anew when it has ended.</summary>
/// <remarks>
/// Each tick counts from the one before, and comes with the first second that is later than its moment. So an interval
/// of n seconds ticks every n + 1.
/// </remarks>
public sealed class Timer(Action? callback)
{
    const int Forever = -1;

    /// <summary>Kept, so that ticks allocate nothing.</summary>
    Action? _tick;

    Duration _duration;
    Timestamp _next;

    /// <summary>Kept to stop: when the app ends, it may be gone before the timer.</summary>
    VornSchedule? _clock;

    /// <summary>Ticks left; -1 until it is stopped.</summary>
    int _count;

    /// <summary>Nothing more will come.</summary>
    public bool IsCompleted => _count == 0;

    public static Timer SetTimeout(Action callback, Duration duration) => Start(callback, duration, 1);

    /// <summary>A moment that has passed comes in the next frame.</summary>
    public static Timer SetTimeout(Action callback, Timestamp time) => SetTimeout(callback, time.TimeLeft);

    public static Timer SetInterval(Action callback, Duration duration) => Start(callback, duration, Forever);

    /// <summary>Starts it anew.</summary>
    /// <param name="count">How often it ticks; -1 until it is stopped.</param>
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
        _clock!.gameTimeSchedule.Unschedule(OnAction);
    }

    static Timer Start(Action callback, Duration duration, int count)
    {
        var timer = new Timer(callback);
        timer.SetInterval(duration, count);
        return timer;
    }

    Action Tick => _tick ??= OnAction;

    void OnAction()
    {
        // All that is due in a second is taken out at once. Somebody who was called before may have stopped this one, or started it anew.
        if (_count == 0 || _next >= Timestamp.Now)
            return;
        if (_count > 0)
            _count--;
        // Before the call: a callback may stop the timer.
        if (_count != 0)
            ScheduleTick();
        callback?.Invoke();
    }

    void ScheduleTick()
    {
        _next = Timestamp.Now + _duration;
        (_clock = VornSchedule.Instance).gameTimeSchedule.Schedule(Tick, _next);
    }
}
