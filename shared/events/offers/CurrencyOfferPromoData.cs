using Corvane.Modules;

namespace Corvane;

/// <summary>Sells a currency at a discount.</summary>
public class CurrencyOfferPromoData : DiscountPurchasePromoData
{
    public CurrencyType currencyType;
    public int currencyAmount;

    /// <summary>As the client shows it.</summary>
    public float discount;

    public AssetReferenceSprite awardImage = new();
    public PurchasePromoRequirements purchasePromoRequirements = new();

    /// <summary>Since the last package of the bank.</summary>
    public Duration noBuyTime;

    public NoPayDurationRequirements? noPayTime;
    public TimeFromOtherPromoRequirements? fromOtherPromoStartTime;

    public ItemStack AwardCurrency => ItemStack.Currency(currencyType, currencyAmount);

    public override Type ProgressType => typeof(CurrencyOfferPromoProgress);

    public override Requirement? GetRequirement(ScheduleId id)
    {
        var missing = base.GetRequirement(id) + purchasePromoRequirements.GetRequirement();
        if (!noBuyTime.IsZero)
            missing += Requirement.TimeAfterBuy(bankType, noBuyTime);
        return missing + noPayTime?.GetRequirement() + fromOtherPromoStartTime?.GetRequirement();
    }

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(awardImage);

    public override bool Purchase() => Award(EnumerateAwards(), OfferAwards.ForCurrency(currencyType));

    public override IEnumerable<ItemStack> EnumerateAwards() => [AwardCurrency];

    /// <summary>A window of time around a moment that each kind knows.</summary>
    public abstract class DurationRequirements : IHasPrerequisites
    {
        /// <summary>0 leaves the window open at that end.</summary>
        public Duration startDuration;
        public Duration endDuration;

        /// <summary>The moment is known.</summary>
        public virtual bool CanCheck => true;

        public abstract Timestamp TargetTime { get; }

        public Timestamp StartTime => TargetTime + startDuration;
        public Timestamp EndTime => TargetTime + endDuration;

        public virtual Requirement? GetRequirement() =>
            startDuration.IsZero && endDuration.IsZero ? null : Requirement.IntervalContainsTime(Timestamp.Now, this);

        public bool ContainsTime(Timestamp time) =>
            CanCheck && (startDuration.IsZero || time >= StartTime) && (endDuration.IsZero || time < EndTime);
    }

    /// <summary>Since the player last paid.</summary>
    public class NoPayDurationRequirements : DurationRequirements
    {
        public override Timestamp TargetTime => Payments.InstanceReadonly.LastPaymentTime;
    }

    /// <summary>Since the last of some promotions began.</summary>
    public class TimeFromOtherPromoRequirements : DurationRequirements
    {
        public PromoData[] promos = [];

        public override bool CanCheck => promos.Any(promo => Promotions.InstanceReadonly.TryGetStartTime(promo, out _));

        public override Timestamp TargetTime => promos.Aggregate(Timestamp.Null, (last, promo) =>
            Promotions.InstanceReadonly.TryGetStartTime(promo, out var start) ? Timestamp.Max(last, start) : last);
    }
}

/// <summary>Progress with such an offer.</summary>
public class CurrencyOfferPromoProgress : PurchasePromoProgress<CurrencyOfferPromoData>;
