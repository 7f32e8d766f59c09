using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how a player gets new land for the farm: with more citizens, coins and time, or with diamonds.</summary>
public sealed class LandPurchaseTests : TownGameTests
{
    /// <summary>A closed piece of land, next to the land that is open from the start. An old cart stands there.</summary>
    const ExpansionId Land = (ExpansionId)4;

    static HomeScene Scene => WorldController.Instance!.Home!;
    static RectInt LandCells => GlobalConfigs.Instance.homeScene.expansions[(int)Land].rect;
    static Expansions.UnlockState LandState => Expansions.InstanceReadonly.GetState(Land);
    static bool CanBuildOnLand => HomeSceneGrid.Get()!.CellTest(LandCells, HomeSceneGrid.Flags.Free);

    static CityBuildingBehaviour House => City.GetSlot<CityBuildingBehaviour>("lilyHouse");

    [Fact]
    public void HouseBringsCitizensAndCitizensUnlockLand()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 4;
            wallet.AddCoins(500);
            wallet.SetItems(2, "plank");
        });
        // Too few people live in the town for the first piece of land, so its offer explains where to find more.
        TryToBuyLand();
        Assert.IsType<PopulationLimitScreen>(Top);
        App.Await(ScreenController.Instance.CloseAllScreens());

        int people = PlayerCity.InstanceReadonly.population, residents = House.levelData.population;
        BuildHouse();
        Assert.Equal(people + residents, PlayerCity.InstanceReadonly.population);

        Assert.NotEmpty(GetObstacles());
        Assert.Single(GetLandmarks());
        TryToBuyLand();
        Assert.Equal(Expansions.UnlockState.InProgress, LandState);
        Assert.Empty(GetObstacles());
        Assert.Empty(GetLandmarks());

        Game.GoTo(Expansions.InstanceReadonly.GetUnlockTimer(Land));
        App.Advance(1);
        Assert.False(CanBuildOnLand);
        App.Click(GetVisibleCorner());
        Assert.Equal(Expansions.UnlockState.Unlocked, LandState);
        Assert.True(CanBuildOnLand);
    }

    /// <summary>The player skips each wait with diamonds, and then completes the construction with a click.</summary>
    [Fact]
    public void DiamondsFinishBuildingsAndLandWithoutARestart()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            wallet.AddCoins(5000);
            wallet.AddDiamonds(500);
            wallet.SetItems(9, "plank", "brick");
        }, people: 100);
        FinishNewBakery();
        FinishNewHouse();
        FinishNewLand();
    }

    void FinishNewBakery()
    {
        ClickAndWait(MainScreen.Instance!.ShopButton.Rect);
        App.Click(((ShopScreen)Top).Offers.Single(offer => offer.PlayerData.name == "bakery").BuyButton.Rect);
        App.Advance(2);
        var data = GlobalConfigs.Instance.entities.bakery.GetPerInstanceData(0);
        Pay(MainScreen.Instance!.EditTool.ApplyButton, data.shopCost);
        var bakery = Scene.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>().Single();
        FinishWithDiamonds(bakery, data.finishBuildingReward);
        Assert.True(bakery.IsBuilt);
    }

    void FinishNewHouse()
    {
        var level = House.levelData;
        TapAndWait(House);
        Pay(((CityBuildingScreen)Top).ApplyButton, level.cost);
        FinishWithDiamonds(House, [ItemStack.Population(level.population), ItemStack.Prosperity(level.prosperity), .. level.reward]);
        Assert.Equal(1, House.clientLevel);
    }

    void FinishNewLand()
    {
        var land = Scene.PlayerMap.GetExpansion(Land)!;
        TapAndWait(land);
        Pay(((BuySomethingScreen)Top).BuyButton, land.Requirements!.cost);
        FinishWithDiamonds(land);
        Assert.True(CanBuildOnLand);
    }

    /// <summary>Clicks a button, and checks that the player pays exactly this price.</summary>
    void Pay(BlockButton button, params ItemStack[] price) => StartedGame.Exchange(() =>
    {
        App.Click(button.Rect);
        App.Advance(2);
    }, price, reward: []);

    /// <summary>Ends the waiting time of a construction site or of land that is being cleared, completes it, and checks the reward.</summary>
    void FinishWithDiamonds(EntityBehaviour site, params ItemStack[] reward)
    {
        TapAndWait(site);
        Pay(site.ui.GetEntityTooltip<SpeedupTooltip>()!.Button, ItemStack.Cash(((ISpeedable)site).GetSpeedupCost()));
        // The countdown above the site has changed into a sign for completing the construction.
        Assert.NotNull(site.ui.GetEntityTooltip<BuildEntityTooltip>()?.Object.GetBelow<Pin>());
        StartedGame.Exchange(() =>
        {
            site.Tap();
            App.Advance(4);
        }, price: [], reward);
    }

    void TryToBuyLand()
    {
        App.Click(GetVisibleCorner());
        App.Advance(1);
        ClickAndWait(((BuySomethingScreen)Top).BuyButton.Rect);
    }

    void BuildHouse()
    {
        TapAndWait(House);
        ClickAndWait(((CityBuildingScreen)Top).ApplyButton.Rect);
        Game.GoTo(House.profileSlot.stepTime + Duration.Minutes(1));
        App.Advance(1);
        App.Click(House.ui.GetEntityTooltip<BuildEntityTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        App.Advance(4);
    }

    /// <summary>Returns the screen position of a corner of the land that is visible when the game starts.</summary>
    static Vector2 GetVisibleCorner() =>
        WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(new(LandCells.x + .5f, LandCells.y + .5f)));

    /// <summary>Returns the trees, stones and logs on the land.</summary>
    static IEnumerable<SceneObject> GetObstacles() => TerrainWorldComponent.Get()!.Object.GetBelow<ObstaclesWorldComponent>()!.Children
        .Where(thing => LandCells.ToFloatRect().Contains(FieldSpace.FromWorld(thing.WorldPosition)));

    /// <summary>Returns larger things on the land, such as the cart.</summary>
    static IEnumerable<ObstacleBehaviour> GetLandmarks() =>
        Scene.PlayerMap.Object.AllBelow<ObstacleBehaviour>().ToArray().Where(thing => Scene.PlayerMap.GetExpansion(thing.position)?.Id == Land);
}
