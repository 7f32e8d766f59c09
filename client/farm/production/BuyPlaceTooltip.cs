using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Over a place that is for sale: what it is good for, and the button that buys it.</summary>
public class BuyPlaceTooltip : TooltipBase
{
    const float MaxWidth = 290;

    readonly UIScreen _screen;
    readonly Lkey _use;
    readonly Label _words;

    RecipeHost _host = null!;
    ItemStack[] _price = [];
    UIRect _place = null!;

    /// <param name="screen">Where the place is, and what takes no clicks while it is paid for.</param>
    /// <param name="use">What the player gets.</param>
    public BuyPlaceTooltip(UIScreen screen, Lkey use)
        : this(screen, use, Lettering.Sentence("", 28), new BlockButton(Tone.Leaf, radius: 20) { FontSize = 32, Rect = { Size = new(260, 72), Stretches = true } }.Localized(GlobalKeys.Buy))
    {
    }

    BuyPlaceTooltip(UIScreen screen, Lkey use, Label words, BlockButton buyButton) : base(words, buyButton)
    {
        (_screen, _use, _words, BuyButton) = (screen, use, words, buyButton);
        words.Font = Fonts.Title;
        buyButton.Clicked = () => Buy().Forget();
    }

    public BlockButton BuyButton { get; }

    /// <summary>The place is the player's now.</summary>
    public Action? Bought { get; init; }

    public void Show(UIRect place, RecipeHost host, ItemStack[] price)
    {
        (_place, _host, _price) = (place, host, price);
        _words.Localized(_use);
        _words.FitWidth(MaxWidth);
        BuyButton.ShowCost(price);
        Show(place, changeEvent: null);
    }

    async Task Buy()
    {
        Close();
        if (_screen.Locked)
            return;
        using (_screen.Lock())
            if (!await UserGlobal.SendRequestIfEnough(_price, new Recipes.UpgradeQueue { building = _host.sceneId }, LocationType.Recipe, onRequestReady: () => DropSystem.Pay(_price, _place.ScreenAt(.5f, .5f), _screen)))
                return;
        Bought?.Invoke();
        // The next price may stand under the pointer. All else can be used at once: the place was bought to be filled.
        _screen.DelayClicks();
    }
}
