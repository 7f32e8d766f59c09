namespace Corvane;

/// <summary>An offer of a look with more things, for players who don't have the look yet.</summary>
public class CashTreeOfferPromoData : CitySlotSkinPromoData
{
    public ItemStack[] awards = [];
    public PurchasePromoRequirements purchasePromoRequirements = new();

    /// <summary>Since the last package of the bank.</summary>
    public Duration noBuyTime;

    public override Type ProgressType => typeof(CashTreePromoProgress);
    public override TransactionSource TransactionSource => TransactionSource.CashTreeOfferPurchase;

    public override IEnumerable<ItemStack> EnumerateAwards() => awards.Concat(base.EnumerateAwards());

    public override Requirement? GetRequirement(ScheduleId id)
    {
        var missing = base.GetRequirement(id);
        if (!noBuyTime.IsZero)
            missing += Requirement.TimeAfterBuy(bankType, noBuyTime);
        return missing + purchasePromoRequirements.GetRequirement() + Requirement.HaveItem(AwardSkin, isHaving: false);
    }
}

/// <summary>Progress with such an offer.</summary>
public class CashTreePromoProgress : PurchasePromoProgress<CashTreeOfferPromoData>;
