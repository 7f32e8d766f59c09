namespace Corvane;

/// <summary>Waits for some seconds, without counting pauses of the game. Returns the length of the frame in which the wait ends.</summary>
public sealed class TimeAwaitable(float seconds) : Awaitable<float>
{
    readonly double _time = App.Clock.ScaledNow + seconds;

    /// <summary>The code that waits, or null. A single callback of the <see cref="Schedule"/> resumes all of it.</summary>
    Action? _continuation;

    /// <summary>Whether the time has passed. The exact time isn't enough, so that a wait of 0 seconds lasts until the next frame.</summary>
    public override bool IsCompleted => _time < App.Clock.ScaledNow;

    /// <summary>The schedule that follows <see cref="Clock.ScaledNow"/>. Null while the app closes: an exception would then crash the process.</summary>
    static SortedListOfCallbacks<double>? Schedule => App.Scenes.Persistent.IsLoaded ? VornSchedule.Instance.realTimeSchedule : null;

    public override float GetResult() => App.Clock.Delta;

    public override void OnCompleted(Action continuation)
    {
        // While the app closes, no more frames follow, so the code never resumes.
        if (Schedule is not { } schedule)
            return;
        if (_continuation == null)
            schedule.Schedule(InvokeContinuation, _time);
        _continuation += continuation;
    }

    public override void Cancel(Action continuation)
    {
        _continuation -= continuation;
        if (_continuation == null)
            Schedule?.Unschedule(InvokeContinuation);
    }

    /// <summary>Resumes the waiting code now. Code that awaits this object afterwards still waits until the time has passed.</summary>
    public void ForceComplete()
    {
        Schedule?.Unschedule(InvokeContinuation);
        InvokeContinuation();
    }

    void InvokeContinuation() => Utils.Take(ref _continuation)?.Invoke();
}
