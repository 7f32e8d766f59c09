namespace Corvane;

/// <summary>A market that can generate the offers of several refreshes at once, for balance simulations.</summary>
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
