using Corvane.Modules;

namespace Corvane;

/// <summary>The state of one refresh of the market, or of filling one new slot.</summary>
public sealed class MarketGenerationContext(Market market, bool newSlot)
{
    readonly Dictionary<MarketOfferGenerator, IMarketGeneratorContext> _contextByGenerator = [];

    public Market Market { get; } = market;

    /// <summary>True if a single new slot is being filled. False if all offers are being replaced.</summary>
    public bool NewSlot { get; } = newSlot;

    /// <summary>Returns the generator's state for this refresh, and creates it at the first call.</summary>
    public T GetContext<T>(MarketOfferGenerator<T> generator) where T : class, IMarketGeneratorContext
    {
        if (!_contextByGenerator.TryGetValue(generator, out var context))
            _contextByGenerator[generator] = context = generator.CreateContext(this);
        return (T)context;
    }
}
