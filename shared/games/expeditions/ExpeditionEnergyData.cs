namespace Corvane;

/// <summary>The price of expedition energy, and how it refills over time.</summary>
public class ExpeditionEnergyData : ItemShopData
{
    public ItemStockExchange exchange = new();

    public override IStockExchangeInfo Exchange => exchange;

    /// <summary>The maximum number of icons that fly to the counter when the player gets energy for clearing an obstacle.</summary>
    public int energyDropStack = 2;

    public int energyPerCash = 7;

    /// <summary>The minimum amount of energy in a refill offer. If the player needs more to reach the limit, the offer contains that amount.</summary>
    public int dynamicOfferMinEnergy = 10;

    public int dynamicOfferMinCashCost = 2;
    public int tooltipPackEnergy = 100;
    public int tooltipPackCashCost = 13;

    public (int energy, int cash) GetDefaultOfferData() => (tooltipPackEnergy, tooltipPackCashCost);

    /// <summary>Returns the offer that fills the player's energy up to the limit, but contains at least <see cref="dynamicOfferMinEnergy"/>.</summary>
    public (int energy, int cash) GetDynamicOfferData(int currentEnergy)
    {
        int missing = exchange.limit - currentEnergy;
        return missing > 0 && missing >= dynamicOfferMinEnergy
            ? (missing, GetDynamicCostForEnergy(missing))
            : (dynamicOfferMinEnergy, dynamicOfferMinCashCost);
    }

    public int GetDynamicCostForEnergy(int energy) => (int)MathF.Ceiling((float)energy / energyPerCash);
}
