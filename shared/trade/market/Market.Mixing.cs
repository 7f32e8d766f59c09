namespace Corvane.Modules;

// Arranges the new offers after a refresh. Client and server must use the same random numbers in the same order.
public sealed partial class Market
{
    /// <summary>Spreads special and material offers over the row, and separates ordinary offers for the same item.</summary>
    /// <remarks>
    /// <para>Special offers cost diamonds, material offers sell building materials, and all others are ordinary. Before this method, the special and
    /// material offers are at the beginning of the row.</para>
    /// <para>For example, special offers (S) belong in slots 1 and 6 this time, and material offers (M) in slots 2 and 5. Then the row
    /// <c>M M S o o o o o</c> becomes <c>o S M o o M o o</c>. Slot 6 gets an ordinary offer (o), because there is no second special one.</para>
    /// <para>Offers only change places with later ones. So at the end of the row, equal items can stay side by side.</para>
    /// </remarks>
    static void MixOffers(MarketOfferMixer mixer, MarketOffer?[] row)
    {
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
            // If both types want the same slot, the material offer gets the one after it.
            if (nextMaterial == nextSpecial)
                nextMaterial++;
            if (i == nextMaterial)
            {
                nextMaterial += RNG.Instance.Range(mixer.nextMaterialOfferIndexInMarket);
                if (TryPlace(MarketGeneratorType.Material, row, i))
                    continue;
            }
            PlaceOrdinary(row, i);
        }
    }

    /// <summary>Makes sure that the slot contains an offer of the given type.</summary>
    /// <returns>False if neither this slot nor a later one contains such an offer. The slot then keeps its offer.</returns>
    static bool TryPlace(MarketGeneratorType type, MarketOffer?[] row, int index) => IsOf(row[index], type) || ChangeOffer(type, row, index);

    /// <summary>Places an ordinary offer in the slot, preferably for an item that the two previous slots don't sell. Does nothing if none is left.</summary>
    static void PlaceOrdinary(MarketOffer?[] row, int index)
    {
        if (!TryPlace(MarketGeneratorType.Default, row, index))
            return;
        // Null at the beginning of the row.
        MarketOffer? previous = row.At(index - 1), beforePrevious = row.At(index - 2);
        if (IsRepeated(row[index], previous) || IsRepeated(row[index], beforePrevious))
            ChangeOffer(MarketGeneratorType.Default, row, index, ItemOf(previous), ItemOf(beforePrevious));
    }

    /// <summary>Exchanges the offer in the slot for a later one of the given type that doesn't sell an excluded item.</summary>
    /// <returns>False if there is no such offer.</returns>
    static bool ChangeOffer(MarketGeneratorType type, MarketOffer?[] row, int index, params ReadOnlySpan<ItemId?> excluded)
    {
        if (GetOfferIndexByGeneratorType(type, row, index, excluded) is not { } other)
            return false;
        (row[index], row[other]) = (row[other], row[index]);
        return true;
    }

    /// <summary>Returns the last suitable offer, or null. Any of them would do, but client and server must choose the same one.</summary>
    static int? GetOfferIndexByGeneratorType(MarketGeneratorType type, MarketOffer?[] row, int from, ReadOnlySpan<ItemId?> excluded)
    {
        for (int i = row.Length - 1; i >= from; i--)
            if (IsOf(row[i], type) && !excluded.Contains(ItemOf(row[i])))
                return i;
        return null;
    }

    /// <summary>Returns whether an ordinary offer sells the same item as an earlier ordinary one.</summary>
    static bool IsRepeated(MarketOffer? offer, MarketOffer? earlier) =>
        IsOf(offer, MarketGeneratorType.Default) && IsOf(earlier, MarketGeneratorType.Default) && ItemOf(offer) == ItemOf(earlier);

    static bool IsOf(MarketOffer? offer, MarketGeneratorType type) => offer?.type == type;

    static ItemId? ItemOf(MarketOffer? offer) => offer?.reward.FirstOrDefault().itemId;
}
