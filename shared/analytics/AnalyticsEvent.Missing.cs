namespace Corvane;

// Analytics events about offers that the game makes when the player lacks something.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent OpenResourceBuy(IEnumerable<ItemStack> stacks, LocationType? location = null) =>
        Create(DetailType.OpenResourceBuyWindow, location ?? LocationType.Main).AddData("items", stacks, AnalyticsItemStack.Type.InventoryRequired);

    public static AnalyticsEvent OpenCurrencyBuy(CurrencyType currency, LocationType? location = null) =>
        Create(DetailType.OpenCurrencyBuyWindow, location ?? LocationType.Main).AddData("resource_type", GetResourceType(ItemStack.Currency(currency, 1)));
}
