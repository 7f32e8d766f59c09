namespace Corvane.Events;

/// <summary>Remembers which offers the player has seen in the bank.</summary>
public static class ViewedOffers
{
    static readonly PerRun<HashSet<ItemId>> Wanted = new(() => []);

    public readonly record struct ViewedChanged : EventManager.IEvent;

    /// <summary>Returns whether the bank has an unseen offer. Offers that enlarge the barn count only after <see cref="MarkBarnOffersAsNew"/>.</summary>
    public static bool HasNew(BankType bank) => GetNew(bank).Any();

    /// <summary>Returns whether the offers that <see cref="HasNew"/> counts include one that enlarges the barn.</summary>
    public static bool HasNewForBarn(BankType bank) => GetNew(bank).OfType<BankBarnOfferPromoData>().Any();

    public static bool IsViewed(BankOfferPromoData offer) => Storage.Player().viewed.Contains(offer.itemId);

    public static void SetViewed(BankType bank)
    {
        ItemId[] offers = [.. GetNew(bank).Select(offer => offer.itemId)];
        if (offers.Length == 0)
            return;
        Storage.Player().viewed.AddRange(offers);
        EventManager.Instance.Dispatch(new ViewedChanged());
    }

    /// <summary>Marks offers that enlarge the barn as new again, because the barn is full. Returns false if the bank has no such offer.</summary>
    public static bool MarkBarnOffersAsNew()
    {
        ItemId[] offers = [.. PromoSystem.GetActiveBankPromos(BankType.Cash)
            .Where(offer => offer.Data is BankBarnOfferPromoData)
            .Select(offer => offer.Data.itemId)];
        if (offers.Length == 0)
            return false;
        Wanted.Value.UnionWith(offers);
        Storage.Player().viewed.RemoveAll(offers.Contains);
        EventManager.Instance.Dispatch(new ViewedChanged());
        return true;
    }

    /// <summary>Returns the unseen offers. Leaves out offers that enlarge the barn until <see cref="MarkBarnOffersAsNew"/> is called.</summary>
    static IEnumerable<BankOfferPromoData> GetNew(BankType bank) => PromoSystem.GetActiveBankPromos(bank).Select(offer => offer.Data)
        .Where(offer => (offer is not BankBarnOfferPromoData || Wanted.Value.Contains(offer.itemId)) && !IsViewed(offer));

    sealed class Storage : LocalStorage.LocalStorageData<BankOfferPromoData, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public List<ItemId> viewed = [];
    }
}
