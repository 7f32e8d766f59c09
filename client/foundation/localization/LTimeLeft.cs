namespace Corvane;

/// <summary>How long it still is until a moment, as a clock. It runs while somebody listens.</summary>
public sealed class LTimeLeft(Timestamp ts) : LMutString
{
    VornSchedule? _clock;

    public override ILkey? keySource => null;

    public override string ToString() => Duration.Max(ts.TimeLeft, Duration.Zero).ToString();

    protected override void SubscribeInternal() => (_clock = VornSchedule.Instance).TimestampChange += DispatchChanges;

    protected override void UnsubscribeInternal() => _clock!.TimestampChange -= DispatchChanges;
}
