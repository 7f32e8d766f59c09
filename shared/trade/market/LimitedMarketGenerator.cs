using Corvane.Modules;

namespace Corvane;

/// <summary>Generates rare offers: a limited number in one refresh, then none until a cooldown has ended.</summary>
public abstract class LimitedMarketGenerator : MarketOfferGenerator<LimitedMarketGenerator.Context>
{
    public sealed class Context(int limit) : IMarketGeneratorContext
    {
        /// <summary>The number of rare offers generated so far in this refresh.</summary>
        public int slotCount;

        public bool LimitReached => slotCount >= limit;
    }

    public class SlotsLimit
    {
        public int slotCount;
        public int limit;
    }

    /// <summary>The probability of each rare offer that the <see cref="slotLimits"/> allow, in percent. 0 means never.</summary>
    /// <remarks>Above 0, the real probability is one percentage point higher, because a random number from 0 to 99 may also be equal to the value.</remarks>
    public int probability;

    public Duration cooldown;

    /// <summary>The maximum number of rare offers in one refresh, depending on the number of slots in the market.</summary>
    public SlotsLimit[] slotLimits = [];

    public override Duration? Cooldown => cooldown;

    /// <summary>Returns the maximum number of rare offers in a market with the given number of slots.</summary>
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

    /// <summary>Returns a new offer, or null if the limit is reached. A slot that was just bought never gets a rare offer.</summary>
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
