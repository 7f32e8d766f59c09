namespace Corvane;

/// <summary>An offer of a building's skin together with other items, for players who don't own the skin yet.</summary>
public class CashTreeOfferPromoData : CitySlotSkinPromoData
{
    public ItemStack[] awards = [];
    public PurchasePromoRequirements purchasePromoRequirements = new();

    /// <inheritdoc cref="BankOfferPromoData.noBuyTime"/>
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

public class CashTreePromoProgress : PurchasePromoProgress<CashTreeOfferPromoData>;
