using Corvane.Modules;

namespace Corvane;

/// <summary>One renewal of the market, or one new slot.</summary>
public sealed class MarketGenerationContext(Market market, bool newSlot)
{
    readonly Dictionary<MarketOfferGenerator, IMarketGeneratorContext> _contextByGenerator = [];

    public Market Market { get; } = market;

    /// <summary>Only a slot that was just bought is filled.</summary>
    public bool NewSlot { get; } = newSlot;

    /// <summary>What the generator remembers of this run; made when it first asks.</summary>
    public T GetContext<T>(MarketOfferGenerator<T> generator) where T : class, IMarketGeneratorContext
    {
        if (!_contextByGenerator.TryGetValue(generator, out var context))
            _contextByGenerator[generator] = context = generator.CreateContext(this);
        return (T)context;
    }
}
