using Corvane.Modules;

namespace Corvane;

/// <summary>Checks the conditions of the requirements that depend on promotions and seasons.</summary>
static class PromoRequirementRules
{
    /// <inheritdoc cref="RequirementRules.IsMet"/>
    public static bool IsMet(Requirement.Type type, int value, object target) => type switch
    {
        Requirement.Type.PromoState => ((PromoStateRequirementData)target).Check,
        Requirement.Type.WaitAfterOfferTimeout => !IsRecent((PromoData)target, new Duration(value)),
        Requirement.Type.SeasonPassPlayerTimeFromStart => IsRunningFor((SeasonPassData)target, new Duration(value)),
        Requirement.Type.PromotionTimeFromStart => (PromoFromStartData)target is { Begin.Passed: true, IsOver: false },
        Requirement.Type.IntervalContainsTime => ((CurrencyOfferPromoData.DurationRequirements)target).ContainsTime(new Timestamp(value)),
        Requirement.Type.PromoSingleForEvent => !HasOffer((EventData)target),
        Requirement.Type.LockedOnEventSchedule => !EventOverlap.IsLocked((LockedOnEventScheduleData)target),
        _ => false,
    };

    /// <summary>Returns whether a promotion has ended so recently that the waiting time after it isn't over.</summary>
    static bool IsRecent(PromoData promo, Duration wait) =>
        Promotions.InstanceReadonly.completed[promo] is { } result && !(result.completed + wait).Passed;

    static bool IsRunningFor(SeasonPassData season, Duration duration) =>
        SeasonPass.InstanceReadonly.progress is { completed: false, CanBeCompleted: false } progress
        && progress.data.Equals(season)
        && (progress.playerStartTime + duration).Passed;

    /// <summary>Returns whether an <see cref="EventBankOfferPromoData"/> of the event has already started during the event's current run.</summary>
    static bool HasOffer(EventData data)
    {
        var promotions = Promotions.InstanceReadonly;
        if (promotions.progress[data] is not IEventProgressWithSchedule { guid: var run })
            return false;
        return promotions.progress.Values.OfType<IEventBankOffer>().Any(offer => offer.guid == run)
            || promotions.completed.Values.OfType<IEventBankOffer>().Any(offer => offer.guid == run);
    }
}
