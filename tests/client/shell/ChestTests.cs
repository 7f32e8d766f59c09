using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Chests open by themselves when the player is home, one after the other.</summary>
public sealed class ChestTests : GameTests
{
    [Fact]
    public void AChestWaitsForAClickAndAnotherTakesWhatIsInIt()
    {
        int money = Inventory.InstanceReadonly.money;
        Game.RestartLater(Duration.Zero, wallet => wallet.pendingChests.Add(new() { chest = Find<DropTable>("chapter1Chest") }));
        App.Until(() => Top is ChestScreen);
        App.Advance(1);
        var screen = (ChestScreen)Top;
        Assert.Empty(screen.Awards);
        // While it opens, clicks and keys count for nothing.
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

    void Click() => App.Click(new Vector2(300, 300));

    static T Find<T>(string name) where T : GameItem => GameData.All<T>().Single(item => item.name == name);
}
