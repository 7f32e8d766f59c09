namespace Corvane;

/// <summary>Waits until a moment of game time has passed.</summary>
public sealed class TimestampAwaitable(Timestamp time) : Awaitable
{
    /// <summary>The schedule, stored for <see cref="Cancel"/> because <see cref="VornSchedule.Instance"/> can throw while the app closes.</summary>
    VornSchedule? _clock;

    public override bool IsCompleted => time.Passed;

    public override void OnCompleted(Action continuation) => (_clock = VornSchedule.Instance).gameTimeSchedule.Schedule(continuation, time);

    public override void Cancel(Action continuation) => _clock?.gameTimeSchedule.Unschedule(continuation);
}
