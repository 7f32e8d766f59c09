using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests chests, which open automatically, one after another.</summary>
public sealed class ChestTests : GameTests
{
    [Fact]
    public void FirstClickOpensAChestAndTheNextOneCollectsItsContents()
    {
        int money = Inventory.InstanceReadonly.money;
        Game.RestartLater(Duration.Zero, wallet => wallet.pendingChests.Add(new() { chest = Find<DropTable>("chapter1Chest") }));
        App.Until(() => Top is ChestScreen);
        App.Advance(1);
        var screen = (ChestScreen)Top;
        Assert.Empty(screen.Awards);
        // Clicks and keys are ignored while the chest is opening.
        Click();
        Click();
        App.Press(Key.Escape);
        App.Advance(2);
        Assert.Equal(3, screen.Awards.Count());
        Click();
        App.Advance(6);
        Assert.IsType<MainScreen>(Top);
        Assert.Equal(money + 250, Inventory.InstanceReadonly.money);
        Assert.Empty(Inventory.InstanceReadonly.pendingChests);
    }

    /// <summary>The player clicks the shop's button after closing the first chest. If the shop opened, the second chest would cover it.</summary>
    [Fact]
    public void NothingElseOpensBetweenTwoChests()
    {
        Game.RestartLater(Duration.Zero, wallet =>
            wallet.pendingChests.AddRange(Enumerable.Repeat(0, 2).Select(_ => new PendingChestData { chest = Find<DropTable>("chapter1Chest") })));
        App.Until(() => Top is ChestScreen);
        App.Advance(1);
        Click();
        App.Advance(2);
        Click();
        App.Until(() => Top is MainScreen);
        var shop = App.Center(MainScreen.Instance!.ShopButton.Rect);
        while (Top is MainScreen)
            App.Click(shop);
        Assert.IsType<ChestScreen>(Top);
        Assert.False(ScreenController.Instance.HasInStack<ShopScreen>());
    }

    void Click() => App.Click(new Vector2(300, 300));

    static T Find<T>(string name) where T : GameItem => GameData.All<T>().Single(item => item.name == name);
}
