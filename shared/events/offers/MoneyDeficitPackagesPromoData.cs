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

    /// <summary>The value of <see cref="moneyDeficitPercentage"/> as a fraction.</summary>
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
