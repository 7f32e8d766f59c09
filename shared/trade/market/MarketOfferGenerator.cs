using Corvane.Modules;

namespace Corvane;

/// <summary>Generates market offers of one type.</summary>
/// <remarks>Client and server must use the same random numbers in the same order.</remarks>
public abstract class MarketOfferGenerator
{
    public abstract MarketGeneratorType Type { get; }

    /// <summary>How long the generator pauses after a refresh in which it made an offer. Null if it never pauses.</summary>
    public abstract Duration? Cooldown { get; }

    /// <summary>Returns a new offer, or null if the generator has none now.</summary>
    public abstract MarketOffer? TryGenerateOffer(MarketGenerationContext context);

    /// <summary>Creates an offer that sells an amount of an item for coins.</summary>
    /// <param name="item">The item.</param>
    /// <param name="amount">The amount.</param>
    /// <param name="costFactor">The range from which the price is drawn, as a factor of the items' value.</param>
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
/// <typeparam name="T">The state that the generator keeps during a refresh.</typeparam>
public abstract class MarketOfferGenerator<T> : MarketOfferGenerator where T : class, IMarketGeneratorContext
{
    public abstract T CreateContext(MarketGenerationContext context);
}
