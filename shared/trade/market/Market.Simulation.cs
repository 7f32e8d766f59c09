namespace Corvane.Modules;

// Generates offers for simulations of the game's balance.
public sealed partial class Market : IMarketSimulation
{
    /// <summary>Returns the offers after each of several refreshes. Only for a profile that exists just for this, because it loses its own market.</summary>
    /// <remarks>No time passes between the refreshes. So they count as paid ones, which shorten the cooldowns of rare offers.</remarks>
    public IEnumerable<MarketOffer?[]> MarketOffers(MarketTestConfig config)
    {
        Create(config.baseSlotCount);
        for (int i = 0; i < config.iterationCount; i++)
        {
            GenerateOffers();
            // The first offers are those of a new market, in which the player hasn't bought slots yet.
            int newSlots = i == 0 ? 0 : config.buySlotCount;
            for (int slot = 0; slot < newSlots; slot++)
                AddSlot();
            yield return [.. slots!];
        }
    }
}
