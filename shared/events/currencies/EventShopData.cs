namespace Corvane;

/// <summary>A shop that is open during an event.</summary>
public class EventShopData
{
    public Lkey header = new();
    public Lkey desc = new();

    /// <summary>Always on sale.</summary>
    public ShopItem[] items = [];

    /// <summary>Of each group some are on sale: those that the player has least of.</summary>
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

/// <summary>An item of an event's shop as it is for the player.</summary>
public readonly record struct EventShopItemData(int index, int boughtAmount, EventShopData.ShopItem item, ItemStack[] cost);
