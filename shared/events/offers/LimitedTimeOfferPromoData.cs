namespace Corvane;

/// <summary>An offer of the bank that operators open to all players at once.</summary>
public class LimitedTimeOfferPromoData : BankOfferPromoData, IGlobalData<LimitedTimeOfferGlobalData>, IScheduleContext
{
    static readonly LimitedTimeOfferGlobalData Closed = new();

    public Global<LimitedTimeOfferGlobalData> global = new();

    /// <summary>Without a window it is closed.</summary>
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

/// <summary>The time in which such an offer is open.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public class LimitedTimeOfferGlobalData : IGlobalDataInit
{
    public Timestamp startTime;
    public Timestamp endTime;

    public virtual void Init()
    {
    }
}

/// <summary>Progress with such an offer.</summary>
public class LimitedTimeOfferProgress : BankOfferPromoProgress
{
    public override Timestamp EndTime => Timestamp.Min(base.EndTime, ((LimitedTimeOfferPromoData)Data).EndTime);

    public override bool HasTimeout => true;
}
