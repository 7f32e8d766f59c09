using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Sells something that helps on a board. Answers whether the player has bought it.</summary>
public sealed class BlastEventBuyScreen : UIScreen<bool>, IScreenSetup<ItemStack>
{
    const float Width = 540, Height = 720, Inner = Width - 28;

    readonly Popup _popup = new("", Width, Height);
    readonly Image _itemView = Icons.Image("rake", 300);
    readonly Badge _count = new("", Tone.Sky, 38);
    readonly Label _descriptionText = Lettering.Sentence("", 31).Centred();
    ItemStack _resourceStack;
    int _cashCost;

    public BlastEventBuyScreen()
    {
        _popup.Closing = Close;
        BuyButton.Clicked = () => OnClickBuy().Forget();
        _popup.Content.Add(_itemView.Around(Inner / 2, 210), _count.Around(Inner / 2 + 130, 330), _descriptionText.Around(Inner / 2, 444, 430, 150), BuyButton.At(56, 546, Inner - 112, 112));
        Children = [_popup, new CashCount { Rect = { Anchor = Anchor.TopRight, Position = new(-122, -12) } }];
    }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Plum, radius: 28) { Icon = "cash", FontSize = 42, IgnoresDoubleClicks = true }.Localized(GlobalKeys.Buy);

    public Task Setup(ItemStack stack)
    {
        (_resourceStack, _cashCost) = (stack, SharedUtils.GetCashCost(stack));
        var item = stack.BlastExpendableItem;
        _popup.Board.Localized(item.caption);
        _descriptionText.Localized(item.description);
        _itemView.Show(stack.GetIconSprite());
        _count.Localized(GlobalKeys.XValueMerged[stack.amount]);
        BuyButton.Price = $"{_cashCost}";
        AnalyticsEvent.OpenResourceBuy([stack], LocationType.BlastMiniGame).ClientTrack();
        return Task.CompletedTask;
    }

    async Task OnClickBuy()
    {
        using var busy = Lock();
        CloseWithResult(await UserGlobal.SendRequestIfEnough(
            _cashCost, new Inventory.Buy { stacks = [_resourceStack], location = LocationType.BlastMiniGame }, LocationType.BlastMiniGame));
    }
}
