using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Offers another slot of a building for sale, for example for one more animal. Opens when the player clicks the slot.</summary>
public class BuySlotTooltip : TooltipBase
{
    readonly UIScreen _screen;

    /// <param name="screen">The screen that contains the slots. It ignores clicks during the purchase.</param>
    /// <param name="use">The text that tells the player what the slot is for.</param>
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

    /// <summary>Shows the tooltip next to the slot that is for sale.</summary>
    /// <param name="host">The production of the building that gets the slot.</param>
    public void Show(UIRect slot, RecipeHost host, ItemStack[] price)
    {
        BuyButton.ShowCost(price);
        BuyButton.Clicked = () => Buy(slot, host, price).Forget();
        Show(slot, changeEvent: null);
    }

    async Task Buy(UIRect slot, RecipeHost host, ItemStack[] price)
    {
        Close();
        if (_screen.Locked)
            return;
        bool isBought;
        using (_screen.Lock())
            isBought = await UserGlobal.SendRequestIfEnough(
                price, new Recipes.UpgradeQueue { building = host.sceneId }, LocationType.Recipe,
                onRequestReady: () => DropSystem.FlyPayment(price, slot.ScreenAt(.5f, .5f), _screen));
        if (!isBought)
            return;
        Bought?.Invoke();
        // The tooltip no longer covers the panel. The second click of a double click must not act there.
        _screen.clickDelay.Begin();
    }
}
