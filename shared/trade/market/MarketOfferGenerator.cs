using Corvane.Modules;

namespace Corvane;

/// <summary>Makes market offers of one kind, or declines.</summary>
/// <remarks>As with orders, client and server must make the same draws in the same order.</remarks>
public abstract class MarketOfferGenerator
{
    public abstract MarketGeneratorType Type { get; }

    /// <summary>How long the market doesn't ask again after a renewal with such an offer; none for always.</summary>
    public abstract Duration? Cooldown { get; }

    /// <summary>A new offer, or none.</summary>
    public abstract MarketOffer? TryGenerateOffer(MarketGenerationContext context);

    /// <summary>So much of an item for money, at a price drawn from a range.</summary>
    protected static MarketOffer MakeOffer(ItemData item, int amount, Range costFactor)
    {
        var price = (Fix64)WalletMath.Multiply(item.moneyCount, amount) * RNG.Instance.Range(costFactor);
        return new()
        {
            cost = [ItemStack.Money((int)Fix64.Round(price))],
            reward = [ItemStack.Item(item, amount)],
        };
    }
}

/// <inheritdoc/>
/// <typeparam name="T">What it remembers during a renewal.</typeparam>
public abstract class MarketOfferGenerator<T> : MarketOfferGenerator where T : class, IMarketGeneratorContext
{
    public abstract T CreateContext(MarketGenerationContext context);
}
