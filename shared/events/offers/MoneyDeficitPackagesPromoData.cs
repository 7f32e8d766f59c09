using Corvane.Modules;

namespace Corvane;

/// <summary>Offers coins to players who can't afford the things that they could buy or build next.</summary>
public class MoneyDeficitPackagesPromoData : PromoData
{
    /// <summary>The largest part of the missing coins that the offer may provide, in percent.</summary>
    public float moneyDeficitPercentage;

    /// <summary>The packages from which one is chosen for the player.</summary>
    public CurrencyPromoPackageData[] packages = [];

    public BankType bankType;
    public AssetReferenceTexture image = new();
    public AssetReferenceSprite awardImage = new();
    public PurchasePromoRequirements purchasePromoRequirements = new();

    /// <summary>The minimum time between the player's last purchase of coins for real money and the start of the offer.</summary>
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

    public override PromoCompleteMode Result => EndTime.Passed ? PromoCompleteMode.Timeout : PromoCompleteMode.Completed;

    /// <summary>Chooses the largest package that doesn't exceed the allowed share of the missing coins, or the first package if all exceed it.</summary>
    /// <remarks><see cref="MoneyDeficitPackagesPromoData.moneyDeficitPercentage"/> sets the share.</remarks>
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
