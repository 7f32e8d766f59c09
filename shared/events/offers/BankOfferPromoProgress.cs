using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an offer of the bank. The offer has no time limit if its duration is zero.</summary>
public class BankOfferPromoProgress : PurchasePromoProgress<BankOfferPromoData>, IServerEventObserver<Inventory.LevelUpEvent>
{
    public override bool HasTimeout => !Data.duration.IsZero;

    public bool HasStartedTimeout => HasTimeout && !started.IsNull;

    public override bool NeedToShow => Data.showPromoDialog && base.NeedToShow;

    public override bool CanComplete => completed || HasStartedTimeout && EndTime.Passed;

    public override PromoCompleteMode Result => HasStartedTimeout ? base.Result : PromoCompleteMode.Completed;

    bool IsOutgrown => Inventory.InstanceReadonly.level >= Data.levelNoMore;

    public override bool CheckPromo(IPurchasable purchasable)
    {
        if (!IsOutgrown)
            return IsThis(purchasable) && OnOfferPurchase();
        completed = true;
        return true;
    }

    /// <summary>Called when the player has bought the offer.</summary>
    /// <returns>Whether the progress has changed.</returns>
    public virtual bool OnOfferPurchase()
    {
        if (Data.CanBuyRepeatedly)
            return false;
        completed = true;
        return true;
    }

    public virtual bool Event(Inventory.LevelUpEvent data)
    {
        if (completed || !IsOutgrown || Data.canHideByLevelOnlyForPaying && Payments.InstanceReadonly.ltv <= 0)
            return false;
        completed = true;
        return true;
    }

    public override void Complete(PromoCompleteMode mode)
    {
        base.Complete(mode);
        if (mode == PromoCompleteMode.Completed)
            Promotions.Instance.Abort(Data.abortPromos);
    }
}
