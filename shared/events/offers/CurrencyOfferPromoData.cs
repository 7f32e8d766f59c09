using Corvane.Modules;

namespace Corvane;

/// <summary>An offer of diamonds, coins or another currency at a discount.</summary>
public class CurrencyOfferPromoData : DiscountPurchasePromoData
{
    public CurrencyType currencyType;
    public int currencyAmount;

    /// <summary>The discount to display, in percent.</summary>
    public float discount;

    public AssetReferenceSprite awardImage = new();

    // The conditions for the start of the offer. All of them must be met.

    public PurchasePromoRequirements purchasePromoRequirements = new();

    /// <inheritdoc cref="BankOfferPromoData.noBuyTime"/>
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

    public override bool Purchase() => Award(EnumerateAwards(), OfferAwards.GetTransactionSource(currencyType));

    public override IEnumerable<ItemStack> EnumerateAwards() => [AwardCurrency];

    /// <summary>A period in which an offer may start, measured from a <see cref="TargetTime"/> such as the player's last payment.</summary>
    public abstract class DurationRequirements : IHasPrerequisites
    {
        /// <summary>The minimum time from <see cref="TargetTime"/> to the start of the offer. Zero if there is no minimum.</summary>
        public Duration startDuration;

        /// <summary>The maximum time from <see cref="TargetTime"/> to the start of the offer. Zero if there is no maximum.</summary>
        public Duration endDuration;

        /// <summary>Whether <see cref="TargetTime"/> is known. If it isn't, an offer with a minimum or maximum time can't start.</summary>
        public virtual bool CanCheck => true;

        public abstract Timestamp TargetTime { get; }

        public Timestamp StartTime => TargetTime + startDuration;

        /// <summary>The end of the period. Meaningless if there is no maximum, see <see cref="endDuration"/>.</summary>
        public Timestamp EndTime => TargetTime + endDuration;

        /// <summary>Returns the requirement that the period contains the current time. Null if it does, or if the period has no bounds.</summary>
        public virtual Requirement? GetRequirement() =>
            startDuration.IsZero && endDuration.IsZero ? null : Requirement.IntervalContainsTime(Timestamp.Now, this);

        public bool ContainsTime(Timestamp time) =>
            CanCheck && (startDuration.IsZero || time >= StartTime) && (endDuration.IsZero || time < EndTime);
    }

    /// <summary>Restricts the start of an offer to a period after the player's last payment or, if there is none, after the installation.</summary>
    public class NoPayDurationRequirements : DurationRequirements
    {
        public override Timestamp TargetTime => Payments.InstanceReadonly.LastPaymentTime;
    }

    /// <summary>Restricts the start of an offer to a period after the start of the <see cref="promos"/>. If several have started, the latest counts.</summary>
    public class TimeFromOtherPromoRequirements : DurationRequirements
    {
        public PromoData[] promos = [];

        public override bool CanCheck => promos.Any(promo => Promotions.InstanceReadonly.TryGetStartTime(promo, out _));

        public override Timestamp TargetTime => promos.Aggregate(Timestamp.Null, (last, promo) =>
            Promotions.InstanceReadonly.TryGetStartTime(promo, out var start) ? Timestamp.Max(last, start) : last);
    }
}

public class CurrencyOfferPromoProgress : PurchasePromoProgress<CurrencyOfferPromoData>;
