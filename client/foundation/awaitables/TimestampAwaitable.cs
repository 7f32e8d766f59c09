namespace Corvane;

/// <summary>Waits until a moment of game time has passed. The wait ends in the first second after it.</summary>
public sealed class TimestampAwaitable(Timestamp time) : Awaitable
{
    /// <summary>The clock on which this waits. It is stored for <see cref="Cancel"/>, because it may already be destroyed when the app closes.</summary>
    VornSchedule? _clock;

    public override bool IsCompleted => time.Passed;

    public override void OnCompleted(Action continuation) => (_clock = VornSchedule.Instance).gameTimeSchedule.Schedule(continuation, time);

    public override void Cancel(Action continuation) => _clock?.gameTimeSchedule.Unschedule(continuation);
}
