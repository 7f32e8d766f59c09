using Corvane.Modules;

namespace Corvane;

/// <summary>Generates ordinary offers: items that the player could produce or get from islands, preferably those that orders and ships ask for.</summary>
public class DefaultMarketGenerator : MarketOfferGenerator<DefaultMarketContext>
{
    /// <summary>The maximum amount of one offer for items from one source.</summary>
    public class SourceLimit
    {
        public ItemSource source;
        public int limit;
    }

    /// <summary>The share of slots that are reserved for items that orders and ships ask for, from 0 to 1.</summary>
    public float usefulItemsPercent = 0.5f;

    /// <summary>The number of offers for an item after which it gets no more of the slots reserved by <see cref="usefulItemsPercent"/>.</summary>
    public int maxUsefulDuplicate = 2;

    /// <summary>The range of the price, as a factor of the items' value.</summary>
    public Range costFactor;

    /// <summary>The factor by which an item becomes less likely with each slot that already sells it.</summary>
    public float weightLossFactor = 2;

    public SourceLimit[] amountLimits = [];

    public override MarketGeneratorType Type => MarketGeneratorType.Default;
    public override Duration? Cooldown => null;

    public override DefaultMarketContext CreateContext(MarketGenerationContext context) => new(this, context);

    /// <summary>Returns a new offer, or null if nothing can be sold at the player's level.</summary>
    public override MarketOffer? TryGenerateOffer(MarketGenerationContext context)
    {
        if (context.GetContext(this).GetRandomItem(context) is not { } item)
            return null;
        return MakeOffer(item, RNG.Instance.Range(1, GetLimit(item) + 1), costFactor);
    }

    /// <summary>Returns the maximum amount of an item in one offer.</summary>
    public int GetLimit(ItemData item) =>
        ItemsMap.Instance.GetSource(item.itemId) is { } source && Array.Find(amountLimits, row => row.source == source) is { } found ? found.limit : 1;
}
