using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an offer for an event, such as a box of shovels for a dig. The offer ends with the event at the latest.</summary>
public class EventBankOfferPromoProgress : BankOfferPromoProgress, IEventBankOffer
{
    /// <summary>The id of the event's run during which the offer has started. Null if the offer has no event.</summary>
    /// <remarks>By this id, <see cref="EventBankOfferPromoData.singleForEvent"/> limits the offers to one in each run.</remarks>
    public string? guid { get; internal set; }

    /// <summary>Always true, so an offer without a duration ends immediately.</summary>
    public override bool HasTimeout => true;

    /// <summary>The end of the offer's duration or, if that is earlier, of the event.</summary>
    public override Timestamp EndTime =>
        GetEventProgress() is ITimedPromoProgress running ? Timestamp.Min(base.EndTime, running.EndTime) : base.EndTime;

    /// <summary>Returns the player's progress in the event, or null if the event isn't running or the offer has no event.</summary>
    public PromoProgress? GetEventProgress() =>
        Data is EventBankOfferPromoData { eventData: { } eventData } ? Promotions.InstanceReadonly.progress[eventData] : null;

    public override void OnCreate()
    {
        base.OnCreate();
        guid = (GetEventProgress() as IEventProgressWithSchedule)?.guid;
    }
}

/// <summary>The result of an offer that belonged to an event. Its <see cref="guid"/> can prevent further offers during the same run of the event.</summary>
public class EventBankOfferPromoResult : PromoResult, IEventBankOffer
{
    /// <inheritdoc cref="EventBankOfferPromoProgress.guid"/>
    public string? guid { get; internal set; }

    public override void Init(PromoProgress progress, PromoCompleteMode mode)
    {
        base.Init(progress, mode);
        guid = (progress as IEventBankOffer)?.guid;
    }
}
