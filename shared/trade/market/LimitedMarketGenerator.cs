using Corvane.Modules;

namespace Corvane;

/// <summary>Makes rare offers: only so many in a renewal, and then none for a while.</summary>
public abstract class LimitedMarketGenerator : MarketOfferGenerator<LimitedMarketGenerator.Context>
{
    public sealed class Context(int limit) : IMarketGeneratorContext
    {
        /// <summary>Offers made in this renewal.</summary>
        public int slotCount;

        public bool LimitReached => slotCount >= limit;
    }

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

    /// <summary>A market larger than the last row has that row's limit.</summary>
    public int GetLimit(int slotCount) =>
        (Array.Find(slotLimits, row => row.slotCount >= slotCount) ?? slotLimits.LastOrDefault())?.limit ?? 0;

    public override Context CreateContext(MarketGenerationContext context)
    {
        int allowed = GetLimit(context.Market.slots!.Length);
        int limit = allowed;
        for (int i = 0; i < allowed; i++)
            if (probability == 0 || RNG.Instance.To(100) > probability)
                limit--;
        return new(limit);
    }

    /// <summary>A slot that was just bought never gets such an offer.</summary>
    public override MarketOffer? TryGenerateOffer(MarketGenerationContext context)
    {
        if (context.NewSlot)
            return null;
        var state = context.GetContext(this);
        if (state.LimitReached || GetOffer(context) is not { } offer)
            return null;
        state.slotCount++;
        return offer;
    }

    protected abstract MarketOffer? GetOffer(MarketGenerationContext context);
}
