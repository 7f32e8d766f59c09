namespace Corvane.Events;

/// <summary>Remembers which offers of the bank the player has seen there.</summary>
public static class ViewedOffers
{
    static readonly PerRun<HashSet<ItemId>> Wanted = new(() => []);

    /// <summary>The player has seen more of them, or fewer.</summary>
    public readonly record struct ViewedChanged : EventManager.IEvent;

    /// <summary>The bank has an offer that the player hasn't seen.</summary>
    public static bool HasNew(BankType bank) => GetNew(bank).Any();

    /// <summary>One of them would enlarge the barn.</summary>
    public static bool HasNewForBarn(BankType bank) => GetNew(bank).OfType<BankBarnOfferPromoData>().Any();

    public static bool IsViewed(BankOfferPromoData offer) => Storage.Player().viewed.Contains(offer.itemId);

    /// <summary>The player has looked into the bank.</summary>
    public static void SetViewed(BankType bank)
    {
        ItemId[] offers = [.. GetNew(bank).Select(offer => offer.itemId)];
        if (offers.Length == 0)
            return;
        Storage.Player().viewed.AddRange(offers);
        EventManager.Instance.Dispatch(new ViewedChanged());
    }

    /// <summary>The barn is full: what would enlarge it is news now.</summary>
    /// <returns>False while nobody sells that.</returns>
    public static bool AnnounceForBarn()
    {
        ItemId[] offers = [.. PromoSystem.GetActiveBankPromos(BankType.Cash).Where(offer => offer.Data is BankBarnOfferPromoData).Select(offer => offer.Data.itemId)];
        if (offers.Length == 0)
            return false;
        Wanted.Value.UnionWith(offers);
        Storage.Player().viewed.RemoveAll(offers.Contains);
        EventManager.Instance.Dispatch(new ViewedChanged());
        return true;
    }

    /// <summary>What the barn needs is no news until it is full.</summary>
    static IEnumerable<BankOfferPromoData> GetNew(BankType bank) => PromoSystem.GetActiveBankPromos(bank).Select(offer => offer.Data)
        .Where(offer => (offer is not BankBarnOfferPromoData || Wanted.Value.Contains(offer.itemId)) && !IsViewed(offer));

    sealed class Storage : LocalStorage.LocalStorageData<BankOfferPromoData, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public List<ItemId> viewed = [];
    }
}
