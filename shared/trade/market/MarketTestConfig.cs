namespace Corvane;

/// <summary>A market that the balance simulation can run without playing.</summary>
public interface IMarketSimulation
{
    IEnumerable<MarketOffer?[]> MarketOffers(MarketTestConfig config);
}

public sealed class MarketTestConfig
{
    public int iterationCount = 5;
    public Duration iterationDelay;
    public int baseSlotCount;

    /// <summary>Places bought at each refresh but the first.</summary>
    public int buySlotCount;
}
