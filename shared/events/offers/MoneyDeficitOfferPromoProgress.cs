using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an offer of missing coins. The offer ends when its package is bought or its time is up.</summary>
public class MoneyDeficitOfferPromoProgress : PromoProgress<MoneyDeficitPackagesPromoData>, IServerEventObserver<PaymentCompleteEvent>,
    ITimedPromoProgress
{
    /// <summary>Whether the player has bought the package.</summary>
    public bool completed { get; internal set; }

    /// <summary>The index of the package that was chosen for the player.</summary>
    public int packageIndex { get; internal set; }

    public Timestamp EndTime => started + Data.duration;

    public bool HasTimeout => true;

    public override bool CanComplete => completed || EndTime.Passed;

    /// <inheritdoc/>
    /// <remarks>A purchase ends the offer immediately. It only counts as a timeout if the payment took until after the <see cref="EndTime"/>.</remarks>
    public override PromoCompleteMode Result => EndTime.Passed ? PromoCompleteMode.Timeout : PromoCompleteMode.Completed;

    /// <summary>Chooses the largest package that doesn't exceed the allowed share of the missing coins, or the first package if all exceed it.</summary>
    public override void OnCreate()
    {
        int pricesOfNextPurchases = DeficitCalculator.CalculateDeficit(ItemStackCurrency.Money);
        int missingCoins = pricesOfNextPurchases - Inventory.InstanceReadonly.money;
        float mostCoins = Data.MoneyDeficitRate * missingCoins;
        var largest = Data.packages
            .Where(package => package.currencyType == CurrencyType.Money && package.currencyAmount <= mostCoins)
            .MaxBy(package => package.currencyAmount);
        packageIndex = largest == null ? 0 : Array.IndexOf(Data.packages, largest);
        base.OnCreate();
    }

    public virtual bool Event(PaymentCompleteEvent data)
    {
        if (Data.packages.At(packageIndex) is not { } package || !package.Equals(data.purchasable as GameItem))
            return false;
        completed = true;
        return true;
    }
}
