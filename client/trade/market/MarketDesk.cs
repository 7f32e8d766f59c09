/*
 * Counts down to the next replacement of the market's offers and sells an immediate one.
 * UpdateView runs each second while the desk is enabled, and MarketScreen also calls it when the
 * market changes. A click runs Speedup, which pays through the screen's PayOnce.
 */
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The shopkeeper's desk. It shows the time until all offers are replaced, and has a button that replaces them immediately.</summary>
sealed class MarketDesk : UIComponent
{
    readonly MarketScreen _screen;

    public MarketDesk(MarketScreen screen)
    {
        _screen = screen;
        SpeedupButton.Localized(MarketScreen.Now).Clicked = () => Speedup().Forget();
        With = [new Column { Gap = 10, Align = new(.5f), Padding = new(0, 0, 0, 12) }, new ShapeImage { Shape = new WoodPanelShape() }];
        Children = [Lettering.Plain("", 30, Palette.Mocha).Localized(MarketScreen.NewGoodsIn), TimeLeft, SpeedupButton.Sized(340, 84)];
        FollowWhileEnabled(() => VornSchedule.EachSecond(UpdateView));
    }

    public BlockButton SpeedupButton { get; } = new(Tone.Plum) { Icon = "cash", FontSize = 36, IgnoresDoubleClicks = true };

    public TimeLabel TimeLeft { get; } = new("", Palette.Cocoa, 46);

    /// <summary>The time at which the offers are replaced.</summary>
    static Timestamp UpdateTime => Market.InstanceReadonly.UpdateTime;

    public void UpdateView()
    {
        // Once UpdateTime has passed, the label stays at zero and the button is disabled with its
        // last price, until UpdateTime moves ahead again.
        bool isWaiting = !UpdateTime.Passed;
        TimeLeft.Text = (isWaiting ? UpdateTime.TimeLeft : Duration.Zero).GetFormatter().Countdown;
        SpeedupButton.Interactable = isWaiting;
        if (isWaiting)
            SpeedupButton.ShowSpeedupCost(MarketScreen.SpeedupCashCost);
    }

    Task Speedup() => _screen.PayOnce(() =>
    {
        // Read only once, so that the amount checked and the amount in the request agree even if
        // SpeedupCashCost changes in between.
        int cash = MarketScreen.SpeedupCashCost;
        return UserGlobal.SendRequestIfEnough(
            cash, new Market.SpeedupUpdate { cash = cash }, LocationType.Market, UpdateTime, speedupType: SpeedupType.Market);
    });
}
