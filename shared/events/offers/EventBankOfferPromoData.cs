using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of the bank for an event.</summary>
public class EventBankOfferPromoData : BankOfferPromoData
{
    public EventData? eventData;

    /// <summary>Begins so long after the event.</summary>
    public Duration timeAfterStart;

    /// <summary>Can't begin any more so long after the event; zero for its whole time.</summary>
    public Duration untilTimeAfterStart;

    /// <summary>The only such offer in a run of the event.</summary>
    public bool singleForEvent = true;

    public override Type ProgressType => typeof(EventBankOfferPromoProgress);
    public override Type ResultType => typeof(EventBankOfferPromoResult);
    public override TransactionSource TransactionSource => TransactionSource.MiniGameOfferBuy;

    public override Requirement? GetRequirement(ScheduleId id) =>
        base.GetRequirement(id) + GetRequirement(eventData, timeAfterStart, untilTimeAfterStart, singleForEvent);

    /// <summary>What an offer for an event asks for.</summary>
    internal static Requirement? GetRequirement(EventData? data, Duration from, Duration until, bool single) =>
        data == null ? null
        : Requirement.PromotionTimeFromStart(data, from, until) + (single ? Requirement.PromoSingleForEvent(data) : null);
}

/// <summary>Progress with such an offer, which never outlives its event.</summary>
public class EventBankOfferPromoProgress : BankOfferPromoProgress, IEventBankOffer
{
    /// <summary>The run of the event.</summary>
    public string? guid { get; internal set; }

    public override bool HasTimeout => true;

    public override Timestamp EndTime =>
        GetEventProgress() is ITimedPromoProgress { EndTime: var end } ? Timestamp.Min(base.EndTime, end) : base.EndTime;

    public PromoProgress? GetEventProgress() => Promotions.InstanceReadonly.progress[((EventBankOfferPromoData)(PromoData)Data).eventData];

    public override void OnCreate()
    {
        if (GetEventProgress() is IEventProgressWithSchedule { guid: var run })
            guid = run;
        base.OnCreate();
    }
}

/// <summary>Keeps a second offer out of the same run.</summary>
public class EventBankOfferPromoResult : PromoResult, IEventBankOffer
{
    public string? guid { get; internal set; }

    public override void Init(PromoProgress progress, PromoCompleteMode mode)
    {
        guid = (progress as IEventBankOffer)?.guid;
        base.Init(progress, mode);
    }
}
