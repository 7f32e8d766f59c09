using Corvane.Modules;

namespace Corvane;

// The event's two shops: eventShop sells items, and eventLifeShop gives free shovels from time to time.
public sealed partial class GoldDiggerEventProgress
{
    public IEventShopProgress EventShop => eventShop;

    /// <summary>The items that were chosen for this run, in addition to those that the shop always sells.</summary>
    public ItemId[] ShopCalculatedItems => eventShop.shopCalculatedItems;

    public TransactionInfo ShopTransactionInfo => new(TransactionSource.MiniGameMarket, Data.itemId, openedCellsThisField, AnalyticsGuidJson);

    public bool CanCollectCurrency => eventLifeShop.CanCollect(Data.CurrencyShopData);

    /// <summary>The time from which the player can collect free shovels again.</summary>
    public Timestamp AccumulationTime => eventLifeShop.AccumulationTime(Data.CurrencyShopData);

    /// <summary>Gives the player the free shovels that are available now.</summary>
    public void CollectCurrency()
    {
        int amount = eventLifeShop.Collect(Data.CurrencyShopData);
        Inventory.Instance.Award(Data.GetEventCurrencyCost(amount), checkStorage: false,
            new TransactionInfo(TransactionSource.MiniGameLifeAccumulate, customLocation: LocationType.Main, details: AnalyticsGuidJson));
    }

    EventShopProgress<GoldDiggerEventData> CreateShop() => EventShopProgress<GoldDiggerEventData>.Create(Data, GoldDiggerEventResult.ShopItemsInfo);
}
