using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Sells lives for an event. Closes when the event ends.</summary>
public class AddEventLifeScreen : ItemShopScreen, IScreenSetup<AddEventLifeScreen.Data>
{
    Data _data = null!;

    public virtual Task Setup(Data data)
    {
        _data = data;
        Title.Localized(data.Promo.Life.GetName());
        SetupInternal();
        data.Promo.Ended.Follow(this);
        return Task.CompletedTask;
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList()
    {
        var promo = _data.Promo;
        var (life, exchange) = (promo.EventWithCost.EventCurrencyCost, promo.EventWithCost.GetStockExchangeInfo());
        foreach (var pack in exchange.IAPOffers)
            yield return new ItemUIIAPState.Data(this, life, pack) { Promo = promo };
        foreach (var offer in exchange.Offers)
            yield return new ItemUIOfferState.Data(
                this, life, offer, promo.EventData.Location, amount => promo.CreateOnBuyLifeAnalyticsEvent(amount).ClientTrack())
            {
                Promo = promo
            };
    }

    public record Data(IEventWithCostBehaviour Promo);
}
