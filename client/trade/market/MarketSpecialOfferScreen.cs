using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>Asks the player to confirm a special offer, and shows the usual price. Closes when the offers are replaced.</summary>
public sealed class MarketSpecialOfferScreen : UIScreen<bool>, IScreenSetup<MarketOffer>
{
    static readonly Lkey Header = "Special offer";
    static readonly Lkey<LString> Instead = "instead of [0]";

    readonly Popup _popup = new("", 760, 560);
    readonly SimpleList _rewardList = new()
    {
        prefab = () => new ItemStackView(170, below: true),
        With = [new Row { Gap = 40, Align = new(.5f) }],
        Rect = { Anchor = Anchor.FillTop, Size = new(0, 230), Position = new(0, -90) }
    };
    readonly Label _baseCost = Lettering.Plain("", 32, Palette.Mocha);
    readonly Panel _usual = new()
    {
        With = [new Row { Gap = 8, Align = new(.5f) }],
        Rect = { Anchor = Anchor.Bottom, Position = new(0, 160), Size = new(420, 44) }
    };
    readonly Panel _discount = new Panel().Around(650, 60, 124, 62);
    MarketOffer _offer = null!;
    Timer? _closeTimer;

    public MarketSpecialOfferScreen()
    {
        BuyButton = new BlockButton(Tone.Plum)
        {
            Icon = "cash",
            FontSize = 44,
            Clicked = () => Buy().Forget(),
            Rect = { Anchor = Anchor.Bottom, Position = new(0, 40), Size = new(420, 104) }
        };
        _usual.Add(_baseCost, Icons.Inline("cash", 40));
        _popup.Board.Localized(Header);
        _popup.Closing = Close;
        _popup.Content.Add(_rewardList, _usual, BuyButton, _discount);
        Children = [_popup];
    }

    public BlockButton BuyButton { get; }

    public Task Setup(MarketOffer offer)
    {
        _offer = offer;
        _rewardList.SetData(offer.reward);
        BuyButton.Price = $"{offer.cost.FirstOrDefault().amount:N0}";
        _usual.Object.Active = offer.specialData != null;
        _baseCost.Localized(offer.specialData is { } special ? Instead[(LString)$"{special.baseCashCost:N0}"] : null);
        _discount.Object.DestroyChildren();
        if (offer.specialData is { discount: > 0 } cheaper)
            _discount.Add(MarketSlotView.CreateDiscount(cheaper.discount).Around(62, 31, 124, 62));
        return Task.CompletedTask;
    }

    protected internal override Task OnOpen()
    {
        AnalyticsEvent.ShowMarketOffer(_offer).ClientTrack();
        return base.OnOpen();
    }

    protected internal override Task OnActivate(bool push)
    {
        if (push)
            _closeTimer = Timer.SetTimeout(Close, Market.InstanceReadonly.UpdateTime);
        return base.OnActivate(push);
    }

    protected internal override Task OnClose()
    {
        _closeTimer?.Stop();
        return base.OnClose();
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
