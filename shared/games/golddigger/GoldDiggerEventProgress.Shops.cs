using Corvane.Modules;

namespace Corvane;

// The event's two shops. eventShop sells items. eventLifeShop gives the player free shovels from time to time. Some names call them "currency" or "life".
public sealed partial class GoldDiggerEventProgress
{
    public IEventShopProgress EventShop => eventShop;

    /// <summary>The items that were chosen for this run, in addition to those that the shop sells in every run.</summary>
    public ItemId[] ShopCalculatedItems => eventShop.shopCalculatedItems;

    /// <summary>The data that analytics get about purchases of items. It contains how many cells the player has opened in the current field.</summary>
    public TransactionInfo ShopTransactionInfo => new(TransactionSource.MiniGameMarket, Data.itemId, openedCellsThisField, AnalyticsGuidJson);

    /// <summary>Whether the player can collect free shovels now.</summary>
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
