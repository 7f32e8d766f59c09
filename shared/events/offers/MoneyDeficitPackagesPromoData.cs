namespace Corvane;

/// <summary>Offers money to players who can't pay for their next steps.</summary>
public class MoneyDeficitPackagesPromoData : PromoData
{
    /// <summary>The share of the missing money that a package may cover.</summary>
    public float moneyDeficitPercentage;

    public CurrencyPromoPackageData[] packages = [];

    public float MoneyDeficitRate => moneyDeficitPercentage * 0.01f;
}
