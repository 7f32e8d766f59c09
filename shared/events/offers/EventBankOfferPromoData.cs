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

    /// <summary>Whether the offer can start only if no <see cref="EventBankOfferPromoData"/> of the event has started yet in the event's current run.</summary>
    public bool singleForEvent = true;

    public override Type ProgressType => typeof(EventBankOfferPromoProgress);
    public override Type ResultType => typeof(EventBankOfferPromoResult);
    public override TransactionSource TransactionSource => TransactionSource.MiniGameOfferBuy;

    public override Requirement? GetRequirement(ScheduleId id) =>
        base.GetRequirement(id) + eventData?.GetOfferRequirement(timeAfterStart, untilTimeAfterStart, singleForEvent);
}
