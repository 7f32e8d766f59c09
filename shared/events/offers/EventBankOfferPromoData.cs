using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of the bank that is available only while an event is running.</summary>
public class EventBankOfferPromoData : BankOfferPromoData
{
    /// <summary>The event. If it is null, the offer doesn't depend on any event.</summary>
    public EventData? eventData;

    /// <summary>The time between the start of the event and the earliest start of the offer.</summary>
    /// <remarks>If the player joins the event later, it starts for them at that moment.</remarks>
    public Duration timeAfterStart;

    /// <summary>The time between the start of the event and the latest start of the offer. Zero if the offer can start until the event ends.</summary>
    public Duration untilTimeAfterStart;

    /// <summary>Whether the offer can start only if no offer for the event, including this one, has started during the same run of the event.</summary>
    public bool singleForEvent = true;

    public override Type ProgressType => typeof(EventBankOfferPromoProgress);
    public override Type ResultType => typeof(EventBankOfferPromoResult);
    public override TransactionSource TransactionSource => TransactionSource.MiniGameOfferBuy;

    public override Requirement? GetRequirement(ScheduleId id) =>
        base.GetRequirement(id) + GetEventRequirement(eventData, timeAfterStart, untilTimeAfterStart, singleForEvent);

    /// <summary>Returns the unmet requirements that an event sets for its offers, or null if all are met or there is no event.</summary>
    /// <remarks>The parameters are the settings above. <see cref="MultiPackageOfferPromoData"/> has the same ones, but another base class.</remarks>
    internal static Requirement? GetEventRequirement(EventData? eventData, Duration timeAfterStart, Duration untilTimeAfterStart, bool singleForEvent)
    {
        if (eventData == null)
            return null;
        var missing = Requirement.PromotionTimeFromStart(eventData, timeAfterStart, untilTimeAfterStart);
        return singleForEvent ? missing + Requirement.PromoSingleForEvent(eventData) : missing;
    }
}

/// <summary>The player's progress in an offer that belongs to an event. The offer ends with the event at the latest.</summary>
public class EventBankOfferPromoProgress : BankOfferPromoProgress, IEventBankOffer
{
    /// <summary>The id of the event's run during which the offer has started. Null if the offer has no event.</summary>
    public string? guid { get; internal set; }

    /// <summary>Always true: with a duration of zero, the offer would end at once. Other offers of the bank then have no time limit.</summary>
    public override bool HasTimeout => true;

    public override Timestamp EndTime =>
        GetEventProgress() is ITimedPromoProgress running ? Timestamp.Min(base.EndTime, running.EndTime) : base.EndTime;

    /// <summary>Returns the player's progress in the event, or null if the event isn't running or the offer has none.</summary>
    public PromoProgress? GetEventProgress() =>
        Data is EventBankOfferPromoData { eventData: { } eventData } ? Promotions.InstanceReadonly.progress[eventData] : null;

    public override void OnCreate()
    {
        guid = (GetEventProgress() as IEventProgressWithSchedule)?.guid;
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
