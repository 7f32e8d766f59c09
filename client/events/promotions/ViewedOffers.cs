namespace Corvane.Events;

/// <summary>Remembers which offers of the bank the player has seen there.</summary>
public static class ViewedOffers
{
    /// <summary>The player has seen more of them.</summary>
    public readonly record struct ViewedChanged : EventManager.IEvent;

    /// <summary>The bank has an offer that the player hasn't seen.</summary>
    public static bool HasNew(BankType bank) => GetNew(bank).Any();

    public static bool IsViewed(BankOfferPromoData offer) => Storage.Player().viewed.Contains(offer.itemId);

    /// <summary>The player has looked into the bank.</summary>
    public static void SetViewed(BankType bank)
    {
        ItemId[] offers = [.. GetNew(bank)];
        if (offers.Length == 0)
            return;
        Storage.Player().viewed.AddRange(offers);
        EventManager.Instance.Dispatch(new ViewedChanged());
    }

    /// <summary>What the barn needs is never news.</summary>
    static IEnumerable<ItemId> GetNew(BankType bank) =>
        PromoSystem.GetActiveBankPromos(bank).Select(offer => offer.Data).Where(offer => offer is not BankBarnOfferPromoData).Select(offer => offer.itemId).Except(Storage.Player().viewed);

    sealed class Storage : LocalStorage.LocalStorageData<BankOfferPromoData, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public List<ItemId> viewed = [];
    }
}
