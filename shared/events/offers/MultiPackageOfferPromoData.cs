using Corvane.Modules;

namespace Corvane;

/// <summary>Sells several packages for a while.</summary>
public class MultiPackageOfferPromoData : PromoData
{
    public PromoPackageAwardData[] packages = [];

    /// <summary>Ends when so many of them were bought.</summary>
    public int packageNumBuyToComplete = 1;

    public AssetReferenceTexture image = new();
    public PurchasePromoRequirements purchasePromoRequirements = new();

    /// <summary>These end with it when it is bought.</summary>
    public PromoData[] abortPromos = [];

    /// <summary>Since the player last bought money.</summary>
    public Duration noBuyMoneyTime;

    public Duration duration;

    /// <summary>Only during this event.</summary>
    public EventData? eventData;

    /// <inheritdoc cref="EventBankOfferPromoData.timeAfterStart"/>
    public Duration timeAfterStart;

    /// <inheritdoc cref="EventBankOfferPromoData.untilTimeAfterStart"/>
    public Duration untilTimeAfterStart;

    /// <summary>Not in a run of the event in which the bank has, or had, an offer for it.</summary>
    public bool singleForEvent = true;

    public override Type ProgressType => typeof(MultiPackageOfferPromoProgress);

    public override Requirement? GetRequirement(ScheduleId id)
    {
        var missing = base.GetRequirement(id) + purchasePromoRequirements.GetRequirement();
        if (!noBuyMoneyTime.IsZero)
            missing += Requirement.TimeAfterMoneyBuy(noBuyMoneyTime);
        return missing + EventBankOfferPromoData.GetRequirement(eventData, timeAfterStart, untilTimeAfterStart, singleForEvent);
    }

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(image);
}

/// <summary>Progress with such an offer, which never outlives its event.</summary>
public class MultiPackageOfferPromoProgress : PromoProgress<MultiPackageOfferPromoData>, IServerEventObserver<PaymentCompleteEvent>,
    ITimedPromoProgress
{
    /// <summary>Enough was bought.</summary>
    public bool Completed { get; internal set; }

    public OrderedHashSet<int> BoughtPackages { get; internal set; } = new();

    public Timestamp EndTime => GetEventProgress() is ITimedPromoProgress { EndTime: var end }
        ? Timestamp.Min(started + Data.duration, end)
        : started + Data.duration;

    public bool HasTimeout => true;

    public override bool CanComplete => Completed || EndTime.Passed;

    public override PromoCompleteMode Result => EndTime.Passed ? PromoCompleteMode.Timeout : PromoCompleteMode.Completed;

    public PromoProgress? GetEventProgress() => Promotions.InstanceReadonly.progress[Data.eventData];

    public virtual bool Event(PaymentCompleteEvent data)
    {
        int index = Array.FindIndex(Data.packages, package => package.Equals(data.purchasable as GameItem));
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
