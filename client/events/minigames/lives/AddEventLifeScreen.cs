using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>A popup that sells packs of lives for an event. Closes when the event ends.</summary>
public class AddEventLifeScreen : ItemShopScreen, IScreenSetup<AddEventLifeScreen.Data>
{
    protected const float Gap = 24;

    /// <summary>The space on each side of the cards, and the minimum width of the popup, in UI units.</summary>
    const float Margin = 56, MinWidth = 620;

    Data _data = null!;

    public AddEventLifeScreen()
    {
        // This width only limits the title. Setup makes the popup as wide as its cards.
        Popup = new("", 700, 560) { Closing = Close };
        Popup.Content.Add(CardContainer.Sized(height: ItemUIView.Size.Y).In(Anchor.FillTop, new(0, 84, 0, 0)));
        Children = [Popup];
    }

    protected Popup Popup { get; }
    protected override Row CardContainer { get; } = new() { Gap = Gap, Align = new(.5f) };

    public virtual Task Setup(Data data)
    {
        _data = data;
        Popup.Board.Localized(data.Promo.Life.GetName());
        // Creates the cards.
        SetupInternal();
        float cardsWidth = Cards.Count() * (ItemUIView.Size.X + Gap) - Gap;
        Popup.Rect.Size = new(MathF.Max(MinWidth, cardsWidth + 2 * Margin), Popup.Rect.Size.Y);
        data.Promo.Ended.Follow(this);
        return Task.CompletedTask;
    }

    protected override void Arrange() => Popup.Object.Scale = new(FitWidth(Popup.Rect.Size.X));

    /// <summary>Returns the packs that the event sells: first those for real money, then those for diamonds or other items.</summary>
    protected override IEnumerable<LifeUIStateData> GetLifesList()
    {
        var promo = _data.Promo;
        var life = promo.EventWithCost.EventCurrencyCost;
        var exchange = promo.EventWithCost.GetStockExchangeInfo();
        return
        [
            .. exchange.IAPOffers.Select(pack => new ItemUIIAPState.Data(this, life, pack) { Promo = promo }),
            .. exchange.Offers.Select(pack => new ItemUIOfferState.Data(this, life, pack, promo.EventData.Location, TrackPurchase) { Promo = promo })
        ];

        void TrackPurchase(int amount) => promo.CreateOnBuyLifeAnalyticsEvent(amount).ClientTrack();
    }

    public record Data(IEventWithCostBehaviour Promo);
}
