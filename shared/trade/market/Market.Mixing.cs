namespace Corvane.Modules;

// Puts the offers of a refresh in order. Client and server must use the same random numbers in the same order.
public sealed partial class Market
{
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
