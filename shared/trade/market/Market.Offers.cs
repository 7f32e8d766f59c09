namespace Corvane.Modules;

// Generates the offers. Client and server must use the same random numbers in the same order.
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
        // The cooldowns start only now, because otherwise a generator could fill only one slot of a refresh.
        foreach (var generator in used.OrderBy(generator => generator.Type))
            SetCooldown(generator);
        MixOffers(MarketData.Instance.mixer, slots);
    }

    /// <summary>Returns the offer of the first generator that has one, or null.</summary>
    public MarketOffer? TryGenerateOffer(MarketGenerationContext context, out MarketOfferGenerator? generator)
    {
        foreach (var candidate in MarketData.Instance.Generators)
        {
            if (cooldownByType[candidate.Type].IsActive || candidate.TryGenerateOffer(context) is not { } offer)
                continue;
            generator = candidate;
            offer.type = candidate.Type;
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
    /// <remarks>A paid refresh also shortens all cooldowns by the time that the player has skipped.</remarks>
    void MoveClock()
    {
        var delay = MarketData.Instance.updateDelay;
        var elapsed = Timestamp.Now - updated;
        if (!updated.IsNull && elapsed > delay)
        {
            updated += delay * IntMath.Divide(elapsed.value, delay.value);
            return;
        }
        if (elapsed < delay)
            foreach (var type in cooldownByType.Keys.ToArray())
                cooldownByType[type] -= delay - elapsed;
        updated = Timestamp.Now;
    }

    /// <summary>Moves special and material offers to random positions within the mixer's ranges, and separates equal items.</summary>
    /// <remarks>Offers are only swapped with later ones, so the last slots may stay as they are.</remarks>
    static void MixOffers(MarketOfferMixer mixer, MarketOffer?[] row)
    {
        int special = mixer.firstSpecialOfferIndexInMarket;
        int material = RNG.Instance.Range(mixer.firstMaterialOfferIndexInMarket);
        for (int i = 0; i < row.Length; i++)
        {
            if (i == special)
            {
                special += RNG.Instance.Range(mixer.nextSpecialOfferIndexInMarket);
                if (IsOf(row[i], MarketGeneratorType.Special) || ChangeOffer(MarketGeneratorType.Special, row, i))
                    continue;
            }
            if (material == special)
                material++;
            if (i == material)
            {
                material += RNG.Instance.Range(mixer.nextMaterialOfferIndexInMarket);
                if (IsOf(row[i], MarketGeneratorType.Material) || ChangeOffer(MarketGeneratorType.Material, row, i))
                    continue;
            }
            if (!IsOf(row[i], MarketGeneratorType.Default))
                ChangeOffer(MarketGeneratorType.Default, row, i);

            if (SameDefaults(row, i, i - 2))
                ChangeOffer(MarketGeneratorType.Default, row, i, ItemOf(row[i - 2]), ItemOf(row[i - 1]));
            else if (SameDefaults(row, i, i - 1))
                ChangeOffer(MarketGeneratorType.Default, row, i, ItemOf(row[i - 1]), ItemOf(row.At(i - 2)));
        }
    }

    /// <summary>Swaps the offer at the index with the last offer of the given type that doesn't sell an excluded item.</summary>
    /// <returns>False if no suitable offer is at or after the index.</returns>
    static bool ChangeOffer(MarketGeneratorType type, MarketOffer?[] row, int index, params ReadOnlySpan<ItemId?> excluded)
    {
        int other = GetOfferIndexByGeneratorType(type, row, index, excluded);
        if (other < 0)
            return false;
        (row[index], row[other]) = (row[other], row[index]);
        return true;
    }

    static int GetOfferIndexByGeneratorType(MarketGeneratorType type, MarketOffer?[] row, int from, ReadOnlySpan<ItemId?> excluded)
    {
        for (int i = row.Length - 1; i >= from; i--)
            if (IsOf(row[i], type) && !excluded.Contains(ItemOf(row[i])))
                return i;
        return -1;
    }

    static bool SameDefaults(MarketOffer?[] row, int index, int other) =>
        other >= 0 && IsOf(row[index], MarketGeneratorType.Default) && IsOf(row[other], MarketGeneratorType.Default)
        && ItemOf(row[index]) == ItemOf(row[other]);

    static bool IsOf(MarketOffer? offer, MarketGeneratorType type) => offer?.type == type;

    static ItemId? ItemOf(MarketOffer? offer) => offer?.reward.FirstOrDefault().itemId;
}
