namespace Corvane;

/// <summary>A shop that is open during an event.</summary>
public class EventShopData
{
    public Lkey header = new();
    public Lkey desc = new();

    /// <summary>The items that are for sale in every run of the event.</summary>
    public ShopItem[] items = [];

    /// <summary>Groups of items. Each time the event runs, its shop offers the items of each group that the player has the fewest of.</summary>
    public CalculatedShopItem[] calculatedItems = [];

    public EventCurrencySettings[] eventShopCurrencies = [];

    public IEnumerable<EventCurrencySettings> EnumerateCurrencies() => eventShopCurrencies;

    [SharedSerializable(SharedSerializableMode.Public)]
    public class ShopItem
    {
        public ItemStack item;
        public ItemStack[] cost = [];
        public int buyLimit;

        public int BuyLimit => buyLimit;
    }

    public class CalculatedShopItem
    {
        public ShopItem[] items = [];
        public int shopItemsCount = 1;
    }
}

public interface IEventWithShopData
{
    EventShopData ShopData { get; }
}

/// <summary>An item in an event's shop, with its price and the number of times that the player has bought it.</summary>
public readonly record struct EventShopItemData(int index, int boughtAmount, EventShopData.ShopItem item, ItemStack[] cost);
