namespace Corvane.Modules;

// Lets tests and simulations see the offers of many refreshes, without a player who waits for them.
public sealed partial class Market : IMarketSimulation
{
    /// <summary>Replaces the market with a new one, refreshes it several times, and returns its offers after each refresh.</summary>
    /// <remarks>
    /// <para>Only for profiles that exist just for this, because they lose their own market. Each refresh takes place when the caller reads its result.</para>
    /// <para>No time passes between the refreshes. So they count as paid ones, which shorten the cooldowns of rare offers.</para>
    /// </remarks>
    /// <param name="config">
    /// The numbers of refreshes and slots. Slots that are bought remain: with 8 slots and 2 bought each time, the results have 8, 10 and 12 slots.
    /// </param>
    public IEnumerable<MarketOffer?[]> MarketOffers(MarketTestConfig config)
    {
        Create(config.baseSlotCount);
        for (int i = 0; i < config.iterationCount; i++)
        {
            GenerateOffers();
            // The first offers are those of a new market, in which the player hasn't bought slots yet.
            int newSlots = i == 0 ? 0 : config.buySlotCount;
            for (int slot = 0; slot < newSlots; slot++)
                AddSlot(); // Also generates an offer for the slot.
            yield return [.. slots!]; // "Create" has set the slots. The next refresh changes them, so the caller gets a copy.
        }
    }
}
