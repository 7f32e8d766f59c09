namespace Corvane;

/// <summary>How long it still is until a moment, as a clock. It runs while somebody listens.</summary>
public sealed class LTimeLeft(Timestamp ts) : LMutString
{
    Action? _stop;

    public override ILkey? keySource => null;

    public override string ToString() => Duration.Max(ts.TimeLeft, Duration.Zero).ToString();

    protected override void SubscribeInternal() => _stop = VornSchedule.EachSecond(DispatchChanges);

    protected override void UnsubscribeInternal() => _stop?.Invoke();
}
