namespace Corvane;

/// <summary>A market for balance simulations, which generate its offers without playing the game.</summary>
public interface IMarketSimulation
{
    IEnumerable<MarketOffer?[]> MarketOffers(MarketTestConfig config);
}

public sealed class MarketTestConfig
{
    public int iterationCount = 5;
    public Duration iterationDelay;
    public int baseSlotCount;

    /// <summary>The number of slots that the simulation adds after each refresh except the first.</summary>
    public int buySlotCount;
}
