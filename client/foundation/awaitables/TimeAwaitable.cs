namespace Corvane;

/// <summary>Waits for some seconds, without counting pauses of the game. Returns the length of the frame in which the wait ends.</summary>
public sealed class TimeAwaitable(float seconds) : Awaitable<float>
{
    readonly double _time = App.Clock.ScaledNow + seconds;
    Action? _continuation;

    public override bool IsCompleted => _time < App.Clock.ScaledNow;

    public override float GetResult() => App.Clock.Delta;

    public override void OnCompleted(Action continuation)
    {
        // The app is closing, so the wait will never end. An exception here would crash the process.
        if (!App.Scenes.Persistent.IsLoaded)
            return;
        if (_continuation == null)
        {
            if (IsCompleted)
                VornSchedule.Instance.ScheduleNextFrame(InvokeContinuation);
            else
                VornSchedule.Instance.realTimeSchedule.Schedule(InvokeContinuation, _time);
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
        // While the app closes, the schedule may be destroyed before the wait is cancelled.
        if (!App.Scenes.Persistent.IsLoaded)
            return;
        VornSchedule.Instance.UnscheduleNextFrame(InvokeContinuation);
        VornSchedule.Instance.realTimeSchedule.Unschedule(InvokeContinuation);
    }

    void InvokeContinuation() => Utils.Take(ref _continuation)?.Invoke();
}
