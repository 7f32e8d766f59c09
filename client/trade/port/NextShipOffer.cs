using Corvane.Gui.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The offer of one more ship at the port: its price, or what the player must reach before buying it.</summary>
sealed class NextShipOffer : UIComponent
{
    readonly Label _lockText = Lettering.Outlined("", 32).Centred(), _levelRequired = Lettering.Plain("", 32, Palette.Mocha);
    readonly Row _levelPanel = new()
    {
        Gap = 14,
        Align = new(.5f),
        Padding = new(0, 0, 0, 8),
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }]
    };

    public NextShipOffer()
    {
        _levelPanel.Add(Icons.Inline("lock", 72), _levelRequired);
        With = [new Column { Gap = 6, Align = new(.5f) }];
        Children = [_lockText, BuyButton.Sized(320, 96), _levelPanel.Sized(300, 96)];
    }

    public BlockButton BuyButton { get; } = new(Tone.Leaf) { FontSize = 38, IgnoresDoubleClicks = true };

    public void ShowPrice(LString title, ItemStack[] cost)
    {
        Show(title, canBuy: true);
        BuyButton.ShowCost(cost);
    }

    /// <param name="level">The required level. Null if the title names the requirement.</param>
    public void ShowRequirement(LString title, LString? level)
    {
        Show(title, canBuy: false);
        _levelRequired.Localized(level);
    }

    void Show(LString title, bool canBuy)
    {
        _lockText.Localized(title);
        BuyButton.Object.Active = canBuy;
        _levelPanel.Object.Active = !canBuy;
    }
}
