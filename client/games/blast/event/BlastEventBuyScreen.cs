using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Gui.Games;

/// <summary>Sells rakes for puzzle boards during an event. The result tells whether the player has bought them.</summary>
/// <remarks>The texts and the price belong to the offered item, but the picture only fits the rake. Events sell no other item.</remarks>
public sealed class BlastEventBuyScreen : PopupScreen, IScreenSetup<(IEventPromoBehavior? promo, ItemStack stack)>
{
    readonly RakePicture _itemView = new();
    readonly Label _descriptionText = Lettering.Sentence("", 31).Centred();
    IEventPromoBehavior? _promo;
    ItemStack _resourceStack;
    int _cashCost;

    public BlastEventBuyScreen() : base(title: null, 540, 886)
    {
        BuyButton.Clicked = () => OnClickBuy().Forget();
        Content.Add(
            new Column { Gap = 84, Align = new(.5f, 1), Children = [_itemView, _descriptionText.Sized(430, 150)] }.In(Anchor.Top, new(0, 83, 0, 0)),
            BuyButton.Sized(400, 112).In(Anchor.Bottom, new(0, 0, 0, 22)));
        Children = [new CashCount { With = [new FadingPart()] }.In(Anchor.TopRight, new(0, 12, 122, 0))];
    }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Plum, radius: 28) { FontSize = 42 }.Localized(GlobalKeys.Buy);

    /// <param name="offer">The event in which the item is used, and the item with its amount. Without an event, the screen only shows the offer.</param>
    public Task Setup((IEventPromoBehavior? promo, ItemStack stack) offer)
    {
        var stack = offer.stack;
        _promo = offer.promo;
        _resourceStack = stack;
        _cashCost = SharedUtils.GetCashCost(stack);
        var item = stack.BlastExpendableItem;
        Popup.Board.Localized(item.caption);
        _descriptionText.Localized(item.description);
        _itemView.Show(stack);
        ShowCost();
        AnalyticsEvent.OpenResourceBuy([stack], LocationType.BlastMiniGame).ClientTrack();
        return Task.CompletedTask;
    }

    /// <summary>Updates the price, which is red while the player can't afford it. The player may have bought diamonds in the meantime.</summary>
    protected internal override Task OnActivate(bool push)
    {
        ShowCost();
        return base.OnActivate(push);
    }

    void ShowCost() => BuyButton.ShowCost([ItemStack.Cash(_cashCost)]);

    /// <summary>Lets the player pay, then closes the screen. It also closes if the player declines or lacks diamonds.</summary>
    async Task OnClickBuy()
    {
        using var busy = Lock();
        var request = new Inventory.Buy { stacks = [_resourceStack], location = LocationType.BlastMiniGame };
        bool isBought = _promo != null && await _promo.Send(request, [ItemStack.Cash(_cashCost)], LocationType.BlastMiniGame);
        CloseWithResult(isBought);
    }
}
