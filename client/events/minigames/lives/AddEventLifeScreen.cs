using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>A popup that sells lives for an event. Closes when the event ends.</summary>
public class AddEventLifeScreen : ItemShopScreen, IScreenSetup<AddEventLifeScreen.Data>
{
    protected const float Gap = 24;
    const float Margin = 56, MinWidth = 620;

    Data _data = null!;

    public AddEventLifeScreen()
    {
        // This width only limits the title. Setup makes the popup as wide as its cards.
        Popup = new("", 700, 560) { Closing = Close };
        Popup.Content.Add(Cards.Sized(height: ItemUIView.Size.Y).In(Anchor.FillTop, new(0, 84, 0, 0)));
        Children = [Popup];
    }

    protected Popup Popup { get; }
    protected override Row Cards { get; } = new() { Gap = Gap, Align = new(.5f) };

    public virtual Task Setup(Data data)
    {
        _data = data;
        Popup.Board.Localized(data.Promo.Life.GetName());
        SetupInternal();
        float contentWidth = Rows.Count() * (ItemUIView.Size.X + Gap) - Gap;
        Popup.Rect.Size = new(MathF.Max(MinWidth, contentWidth + 2 * Margin), Popup.Rect.Size.Y);
        data.Promo.Ended.Follow(this);
        return Task.CompletedTask;
    }

    protected override void Arrange() => Popup.Object.Scale = new(FitWidth(Popup.Rect.Size.X));

    protected override IEnumerable<LifeUIStateData> GetLifesList()
    {
        var promo = _data.Promo;
        var life = promo.EventWithCost.EventCurrencyCost;
        var exchange = promo.EventWithCost.GetStockExchangeInfo();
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
