namespace Corvane;

/// <summary>An offer of the bank that is available only in a period set by operators.</summary>
public class LimitedTimeOfferPromoData : BankOfferPromoData, IGlobalData<LimitedTimeOfferGlobalData>, IScheduleContext
{
    static readonly LimitedTimeOfferGlobalData Closed = new();

    public Global<LimitedTimeOfferGlobalData> global = new();

    /// <summary>The period in which the offer is available. If operators haven't set one, the offer never starts.</summary>
    public virtual LimitedTimeOfferGlobalData Data => global.GetData(itemId) ?? Closed;

    public virtual Guid BucketGuid => itemId.ToGuid();
    public virtual IGlobal Global => global;
    public virtual bool ShowInAdminMenu => true;

    public Timestamp StartTime => Data.startTime;
    public Timestamp EndTime => Data.endTime;

    public override Type ProgressType => typeof(LimitedTimeOfferProgress);

    public override Requirement? GetRequirement(ScheduleId id) =>
        base.GetRequirement(id) + Requirement.Date(StartTime, inverse: false) + Requirement.Date(EndTime, inverse: true);

    public virtual IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) =>
        [new() { guid = BucketGuid.ToString(), startTime = StartTime, duration = EndTime - StartTime }];
}

/// <summary>The period in which a <see cref="LimitedTimeOfferPromoData"/> is available.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public class LimitedTimeOfferGlobalData : IGlobalDataInit
{
    public Timestamp startTime;
    public Timestamp endTime;

    public virtual void Init()
    {
    }
}

/// <summary>The player's progress in a limited-time offer, which ends at <see cref="LimitedTimeOfferPromoData.EndTime"/> at the latest.</summary>
public class LimitedTimeOfferProgress : BankOfferPromoProgress
{
    public override Timestamp EndTime => Timestamp.Min(base.EndTime, ((LimitedTimeOfferPromoData)Data).EndTime);

    public override bool HasTimeout => true;
}
