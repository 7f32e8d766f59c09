using Corvane.Modules;

namespace Corvane;

/// <summary>Offers money to players who can't pay for their next steps.</summary>
public class MoneyDeficitPackagesPromoData : PromoData
{
    /// <summary>The share of the missing money that a package may cover.</summary>
    public float moneyDeficitPercentage;

    /// <summary>The player is offered one of them.</summary>
    public CurrencyPromoPackageData[] packages = [];

    public BankType bankType;
    public AssetReferenceTexture image = new();
    public AssetReferenceSprite awardImage = new();
    public PurchasePromoRequirements purchasePromoRequirements = new();

    /// <summary>Since the player last bought money.</summary>
    public Duration noBuyMoneyTime;

    public Duration duration;

    public float MoneyDeficitRate => moneyDeficitPercentage * 0.01f;

    public override Type ProgressType => typeof(MoneyDeficitOfferPromoProgress);

    public override Requirement? GetRequirement(ScheduleId id)
    {
        var missing = base.GetRequirement(id) + purchasePromoRequirements.GetRequirement();
        return noBuyMoneyTime.IsZero ? missing : missing + Requirement.TimeAfterMoneyBuy(noBuyMoneyTime);
    }

    public override IEnumerable<AssetReference> EnumerateAllAssets() => [.. base.EnumerateAllAssets(), image, awardImage];

    public override void Init()
    {
        base.Init();
        if (otherSettings.promoType == AnalyticsPromoType.Undefined)
            otherSettings.promoType = AnalyticsPromoType.Cash;
    }
}

/// <summary>Progress with such an offer.</summary>
public class MoneyDeficitOfferPromoProgress : PromoProgress<MoneyDeficitPackagesPromoData>, IServerEventObserver<PaymentCompleteEvent>,
    ITimedPromoProgress
{
    /// <summary>The package was bought.</summary>
    public bool completed { get; internal set; }

    /// <summary>The one that is offered.</summary>
    public int packageIndex { get; internal set; }

    public Timestamp EndTime => started + Data.duration;

    public bool HasTimeout => true;

    public override bool CanComplete => completed || EndTime.Passed;

    public override PromoCompleteMode Result => EndTime.Passed ? PromoCompleteMode.Timeout : PromoCompleteMode.Completed;

    /// <summary>The largest amount of money that isn't more than the player needs.</summary>
    public override void OnCreate()
    {
        float needed = Data.MoneyDeficitRate * (DeficitCalculator.CalculateDeficit(ItemStackCurrency.Money) - Inventory.InstanceReadonly.money);
        var fitting = Data.packages.Where(package => package.currencyType == CurrencyType.Money && package.currencyAmount <= needed);
        packageIndex = Math.Max(Array.IndexOf(Data.packages, fitting.MaxBy(package => package.currencyAmount)), 0);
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
