namespace Corvane;

/// <summary>Makes market offers of one kind, or declines.</summary>
public abstract class MarketOfferGenerator
{
    public abstract MarketGeneratorType Type { get; }

    /// <summary>How long the market doesn't ask again after a renewal with such an offer; none for always.</summary>
    public abstract Duration? Cooldown { get; }
}
