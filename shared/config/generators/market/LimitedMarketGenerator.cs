namespace Corvane;

/// <summary>Makes rare offers: only so many in a renewal, and then none for a while.</summary>
public abstract class LimitedMarketGenerator : MarketOfferGenerator
{
    public class SlotsLimit
    {
        public int slotCount;
        public int limit;
    }

    /// <summary>Percent, for each offer that the limit allows.</summary>
    public int probability;

    public Duration cooldown;

    /// <summary>The largest number of offers, by the market's size.</summary>
    public SlotsLimit[] slotLimits = [];

    public override Duration? Cooldown => cooldown;
}
