namespace Corvane;

/// <summary>The player's progress in an offer that ends when it is bought or when its time is up.</summary>
public abstract class PurchasePromoProgress<T> : PromoProgress<T>, IServerEventObserver<PaymentCompleteEvent>, ITimedPromoProgress
    where T : PurchasePromoData
{
    /// <summary>Whether the offer ends early, usually because the player has bought it.</summary>
    public bool completed { get; internal set; }

    public virtual Timestamp EndTime => started + Data.duration;

    public virtual bool HasTimeout => true;

    public override bool CanComplete => completed || EndTime.Passed;

    public override PromoCompleteMode Result => EndTime.Passed ? PromoCompleteMode.Timeout : PromoCompleteMode.Completed;

    public virtual bool Event(PaymentCompleteEvent data) => CheckPromo(data.purchasable);

    /// <summary>Called after every purchase for real money. Completes the offer if the player has bought it.</summary>
    /// <returns>Whether the progress has changed.</returns>
    public virtual bool CheckPromo(IPurchasable purchasable)
    {
        if (!IsThis(purchasable))
            return false;
        completed = true;
        return true;
    }

    protected bool IsThis(IPurchasable purchasable) => Data.Equals(purchasable as T);
}
