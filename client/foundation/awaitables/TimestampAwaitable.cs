namespace Corvane;

/// <summary>A moment of game time. Who waits for it goes on in the first second after it.</summary>
public sealed class TimestampAwaitable(Timestamp time) : Awaitable
{
    public override bool IsCompleted => time.Passed;

    public override void OnCompleted(Action continuation) => VornSchedule.Instance.gameTimeSchedule.Schedule(continuation, time);

    public override void Cancel(Action continuation) => VornSchedule.Instance.gameTimeSchedule.Unschedule(continuation);
}
