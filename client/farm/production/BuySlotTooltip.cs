using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Offers another slot for sale, for example for one more animal. Shows what the slot is for and a button that buys it.</summary>
public class BuySlotTooltip : TooltipBase
{
    readonly UIScreen _screen;

    /// <param name="screen">The screen that contains the slot. It ignores clicks during the purchase.</param>
    public BuySlotTooltip(UIScreen screen, Lkey use)
    {
        _screen = screen;
        var words = Lettering.Sentence("", 28).WrappedAt(290).Localized(use);
        words.Font = Fonts.Title;
        Bubble.Add(words, BuyButton);
    }

    public BlockButton BuyButton { get; } =
        new BlockButton(Tone.Leaf, radius: 20) { FontSize = 32, Rect = { Size = new(260, 72), Stretches = true } }.Localized(GlobalKeys.Buy);

    public Action? Bought { get; init; }

    public void Show(UIRect target, RecipeHost host, ItemStack[] price)
    {
        BuyButton.Clicked = () => Buy(target, host, price).Forget();
        BuyButton.ShowCost(price);
        Show(target, changeEvent: null);
    }

    async Task Buy(UIRect target, RecipeHost host, ItemStack[] price)
    {
        Close();
        if (_screen.Locked)
            return;
        using (_screen.Lock())
            if (!await UserGlobal.SendRequestIfEnough(
                price, new Recipes.UpgradeQueue { building = host.sceneId }, LocationType.Recipe,
                onRequestReady: () => DropSystem.FlyPayment(price, target.ScreenAt(.5f, .5f), _screen)))
                return;
        Bought?.Invoke();
        // The tooltip no longer covers the panel. The second click of a double click must not act there.
        _screen.DelayClicks();
    }
}
