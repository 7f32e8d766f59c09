namespace Corvane;

/// <summary>How expedition energy grows and what it costs.</summary>
public class ExpeditionEnergyData : ItemShopData
{
    public ItemStockExchange exchange = new();

    public override IStockExchangeInfo Exchange => exchange;

    /// <summary>Energy in each piece that flies to the counter.</summary>
    public int energyDropStack = 2;

    public int energyPerCash = 7;

    /// <summary>The smallest offer that fills the counter up.</summary>
    public int dynamicOfferMinEnergy = 10;

    public int dynamicOfferMinCashCost = 2;
    public int tooltipPackEnergy = 100;
    public int tooltipPackCashCost = 13;

    public (int energy, int cash) GetDefaultOfferData() => (tooltipPackEnergy, tooltipPackCashCost);

    /// <summary>As much as is missing to the limit, but never less than the smallest offer.</summary>
    public (int energy, int cash) GetDynamicOfferData(int currentEnergy)
    {
        int missing = exchange.limit - currentEnergy;
        return missing > 0 && missing >= dynamicOfferMinEnergy
            ? (missing, GetDynamicCostForEnergy(missing))
            : (dynamicOfferMinEnergy, dynamicOfferMinCashCost);
    }

    public int GetDynamicCostForEnergy(int energy) => (int)MathF.Ceiling((float)energy / energyPerCash);
}
