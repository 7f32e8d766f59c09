using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Sells the lives of an event, as long as it runs.</summary>
public class AddEventLifeScreen : ItemShopScreen, IScreenSetup<AddEventLifeScreen.Data>
{
    Data _data = null!;
    Timer? _end;

    public virtual Task Setup(Data data)
    {
        _data = data;
        Title.Localized(data.Promo.Life.GetName());
        SetupInternal();
        return Task.CompletedTask;
    }

    protected internal override Task OnOpen()
    {
        if (_data.Promo is PromoBehaviour { TimeRange: { passed: false } range })
            _end = Timer.SetTimeout(Close, range.end);
        return base.OnOpen();
    }

    protected internal override Task OnClose()
    {
        _end?.Stop();
        return base.OnClose();
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList()
    {
        var promo = _data.Promo;
        var (life, exchange) = (promo.EventWithCost.EventCurrencyCost, promo.EventWithCost.GetStockExchangeInfo());
        foreach (var pack in exchange.IAPOffers)
            yield return new ItemUIIAPState.Data(this, life, pack);
        foreach (var offer in exchange.Offers)
            yield return new ItemUIOfferState.Data(this, life, offer, promo.EventData.Location, amount => promo.CreateOnBuyLifeAnalyticsEvent(amount).ClientTrack());
    }

    public record Data(IEventWithCostBehaviour Promo);
}
