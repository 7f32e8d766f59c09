namespace Corvane;

// Analytics events about orders, the market, ships, planes and the architecture bureau.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent NewOrder(Order order) => Create(DetailType.NewOrder).AddOrder(order);

    public static AnalyticsEvent ViewOrder(Order order) => Create(DetailType.ViewOrder).AddOrder(order, AnalyticsItemStack.Type.InventoryRequired);

    public static AnalyticsEvent DeleteOrder(Order order) => Create(DetailType.DeleteOrder).AddOrder(order);

    public static AnalyticsEvent OrderComplete(Order order) =>
        Create(DetailType.MakeOrder).AddData("duration", order.generated.TimePassed).AddOrder(order);

    /// <summary>Creates the analytics event to send when the player sees an offer on the market.</summary>
    /// <param name="offer">The offer.</param>
    /// <param name="x">The column of the offer, starting with 1.</param>
    /// <param name="y">The row of the offer, starting with 1 at the bottom.</param>
    public static AnalyticsEvent ViewMarketItem(MarketOffer offer, int x, int y) => Create(DetailType.ViewMarketItem)
        .AddData("price_resource_type", GetResourceType(offer.cost.FirstOrDefault()))
        .AddOffer(offer)
        .AddData("position", Position(x, y));

    public static AnalyticsEvent ShowMarketOffer(MarketOffer offer) => Create(DetailType.ShowMarketOffer).AddOffer(offer);

    public static AnalyticsEvent BuyMarketOffer(MarketOffer offer) => Create(DetailType.BuyMarketOffer).AddOffer(offer);

    public static AnalyticsEvent NewCargoOrder(CargoportShip ship) => Create(DetailType.NewCargoOrder).AddRequired(ship.RequiredItems);

    public static AnalyticsEvent ViewCargoOrder(CargoportShip ship) =>
        Create(DetailType.ViewCargoOrder).AddRequired(ship.RequiredItems, AnalyticsItemStack.Type.InventoryRequired);

    public static AnalyticsEvent CargoOrderComplete(CargoportShip ship) => Create(DetailType.CargoMakeOrder)
        .AddData("duration", ship.generated.TimePassed)
        .AddRequired(ship.RequiredItems);

    /// <summary>Creates the analytics event to send when the player looks at an island that planes can fly to.</summary>
    /// <param name="duration">The duration of a flight to the island.</param>
    /// <param name="price">The price of a flight, in coins.</param>
    public static AnalyticsEvent ViewHydroIsland(Duration duration, int price) =>
        Create(DetailType.ViewHydroIsland).AddData("duration", duration).AddData("price_amount", price);

    /// <summary>Creates the analytics event to send when the player can buy a new island for the planes.</summary>
    public static AnalyticsEvent NewHydroIsland(ItemId island) => Create(DetailType.NewHydroIsland).AddData("id", (int)island);

    public static AnalyticsEvent HydroMakeOrder(Duration idle) => Create(DetailType.HydroMakeOrder).AddData("duration", idle);

    public static AnalyticsEvent BureauNewOrder(Duration timeLeft, int index) => Create(DetailType.BureauNewOrder).AddSeries(timeLeft, index);

    public static AnalyticsEvent BureauMakeOrder(Duration timeLeft, int index) => Create(DetailType.BureauMakeOrder).AddSeries(timeLeft, index);

    AnalyticsEvent AddOrder(Order order, AnalyticsItemStack.Type type = AnalyticsItemStack.Type.Required) =>
        AddRequired(order.required, type).AddData("source", order.type);

    AnalyticsEvent AddRequired(IEnumerable<ItemStack> stacks, AnalyticsItemStack.Type type = AnalyticsItemStack.Type.Required) =>
        AddData("items", stacks, type);

    AnalyticsEvent AddOffer(MarketOffer offer) =>
        AddData("items", offer.reward, AnalyticsItemStack.Type.Amount).AddData("price_amount", offer.cost.FirstOrDefault().amount);

    AnalyticsEvent AddSeries(Duration timeLeft, int index) => AddData("duration", timeLeft).AddData("source_extra", index + 1);
}
