namespace Corvane;

/// <summary>The time until a moment, as a text that updates every second.</summary>
/// <param name="isShort">Whether to show only the two largest units instead of a clock.</param>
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
