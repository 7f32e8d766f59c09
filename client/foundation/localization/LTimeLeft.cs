namespace Corvane;

/// <summary>How long it still is until a moment. It runs while somebody listens.</summary>
/// <param name="ts">The moment.</param>
/// <param name="isShort">In the two largest units, not as a clock.</param>
public sealed class LTimeLeft(Timestamp ts, bool isShort = false) : LMutString
{
    Action? _stop;

    public override ILkey? keySource => null;

    public override string ToString()
    {
        var left = Duration.Max(ts.TimeLeft, Duration.Zero).GetFormatter();
        return isShort ? left.Countdown : left.Timer;
    }

    protected override void SubscribeInternal() => _stop = VornSchedule.EachSecond(DispatchChanges);

    protected override void UnsubscribeInternal() => _stop?.Invoke();
}
