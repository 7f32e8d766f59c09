namespace Corvane.Modules;

// Generates the offers. Callers make sure that the market exists, so "slots" isn't null here.
// Client and server must use the same random numbers in the same order.
public sealed partial class Market
{
    /// <summary>Replaces all offers, and starts the time until the next free refresh.</summary>
    public void GenerateOffers()
    {
        StartPeriod();
        var used = FillSlots();
        // The profile stores the cooldowns in the order in which they start, so this order must always be the same.
        foreach (var generator in used.OrderBy(generator => generator.Type))
            SetCooldown(generator);
        MixOffers(MarketData.Instance.mixer, slots!);
    }

    /// <summary>Sets <see cref="updated"/>, which determines when the next refresh is free.</summary>
    void StartPeriod()
    {
        var delay = MarketData.Instance.updateDelay;
        var elapsed = Timestamp.Now - updated;
        bool isNewMarket = updated.IsNull;
        if (isNewMarket)
        {
            updated = Timestamp.Now;
        }
        else if (elapsed < delay)
        {
            // The player has paid to refresh the offers early. This also shortens the cooldowns by the skipped time.
            ShortenCooldowns(delay - elapsed);
            updated = Timestamp.Now;
        }
        else
        {
            // Free refreshes are due at fixed intervals, even if the player comes late.
            updated += delay * IntMath.Divide(elapsed.value, delay.value);
        }
    }

    void ShortenCooldowns(Duration skipped)
    {
        foreach (var type in cooldownByType.Keys.ToArray())
            cooldownByType[type] -= skipped;
    }

    /// <summary>Generates a new offer for each slot.</summary>
    /// <returns>The generators that made the offers. Their cooldowns haven't started yet, so that each of them can fill several slots.</returns>
    HashSet<MarketOfferGenerator> FillSlots()
    {
        var context = new MarketGenerationContext(this, newSlot: false);
        var used = new HashSet<MarketOfferGenerator>();
        for (int i = 0; i < slots!.Length; i++)
        {
            slots[i] = TryGenerateOffer(context, out var generator);
            if (generator != null)
                used.Add(generator);
        }
        return used;
    }

    /// <summary>Adds a slot with an offer to the end of the row. The existing offers don't change.</summary>
    public void AddSlot()
    {
        slots = [.. slots!, null];
        purchasedSlots++;
        slots[^1] = TryGenerateOffer(new MarketGenerationContext(this, newSlot: true), out var generator);
        if (generator != null)
            SetCooldown(generator);
    }

    /// <summary>Asks the generators that have no cooldown for an offer, one after another. Returns the first offer, or null if none of them has one.</summary>
    /// <param name="context">The state of the refresh, or of filling the new slot.</param>
    /// <param name="generator">The generator that made the offer, or null.</param>
    public MarketOffer? TryGenerateOffer(MarketGenerationContext context, out MarketOfferGenerator? generator)
    {
        foreach (var candidate in MarketData.Instance.Generators)
        {
            if (cooldownByType[candidate.Type].IsActive)
                continue;
            var offer = candidate.TryGenerateOffer(context);
            if (offer == null)
                continue;
            offer.type = candidate.Type;
            generator = candidate;
            return offer;
        }
        generator = null;
        return null;
    }

    /// <summary>Starts the cooldown of a generator, if it has one.</summary>
    public void SetCooldown(MarketOfferGenerator generator)
    {
        if (generator.Cooldown is { } cooldown)
            cooldownByType[generator.Type] = Timestamp.Now + cooldown;
    }
}
