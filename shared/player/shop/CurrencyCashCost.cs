namespace Corvane;

/// <summary>The prices of currencies in diamonds, per unit.</summary>
public class CurrencyCashCost
{
    public float money;

    public float this[CurrencyType type] => type == CurrencyType.Money ? money : 1;
}
