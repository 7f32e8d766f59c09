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

    /// <summary>Moves special and material offers to random positions within the mixer's ranges, and separates equal items.</summary>
    /// <remarks>
    /// <para>Each offer has the type of its generator: special offers cost diamonds, material offers sell building materials, and all others are
    /// ordinary. The generators put the special and material ones first. Afterwards, they are spread over the row, for example: ordinary, material,
    /// ordinary, special, ordinary, ordinary, material.</para>
    /// <para>Offers are only swapped with later ones, so the last slots may stay as they are.</para>
    /// </remarks>
    static void MixOffers(MarketOfferMixer mixer, MarketOffer?[] row)
    {
        // The next slots for a special offer and for a material offer. If both want the same slot, the special offer gets it and the material offer the
        // slot after it.
        int nextSpecial = mixer.firstSpecialOfferIndexInMarket;
        int nextMaterial = RNG.Instance.Range(mixer.firstMaterialOfferIndexInMarket);
        for (int i = 0; i < row.Length; i++)
        {
            if (i == nextSpecial)
            {
                nextSpecial += RNG.Instance.Range(mixer.nextSpecialOfferIndexInMarket);
                if (TryPlace(MarketGeneratorType.Special, row, i))
                    continue;
            }
            // Either of them may have changed for this slot or the previous one.
            if (nextMaterial == nextSpecial)
                nextMaterial++;
            if (i == nextMaterial)
            {
                nextMaterial += RNG.Instance.Range(mixer.nextMaterialOfferIndexInMarket);
                if (TryPlace(MarketGeneratorType.Material, row, i))
                    continue;
            }
            TryPlace(MarketGeneratorType.Default, row, i);
            SeparateEqualItems(row, i);
        }
    }

    /// <summary>Makes sure that the slot contains an offer of the given type.</summary>
    /// <returns>False if neither this slot nor a later one contains such an offer.</returns>
    static bool TryPlace(MarketGeneratorType type, MarketOffer?[] row, int index) => IsOf(row[index], type) || ChangeOffer(type, row, index);

    /// <summary>Replaces an ordinary offer with a later one if one of the two previous slots sells the same item.</summary>
    static void SeparateEqualItems(MarketOffer?[] row, int index)
    {
        if (SellSameItem(row, index, index - 1) || SellSameItem(row, index, index - 2))
            ChangeOffer(MarketGeneratorType.Default, row, index, ItemOf(row.At(index - 1)), ItemOf(row.At(index - 2)));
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

    /// <summary>Returns whether both slots contain ordinary offers for the same item.</summary>
    static bool SellSameItem(MarketOffer?[] row, int index, int other) =>
        other >= 0 && IsOf(row[index], MarketGeneratorType.Default) && IsOf(row[other], MarketGeneratorType.Default)
        && ItemOf(row[index]) == ItemOf(row[other]);

    static bool IsOf(MarketOffer? offer, MarketGeneratorType type) => offer?.type == type;

    static ItemId? ItemOf(MarketOffer? offer) => offer?.reward.FirstOrDefault().itemId;
}
