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

    /// <summary>The price without the discount.</summary>
    readonly Row _usualPrice = new() { Gap = 8, Align = new(.5f) };

    readonly Label _usualPriceText = Lettering.Plain("", 32, Palette.Mocha);
    readonly Panel _discount = new();
    MarketOffer _offer = null!;

    public MarketSpecialOfferScreen() : base(Header, 760, 560)
    {
        BuyButton = new BlockButton(Tone.Plum) { Icon = "cash", FontSize = 44, Clicked = () => Buy().Forget() };
        _usualPrice.Add(_usualPriceText, Icons.Inline("cash", 40));
        Content.Add(
            _rewardList.Sized(height: 230).In(Anchor.FillTop, new(0, 90, 0, 0)),
            _usualPrice.Sized(420, 44).In(Anchor.Bottom, new(0, 0, 0, 160)),
            BuyButton.Sized(420, 104).In(Anchor.Bottom, new(0, 0, 0, 40)),
            _discount.On(Anchor.TopRight, 82, 60));
    }

    public BlockButton BuyButton { get; }

    public Task Setup(MarketOffer offer)
    {
        _offer = offer;
        _rewardList.SetData(offer.reward);
        BuyButton.Price = $"{offer.cost.FirstOrDefault().amount:N0}";
        _usualPrice.Object.Active = offer.specialData != null;
        _usualPriceText.Localized(offer.specialData is { } special ? Instead[(LString)$"{special.baseCashCost:N0}"] : null);
        _discount.Object.DestroyChildren();
        if (offer.specialData is { discount: > 0 } cheaper)
            _discount.Add(MarketSlotView.CreateDiscount(cheaper.discount));
        return Task.CompletedTask;
    }

    protected override void OnOpening() => AnalyticsEvent.ShowMarketOffer(_offer).ClientTrack();

    protected internal override Task OnActivate(bool push)
    {
        if (push)
            CloseAt(Market.InstanceReadonly.UpdateTime);
        return base.OnActivate(push);
    }

    async Task Buy()
    {
        if (!await UserGlobal.EnsureEnough(_offer.cost, LocationType.Market, needConfirm: false))
            return;
        int cash = _offer.cost.Where(stack => stack.IsCurrency(CurrencyType.Cash)).Sum(stack => stack.amount);
        if (await UserGlobal.ConfirmCashSpend(cash, Market.InstanceReadonly.UpdateTime, isSpeedup: false))
            CloseWithResult(true);
    }
}
