using Corvane.Gui.Games;
using Corvane.Gui.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests the screens for energy and for found items that the player can open during an expedition.</summary>
public sealed class ExpeditionScreenTests : UpriverTests
{
    public ExpeditionScreenTests() => new ExpeditionTrip(Game).GoToExpedition();

    /// <summary>The screen shows its counters exactly in front of the darkened counters of the HUD, even after the size of the window has changed.</summary>
    [Fact]
    public void CountersOfTheEnergyScreenMatchTheHud()
    {
        App.Await(ScreenController.Screen<ExpeditionEnergyScreen>().Show());
        App.Resize(1000, 750);
        CloseAndCompareCounters();

        App.Resize(1920, 1080);
        App.Await(ScreenController.Screen<ExpeditionEnergyScreen>().Show());
        CloseAndCompareCounters();

        void CloseAndCompareCounters()
        {
            App.Frames(2);
            Vector2[] onScreen = [.. Top.Object.AllBelow<InventoryCountWidget>().ToArray().Select(counter => App.Center(counter.Rect))];
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Frames(2);
            var main = MainScreen.Instance!;
            Vector2[] inHud = [App.Center(Hud.Energy.Rect), App.Center(main.Part<MoneyCount>().Rect), App.Center(main.Part<CashCount>().Rect)];
            Assert.Equal(inHud.Length, onScreen.Length);
            Assert.All(onScreen.Zip(inHud), pair => Assert.InRange(Vector2.Distance(pair.First, pair.Second), 0, 2));
        }
    }

    /// <summary>The bag shows eight pockets at a time, and this player has nine.</summary>
    [Fact]
    public void BagScrollsToTheNinthPocket()
    {
        // Each of these eight tasks gives an item of its own. The ninth item is from another expedition, but the bag always shows it.
        App.Await(new CompleteNodes { nodes = [Grass, Driftwood, Rope, ButterLamps, Slate, Resin, RiverGlass], begun = Lenses }.WaitForServerApprove());
        var common = ItemStack.ExpeditionCommonItem(GameData.All<ExpeditionCommonItemData>().Single(), 1);
        App.Await(new ChangeInventory { stacks = [common] }.WaitForServerApprove());
        ScreenController.Screen<ExpeditionInventoryScreen>().Show().Forget();
        var pockets = WaitFor<ExpeditionInventoryScreen>().Object.AllBelow<ExpeditionPocketView>().ToArray();
        Assert.Equal(9, pockets.Length);

        App.Scroll(App.Center(Top.Rect), -20);
        App.Advance(1);
        Assert.True(Top.Object.GetBelow<ScrollView>()!.Rect.ContainsScreen(App.Center(pockets[^1].Rect)));
        App.Click(pockets[^1].Rect);
        App.Advance(.5f);
        Assert.NotNull(Top.Object.GetBelow<ExpeditionItemTooltip>());
    }
}
