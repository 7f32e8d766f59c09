namespace Corvane;

/// <summary>How expedition energy grows and what it costs.</summary>
public class ExpeditionEnergyData : ItemShopData
{
    public ItemStockExchange exchange = new();
}
