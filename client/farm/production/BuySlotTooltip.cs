using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Offers another slot for sale, for example for one more animal. Shows what the slot is for and a button that buys it.</summary>
public class BuySlotTooltip : TooltipBase
{
    readonly UIScreen _screen;
    readonly Lkey _use;
    readonly Label _words = Lettering.Sentence("", 28).WrappedAt(290);

    RecipeHost _host = null!;
    ItemStack[] _price = [];
    UIRect _target = null!;

    /// <param name="screen">The screen that contains the slot. It ignores clicks during the purchase.</param>
    public BuySlotTooltip(UIScreen screen, Lkey use)
    {
        _screen = screen;
        _use = use;
        _words.Font = Fonts.Title;
        BuyButton.Clicked = () => Buy().Forget();
        Bubble.Add(_words, BuyButton);
    }

    public BlockButton BuyButton { get; } =
        new BlockButton(Tone.Leaf, radius: 20) { FontSize = 32, Rect = { Size = new(260, 72), Stretches = true } }.Localized(GlobalKeys.Buy);

    public Action? Bought { get; init; }

    public void Show(UIRect target, RecipeHost host, ItemStack[] price)
    {
        (_target, _host, _price) = (target, host, price);
        _words.Localized(_use);
        BuyButton.ShowCost(price);
        Show(target, changeEvent: null);
    }

    async Task Buy()
    {
        Close();
        if (_screen.Locked)
            return;
        using (_screen.Lock())
            if (!await UserGlobal.SendRequestIfEnough(
                _price, new Recipes.UpgradeQueue { building = _host.sceneId }, LocationType.Recipe,
                onRequestReady: () => DropSystem.FlyPayment(_price, _target.ScreenAt(.5f, .5f), _screen)))
                return;
        Bought?.Invoke();
        // The tooltip no longer covers the panel. The second click of a double click must not act there.
        _screen.DelayClicks();
    }
}
