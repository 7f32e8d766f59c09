namespace Corvane;

// Orders, the market, ships, planes and the bureau.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent NewOrder(Order order) => Create(DetailType.NewOrder).AddOrder(order);

    public static AnalyticsEvent ViewOrder(Order order) => Create(DetailType.ViewOrder).AddOrder(order);

    public static AnalyticsEvent DeleteOrder(Order order) => Create(DetailType.DeleteOrder).AddOrder(order);

    public static AnalyticsEvent OrderComplete(Order order) =>
        Create(DetailType.MakeOrder).AddData("duration", order.generated.TimePassed).AddOrder(order);

    public static AnalyticsEvent BuyMarketOffer(MarketOffer offer) => Create(DetailType.BuyMarketOffer)
        .AddData("items", offer.reward, AnalyticsItemStack.Type.Amount)
        .AddData("price_amount", offer.cost.FirstOrDefault().amount);

    public static AnalyticsEvent NewCargoOrder(CargoportShip ship) => Create(DetailType.NewCargoOrder).AddRequired(ship.RequiredItems);

    public static AnalyticsEvent ViewCargoOrder(CargoportShip ship) => Create(DetailType.ViewCargoOrder).AddRequired(ship.RequiredItems);

    public static AnalyticsEvent CargoOrderComplete(CargoportShip ship) => Create(DetailType.CargoMakeOrder)
        .AddData("duration", ship.generated.TimePassed)
        .AddRequired(ship.RequiredItems);

    public static AnalyticsEvent HydroMakeOrder(Duration idle) => Create(DetailType.HydroMakeOrder).AddData("duration", idle);

    public static AnalyticsEvent BureauNewOrder(Duration timeLeft, int index) => Create(DetailType.BureauNewOrder).AddSeries(timeLeft, index);

    public static AnalyticsEvent BureauMakeOrder(Duration timeLeft, int index) => Create(DetailType.BureauMakeOrder).AddSeries(timeLeft, index);

    AnalyticsEvent AddOrder(Order order) => AddRequired(order.required).AddData("source", order.type);

    AnalyticsEvent AddRequired(IEnumerable<ItemStack> stacks) => AddData("items", stacks, AnalyticsItemStack.Type.Required);

    AnalyticsEvent AddSeries(Duration timeLeft, int index) => AddData("duration", timeLeft).AddData("source_extra", index + 1);
}
