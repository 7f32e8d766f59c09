namespace Corvane;

/// <summary>An amount of a currency, sold for real money within a promotion.</summary>
public class CurrencyPromoPackageData : GameItem
{
    public CurrencyType currencyType;
    public int currencyAmount;
}
