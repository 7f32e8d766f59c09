using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of the bank that is available only while an event is running.</summary>
public class EventBankOfferPromoData : BankOfferPromoData
{
    /// <summary>The event. If it is null, the offer doesn't depend on any event.</summary>
    public EventData? eventData;

    /// <summary>The time between the start of the event and the earliest start of the offer.</summary>
    public Duration timeAfterStart;

    /// <summary>The time between the start of the event and the latest start of the offer. Zero if the offer can start until the event ends.</summary>
    public Duration untilTimeAfterStart;

    /// <summary>Whether the offer can start only if no other offer for the event has started during the same run of the event.</summary>
    public bool singleForEvent = true;

    public override Type ProgressType => typeof(EventBankOfferPromoProgress);
    public override Type ResultType => typeof(EventBankOfferPromoResult);
    public override TransactionSource TransactionSource => TransactionSource.MiniGameOfferBuy;

    public override Requirement? GetRequirement(ScheduleId id) =>
        base.GetRequirement(id) + GetRequirement(eventData, timeAfterStart, untilTimeAfterStart, singleForEvent);

    /// <summary>Returns the unmet requirements for starting an offer that belongs to an event, or null if all are met.</summary>
    /// <remarks><see cref="MultiPackageOfferPromoData"/> has the same requirements, but another base class.</remarks>
    internal static Requirement? GetRequirement(EventData? data, Duration from, Duration until, bool single)
    {
        if (data == null)
            return null;
        var missing = Requirement.PromotionTimeFromStart(data, from, until);
        return single ? missing + Requirement.PromoSingleForEvent(data) : missing;
    }
}

/// <summary>The player's progress in an offer that belongs to an event. The offer ends with the event at the latest.</summary>
public class EventBankOfferPromoProgress : BankOfferPromoProgress, IEventBankOffer
{
    /// <summary>The id of the event's run during which the offer has started.</summary>
    public string? guid { get; internal set; }

    public override bool HasTimeout => true;

    public override Timestamp EndTime =>
        GetEventProgress() is ITimedPromoProgress { EndTime: var end } ? Timestamp.Min(base.EndTime, end) : base.EndTime;

    /// <summary>The offer's record. The base class declares it with a less specific type.</summary>
    EventBankOfferPromoData Offer => (EventBankOfferPromoData)Data;

    /// <summary>Returns the player's progress in the event, or null if the event isn't running.</summary>
    public PromoProgress? GetEventProgress() => Promotions.InstanceReadonly.progress[Offer.eventData];

    public override void OnCreate()
    {
        if (GetEventProgress() is IEventProgressWithSchedule { guid: var run })
            guid = run;
        base.OnCreate();
    }
}

/// <summary>The result of an offer that belonged to an event. It can prevent further offers during the same run of the event.</summary>
public class EventBankOfferPromoResult : PromoResult, IEventBankOffer
{
    /// <inheritdoc cref="EventBankOfferPromoProgress.guid"/>
    public string? guid { get; internal set; }

    public override void Init(PromoProgress progress, PromoCompleteMode mode)
    {
        guid = (progress as IEventBankOffer)?.guid;
        base.Init(progress, mode);
    }
}
