using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of several packages that are sold separately for a limited time.</summary>
public class MultiPackageOfferPromoData : PromoData
{
    public PromoPackageAwardData[] packages = [];

    /// <summary>The number of packages that the player must buy before the offer ends.</summary>
    public int packageNumBuyToComplete = 1;

    public AssetReferenceTexture image = new();
    public PurchasePromoRequirements purchasePromoRequirements = new();

    /// <inheritdoc cref="BankOfferPromoData.abortPromos"/>
    public PromoData[] abortPromos = [];

    /// <inheritdoc cref="MoneyDeficitPackagesPromoData.noBuyMoneyTime"/>
    public Duration noBuyMoneyTime;

    public Duration duration;

    /// <summary>The event during which the offer is available. Null if the offer doesn't belong to an event.</summary>
    public EventData? eventData;

    /// <inheritdoc cref="EventBankOfferPromoData.timeAfterStart"/>
    public Duration timeAfterStart;

    /// <inheritdoc cref="EventBankOfferPromoData.untilTimeAfterStart"/>
    public Duration untilTimeAfterStart;

    /// <inheritdoc cref="EventBankOfferPromoData.singleForEvent"/>
    public bool singleForEvent = true;

    public override Type ProgressType => typeof(MultiPackageOfferPromoProgress);

    public override Requirement? GetRequirement(ScheduleId id)
    {
        var missing = base.GetRequirement(id) + purchasePromoRequirements.GetRequirement();
        if (!noBuyMoneyTime.IsZero)
            missing += Requirement.TimeAfterMoneyBuy(noBuyMoneyTime);
        return missing + eventData?.GetOfferRequirement(timeAfterStart, untilTimeAfterStart, singleForEvent);
    }

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(image);
}

/// <summary>The player's progress in an offer of several packages. If it belongs to an event, it ends with the event at the latest.</summary>
public class MultiPackageOfferPromoProgress : PromoProgress<MultiPackageOfferPromoData>, IServerEventObserver<PaymentCompleteEvent>,
    ITimedPromoProgress
{
    /// <summary>Whether the player has bought enough packages to complete the offer.</summary>
    public bool Completed { get; internal set; }

    /// <summary>The packages that the player has bought, as indices in <see cref="MultiPackageOfferPromoData.packages"/>.</summary>
    public OrderedHashSet<int> BoughtPackages { get; internal set; } = new();

    public Timestamp EndTime => GetEventProgress() is ITimedPromoProgress { EndTime: var end }
        ? Timestamp.Min(started + Data.duration, end)
        : started + Data.duration;

    public bool HasTimeout => true;

    public override bool CanComplete => Completed || EndTime.Passed;

    /// <inheritdoc/>
    /// <remarks>The time limit takes precedence: when it is over, the result is a timeout even if the offer is <see cref="Completed"/>.</remarks>
    public override PromoCompleteMode Result => EndTime.Passed ? PromoCompleteMode.Timeout : PromoCompleteMode.Completed;

    /// <summary>Returns the player's progress in the offer's event, or null if there is no such event or progress.</summary>
    public PromoProgress? GetEventProgress() => Promotions.InstanceReadonly.progress[Data.eventData];

    public virtual bool Event(PaymentCompleteEvent data)
    {
        int index = Array.FindIndex(Data.packages, package => package.Equals(data.purchasable));
        if (index < 0)
            return false;
        BoughtPackages.Add(index);
        Completed |= BoughtPackages.Count >= Data.packageNumBuyToComplete;
        return true;
    }

    public override void Complete(PromoCompleteMode mode)
    {
        base.Complete(mode);
        if (mode == PromoCompleteMode.Completed)
            Promotions.Instance.Abort(Data.abortPromos);
    }

    internal override void Repair()
    {
        base.Repair();
        BoughtPackages ??= new();
    }
}
