namespace Corvane;

/// <summary>Where every item comes from and what it is good for.</summary>
public class ItemsMapCalc
{
    /// <summary>How the first configuration that prices the currency does so.</summary>
    public IStockExchangeInfo? Exchange(CurrencyType currency) => GameData.AllAsInterface<IStockExchangeCurrency>()
        .Select(config => config.Exchange(currency))
        .FirstOrDefault(exchange => exchange != null);
}
