using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>Asks the player to confirm a special offer, and shows the usual price. Closes when the offers are replaced.</summary>
/// <remarks>The result is true if the player accepts the offer and has enough diamonds. The caller then buys it.</remarks>
public sealed class MarketSpecialOfferScreen : PopupScreen, IScreenSetup<MarketOffer>
{
    static readonly Lkey Header = "Special offer";
    static readonly Lkey<LString> Instead = "instead of [0]";

    readonly SimpleList _rewardList = new() { prefab = () => new ItemStackView(170, below: true), With = [new Row { Gap = 40, Align = new(.5f) }] };

    readonly Row _usualPrice = new() { Gap = 8, Align = new(.5f) };

    readonly Panel _discount = new();
    MarketOffer _offer = null!;

    public MarketSpecialOfferScreen() : base(Header, 760, 560)
    {
        BuyButton = new BlockButton(Tone.Plum) { Icon = "cash", FontSize = 44, IgnoresDoubleClicks = true, Clicked = () => Accept().Forget() };
        Content.Add(
            _rewardList.Sized(height: 230).In(Anchor.FillTop, new(0, 90, 0, 0)),
            _usualPrice.Sized(420, 44).In(Anchor.Bottom, new(0, 0, 0, 160)),
            BuyButton.Sized(420, 104).In(Anchor.Bottom, new(0, 0, 0, 40)),
            _discount.On(Anchor.TopRight, 82, 60));
    }

    public BlockButton BuyButton { get; }

    /// <summary>The price in diamonds. Special offers cost nothing else.</summary>
    int Price => _offer.cost.Sum(stack => stack.amount);

    public Task Setup(MarketOffer offer)
    {
        _offer = offer;
        _rewardList.SetData(offer.reward);
        BuyButton.Price = $"{Price:N0}";
        // Null if a newer version of the game no longer contains the record of this offer.
        var special = offer.specialData;
        _usualPrice.Refill(special == null
            ? []
            : [Lettering.Plain("", 32, Palette.Mocha).Localized(Instead[(LString)$"{special.baseCashCost:N0}"]), Icons.Inline("cash", 40)]);
        _discount.Refill(special is { discount: > 0 } ? [new DiscountBadge().Localized(GlobalKeys.Percentage[-special.discount])] : []);
        CloseAt(Market.InstanceReadonly.UpdateTime);
        return Task.CompletedTask;
    }

    protected override void OnOpening() => AnalyticsEvent.ShowMarketOffer(_offer).ClientTrack();

    async Task Accept()
    {
        bool canPay = await UserGlobal.EnsureEnough(_offer.cost, LocationType.Market, needConfirm: false);
        bool isConfirmed = canPay && await UserGlobal.ConfirmCashSpend(Price, Market.InstanceReadonly.UpdateTime, isSpeedup: false);
        if (isConfirmed)
            CloseWithResult(true);
    }
}
