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
    public void IslandIsBoughtWithCoinsAndThenOpenedWithDiamonds()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 22;
            wallet.AddCoins(5000);
            wallet.AddDiamonds(500);
        });
        App.Await(ScreenController.Screen<HydroplanScreen>().Show());
        var island = WaitFor<HydroplanScreen>().Islands[1];
        BuyWithCoins(island);
        OpenWithDiamonds(island);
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
        // The world is hidden now. It becomes visible for the picture and is hidden again afterwards.
        Assert.Equal([TerrainType.Default, TerrainType.Default], GetLevelsDuringAPicture(terrain));
        Assert.Equal(TerrainType.ShallowWater, GetLevel(terrain));
    }

    /// <summary>Buys an island on its own screen, which shows a model of it. The island then isn't accessible yet.</summary>
    void BuyWithCoins(IslandView island)
    {
        App.Click(island.SelectButton.Rect);
        var offer = WaitFor<BuySomethingScreen>();
        Assert.NotNull(offer.Object.GetBelow<UIPrefabView>()?.view);
        int money = Inventory.InstanceReadonly.money;
        ClickAndWait(offer.BuyButton.Rect);
        Assert.Equal(money - island.Island.islandCost[0].amount, Inventory.InstanceReadonly.money);
        Assert.Equal(IslandView.PopUpState.TimerNotPassed, island.GetState());
    }

    /// <summary>Pays so that the player needn't wait until the island is accessible.</summary>
    void OpenWithDiamonds(IslandView island)
    {
        var readyTime = Hydroplanes.InstanceReadonly.boughtIslands![island.Island.itemId];
        var price = ItemStack.Cash(SharedUtils.GetSpeedupCashCost(readyTime));
        StartedGame.Exchange(() => ClickAndWait(island.SelectButton.Rect), price: [price], reward: []);
    }

    /// <summary>Takes a picture of the world, and returns the water level at each moment at which the world became visible or hidden.</summary>
    static List<TerrainType> GetLevelsDuringAPicture(TerrainWorldComponent terrain)
    {
        var levels = new List<TerrainType>();
        var stop = Cameras.Instance!.VisibilityChanged.Follow(_ => levels.Add(GetLevel(terrain)));
        Top.CaptureWorld().Dispose();
        stop();
        return levels;
    }

    static TerrainType GetLevel(TerrainWorldComponent terrain) => terrain.states.Single(state => state.container!.Active).type;
}
