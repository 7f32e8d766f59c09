using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the islands on the screen of the pier. The pier itself needn't be built for that.</summary>
public sealed class IslandTests : GameTests
{
    [Fact]
    public void IslandShowsEveryItemOfAPrice()
    {
        var island = GameData.All<HydroplaneIslandData>().First();
        island.flyCost = [.. island.flyCost, ItemStack.Cash(2)];
        App.Await(ScreenController.Screen<IslandInfoScreen>().Show(island));
        // The button shows a price only if it consists of a single item.
        Assert.Equal("", ((IslandInfoScreen)Top).FlyButton.Price);
        Assert.Equal(island.flyCost, Top.Object.AllBelow<ItemStackView>().ToArray().Select(view => view.Data));
    }

    [Fact]
    public void IslandIsShownThenBoughtAndOpenedWithDiamonds()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 22;
            wallet.AddCoins(5000);
            wallet.AddDiamonds(500);
        });
        App.Await(ScreenController.Screen<HydroplanScreen>().Show());
        var island = WaitFor<HydroplanScreen>().Islands[1];
        App.Click(island.SelectButton.Rect);
        var offer = WaitFor<BuySomethingScreen>();
        Assert.NotNull(offer.Object.GetBelow<UIPrefabView>()?.view);
        int money = Inventory.InstanceReadonly.money;
        ClickAndWait(offer.BuyButton.Rect);
        Assert.Equal(money - island.Island.islandCost[0].amount, Inventory.InstanceReadonly.money);
        Assert.Equal(IslandView.PopUpState.TimerNotPassed, island.GetState());

        var readyTime = Hydroplanes.InstanceReadonly.boughtIslands![island.Island.itemId];
        StartedGame.Exchange(() =>
        {
            App.Click(island.SelectButton.Object);
            App.Advance(1);
        }, price: [ItemStack.Cash(SharedUtils.GetSpeedupCashCost(readyTime))], reward: []);
        App.Click(island.SelectButton.Object);
        App.Until(() => Top is IslandInfoScreen);
    }

    /// <summary>During one tale, the river is low. The islands and planes on the screen of the pier must be in the water anyway.</summary>
    [Fact]
    public void ScreenOfThePierShowsTheUsualWaterLevelWhileTheRiverIsLow()
    {
        var terrain = TerrainWorldComponent.Get()!;
        terrain.SetState(TerrainType.ShallowWater);
        App.Await(ScreenController.Screen<HydroplanScreen>().Show());
        App.Until(() => !Cameras.Instance!.IsWorldVisible);
        // The world is hidden now, so it becomes visible only for pictures.
        var levels = new List<TerrainType>();
        var stop = Cameras.Instance!.VisibilityChanged.Follow(_ => levels.Add(GetLevel()));
        Top.CaptureWorld().Dispose();
        stop();
        // One notification is for the beginning of the picture, and one for its end.
        Assert.Equal([TerrainType.Default, TerrainType.Default], levels);
        Assert.Equal(TerrainType.ShallowWater, GetLevel());

        TerrainType GetLevel() => terrain.states.Single(state => state.container!.Active).type;
    }
}
