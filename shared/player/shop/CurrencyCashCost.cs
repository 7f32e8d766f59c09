namespace Corvane;

/// <summary>What one unit of a currency costs in cash.</summary>
public class CurrencyCashCost
{
    public float money;

    public float this[CurrencyType type] => type == CurrencyType.Money ? money : 1;
}
