using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of several packages, such as a small and a large crate, which players buy separately for real money.</summary>
public class MultiPackageOfferPromoData : PromoData
{
    public PromoPackageAwardData[] packages = [];

    /// <summary>The number of different packages after whose purchase the offer ends.</summary>
    public int packageNumBuyToComplete = 1;

    public AssetReferenceTexture image = new();

    /// <summary>The conditions that the player must meet to get the offer, such as a minimum level.</summary>
    public PurchasePromoRequirements purchasePromoRequirements = new();

    /// <summary>Other offers that end when the player has bought enough packages. Those that haven't started yet count as ended.</summary>
    public PromoData[] abortPromos = [];

    /// <summary>The minimum time between the player's last purchase of coins for real money and the start of the offer.</summary>
    public Duration noBuyMoneyTime;

    /// <summary>The time from the start of the offer to its end. If the offer belongs to an event, it can end earlier, together with the event.</summary>
    public Duration duration;

    /// <summary>The event during which the offer is available. Null if the offer doesn't belong to an event.</summary>
    public EventData? eventData;

    // The following settings only apply to offers that belong to an event.

    /// <summary>The minimum time between the start of the event for this player and the start of the offer.</summary>
    public Duration timeAfterStart;

    /// <summary>The time between the start of the event and the latest start of the offer. Zero if the offer can start until the event ends.</summary>
    public Duration untilTimeAfterStart;

    /// <summary>Whether the offer can start only if no <see cref="EventBankOfferPromoData"/> of the event has started in the event's current run.</summary>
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

    /// <summary>The end of the offer's duration or, if that is earlier, of the event.</summary>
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

    /// <summary>Records the purchase of a package. Each package counts only once, even if the player buys it again.</summary>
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
        BoughtPackages ??= new(); // Members that the stored profile lacks are null after reading.
    }
}
