namespace Corvane.Modules;

// Generates the offers, and determines when. Client and server must use the same random numbers in the same order.
public sealed partial class Market
{
    public void GenerateOffers()
    {
        MoveClock();
        var context = new MarketGenerationContext(this, newSlot: false);
        var used = new HashSet<MarketOfferGenerator>();
        for (int i = 0; i < slots!.Length; i++)
        {
            slots[i] = TryGenerateOffer(context, out var generator);
            if (generator != null)
                used.Add(generator);
        }
        // The cooldowns start only now, because otherwise a generator could fill only one slot of a refresh. They are sorted because the profile
        // stores them in the order in which they are added.
        foreach (var generator in used.OrderBy(generator => generator.Type))
            SetCooldown(generator);
        MixOffers(MarketData.Instance.mixer, slots);
    }

    /// <summary>Returns the offer of the first generator that has one, or null.</summary>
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

    public void SetCooldown(MarketOfferGenerator generator)
    {
        if (generator.Cooldown is { } cooldown)
            cooldownByType[generator.Type] = Timestamp.Now + cooldown;
    }

    /// <summary>Adds a slot to the end of the market, and generates an offer for it.</summary>
    public void AddSlot()
    {
        slots = [.. slots!, null];
        purchasedSlots++;
        slots[^1] = TryGenerateOffer(new MarketGenerationContext(this, newSlot: true), out var generator);
        if (generator != null)
            SetCooldown(generator);
    }

    /// <summary>Sets <see cref="updated"/> to the time at which the current refresh was due, or to now if the player has paid for it.</summary>
    /// <remarks>
    /// Free refreshes are due at fixed intervals, even if the player comes late. A paid refresh shortens all cooldowns by the time that the player
    /// has skipped.
    /// </remarks>
    void MoveClock()
    {
        var delay = MarketData.Instance.updateDelay;
        var elapsed = Timestamp.Now - updated;
        if (!updated.IsNull && elapsed > delay)
        {
            updated += delay * IntMath.Divide(elapsed.value, delay.value);
            return;
        }
        // Free refreshes are only possible after the delay.
        bool isPaid = elapsed < delay;
        if (isPaid)
            ShortenCooldowns(delay - elapsed);
        updated = Timestamp.Now;
    }

    void ShortenCooldowns(Duration skipped)
    {
        foreach (var type in cooldownByType.Keys.ToArray())
            cooldownByType[type] -= skipped;
    }
}
