namespace Corvane;

/// <summary>Seconds of the frame clock. Gives the length of the frame in which it ends.</summary>
public sealed class TimeAwaitable(float seconds) : Awaitable<float>
{
    readonly double _time = App.Clock.ScaledNow + seconds;
    Action? _continuation;

    public override bool IsCompleted => _time < App.Clock.ScaledNow;

    public override float GetResult() => App.Clock.Delta;

    public override void OnCompleted(Action continuation)
    {
        // The app ends, and with it all time. An exception here would end the process.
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

    /// <summary>Ends the wait early.</summary>
    public void ForceComplete()
    {
        Unschedule();
        InvokeContinuation();
    }

    void Unschedule()
    {
        // When the app ends, the schedule may go before whoever waits.
        if (!App.Scenes.Persistent.IsLoaded)
            return;
        VornSchedule.Instance.UnscheduleNextFrame(InvokeContinuation);
        VornSchedule.Instance.realTimeSchedule.Unschedule(InvokeContinuation);
    }

    void InvokeContinuation()
    {
        var continuation = _continuation;
        _continuation = null;
        continuation?.Invoke();
    }
}
