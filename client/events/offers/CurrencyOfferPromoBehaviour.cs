/*
 * Exposes two kinds of currency sale to offer pages through the same provider interfaces. The
 * first forwards fixed values from its data, while the second looks up its package through the
 * current progress on each read, so purchase, award and discount agree.
 */
namespace Corvane.Events;

/// <summary>Sells a currency at a discount.</summary>
public sealed class CurrencyOfferPromoBehaviour(CurrencyOfferPromoData data)
    : PromoBehaviour(data), IPromoCurrencyOfferProvider, IPromoImageProvider, IPromoTicketProvider
{
    public ItemStack AwardCurrency => data.AwardCurrency;
    public AssetReferenceSprite AwardImage => data.awardImage;
    public AssetReferenceTexture PromoImage => data.image;
    public PromoTicketType TicketType => PromoTicketType.Discount;
    public int TicketDiscount => (int)data.discount;
}

/// <summary>Sells coins to players who can't afford their next purchases. The size of the package depends on the missing amount.</summary>
public sealed class MoneyDeficitPromoBehaviour(MoneyDeficitPackagesPromoData data)
    : PromoBehaviour<MoneyDeficitPackagesPromoData, MoneyDeficitOfferPromoProgress>(data),
        IPromoCurrencyOfferProvider, IPromoImageProvider, IPromoTicketProvider
{
    public CurrencyPromoPackageData? PackageData => Progress is { } progress ? Data.packages.At(progress.packageIndex) : null;
    public override IPurchasable? Purchase => PackageData;

    /// <summary>
    /// Without progress there is no package, so the award falls back to a default stack.
    /// </summary>
    public ItemStack AwardCurrency => PackageData?.AwardCurrency ?? default;
    public AssetReferenceSprite AwardImage => Data.awardImage;
    public AssetReferenceTexture PromoImage => Data.image;
    /// <summary>
    /// Tests the truncated number: a discount of 0.5 becomes 0 and gives no badge.
    /// </summary>
    public PromoTicketType TicketType => TicketDiscount > 0 ? PromoTicketType.Discount : PromoTicketType.None;
    public int TicketDiscount => (int)(PackageData?.discount ?? 0);

    /// <summary>
    /// The deficit is calculated only once the base requirements are met.
    /// </summary>
    protected override bool CheckRequirements() => base.CheckRequirements() && DeficitCalculator.CheckDeficit(Data);
}
