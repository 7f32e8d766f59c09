namespace Corvane;

/// <summary>A moment of game time. Who waits for it goes on in the first second after it.</summary>
public sealed class TimestampAwaitable(Timestamp time) : Awaitable
{
    /// <summary>Kept to withdraw: when the app ends, it may be gone before whoever waits.</summary>
    VornSchedule? _clock;

    public override bool IsCompleted => time.Passed;

    public override void OnCompleted(Action continuation) => (_clock = VornSchedule.Instance).gameTimeSchedule.Schedule(continuation, time);

    public override void Cancel(Action continuation) => _clock?.gameTimeSchedule.Unschedule(continuation);
}
