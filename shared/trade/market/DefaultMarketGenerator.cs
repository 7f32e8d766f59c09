using Corvane.Modules;

namespace Corvane;

/// <summary>Offers what the player could make, preferably what somebody is asking for.</summary>
public class DefaultMarketGenerator : MarketOfferGenerator<DefaultMarketContext>
{
    /// <summary>The largest amount of one offer, by where the item is made.</summary>
    public class SourceLimit
    {
        public ItemSource source;
        public int limit;
    }

    /// <summary>The share of slots kept for items that orders and ships ask for.</summary>
    public float usefulItemsPercent = 0.5f;

    /// <summary>An item that fills so many slots is not preferred any more.</summary>
    public int maxUsefulDuplicate = 2;

    /// <summary>The price for each money that the items are worth.</summary>
    public Range costFactor;

    /// <summary>Divides an item's weight for each slot that it already fills.</summary>
    public float weightLossFactor = 2;

    public SourceLimit[] amountLimits = [];

    public override MarketGeneratorType Type => MarketGeneratorType.Default;
    public override Duration? Cooldown => null;

    public override DefaultMarketContext CreateContext(MarketGenerationContext context) => new(this, context);

    /// <summary>None only when there is nothing to sell at the player's level.</summary>
    public override MarketOffer? TryGenerateOffer(MarketGenerationContext context)
    {
        if (context.GetContext(this).GetRandomItem(context) is not { } item)
            return null;
        return MakeOffer(item, RNG.Instance.Range(1, GetLimit(item) + 1), costFactor);
    }

    /// <summary>The largest amount of one offer.</summary>
    public int GetLimit(ItemData item) =>
        ItemsMap.Instance.GetSource(item.itemId) is { } source && Array.Find(amountLimits, row => row.source == source) is { } found ? found.limit : 1;
}
