using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tooltip that offers energy on an expedition, for a rewarded video or for diamonds.</summary>
public sealed class ExpeditionVideoTests : GameTests
{
    public ExpeditionVideoTests() : base(new(frameTime: .1f)) => Game.RestartLater(Duration.Zero, wallet => wallet.level = 20);

    static int Energy => Inventory.InstanceReadonly.expeditionEnergy;

    [Fact]
    public void TooltipGivesEnergyForAVideoAndThenSellsIt()
    {
        new ExpeditionTrip(Game).GoToExpedition(energy: 20, all: true);
        var counter = MainScreen.Instance!.Part<ExpeditionUIRoot>().Energy;
        App.Until(() => counter.Object.IsLive);
        App.Click(counter.Rect);
        App.Advance(.5f);
        var tooltip = MainScreen.Instance.Object.GetBelow<BuyEnergyTooltip>()!;

        Game.WatchVideo(tooltip.AdvButton.Rect);
        Game.TakePurchase();
        Assert.Equal(30, Energy);

        // Until the next video is available, the tooltip sells a pack of energy instead.
        ClickAndWait(counter.Rect);
        Assert.False(tooltip.AdvButton.Object.IsLive);
        Assert.True(tooltip.DefaultOfferButton.Object.IsLive);
        DoubleClickPaysOnce(tooltip.DynamicOfferButton.Rect);
    }

    /// <summary>After the first click, the button has a new price at the same position. The second click must not pay this price.</summary>
    void DoubleClickPaysOnce(UIRect offer)
    {
        int cash = Inventory.InstanceReadonly.cash, energy = Energy;
        var (missing, price) = GlobalConfigs.Instance.expeditionEnergyData.GetDynamicOfferData(energy);
        var position = App.Center(offer);
        App.Click(position);
        App.Click(position);
        App.Advance(1);
        Assert.Equal(cash - price, Inventory.InstanceReadonly.cash);
        Assert.Equal(energy + missing, Energy);
    }
}
