namespace Corvane;

/// <summary>Waits for some seconds, without counting pauses of the game. Returns the length of the frame in which the wait ends.</summary>
public sealed class TimeAwaitable(float seconds) : Awaitable<float>
{
    readonly double _time = App.Clock.ScaledNow + seconds;
    Action? _continuation;

    /// <summary>Whether the time has passed. The exact time isn't enough, so that a wait of 0 seconds lasts until the next frame.</summary>
    public override bool IsCompleted => _time < App.Clock.ScaledNow;

    /// <summary>The schedule, or null while the app closes: it may be destroyed then, and an exception here would crash the process.</summary>
    static VornSchedule? Schedule => App.Scenes.Persistent.IsLoaded ? VornSchedule.Instance : null;

    public override float GetResult() => App.Clock.Delta;

    public override void OnCompleted(Action continuation)
    {
        if (Schedule is not { } schedule)
            return;
        if (_continuation == null)
        {
            if (IsCompleted)
                schedule.ScheduleNextFrame(InvokeContinuation);
            else
                // Despite its name, this also uses the clock that stops while the game is paused.
                schedule.realTimeSchedule.Schedule(InvokeContinuation, _time);
        }
        _continuation += continuation;
    }

    public override void Cancel(Action continuation)
    {
        _continuation -= continuation;
        if (_continuation == null)
            Unschedule();
    }

    /// <summary>Ends the wait before its time.</summary>
    public void ForceComplete()
    {
        Unschedule();
        InvokeContinuation();
    }

    void Unschedule()
    {
        Schedule?.UnscheduleNextFrame(InvokeContinuation);
        Schedule?.realTimeSchedule.Unschedule(InvokeContinuation);
    }

    void InvokeContinuation() => Utils.Take(ref _continuation)?.Invoke();
}
