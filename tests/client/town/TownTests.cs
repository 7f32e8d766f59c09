using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the first things that a new player does: buying, baking, completing orders and reaching a new level.</summary>
public sealed class TownTests : GameTests
{
    static HomeScene Scene => WorldController.Instance!.Home!;

    [Fact]
    public void BakeryIsBoughtBuiltAndBakes()
    {
        var bakery = Game.BuildBakery();
        App.Click(((FactoryScreen)Top).MakeButton.Rect);
        Assert.Equal("bread", bakery.Recipes!.RecipeFromSlot(0)!.rewards[0].item!.name);

        Game.RestartLater(Duration.Minutes(5));
        App.Click(Scene.UI.Object.GetBelow<Pin>()!.Rect);
        App.Advance(1);
        var bread = Top.Object.AllBelow<Button>().ToArray().Last(IsGood);
        App.Click(bread.Rect);
        // Waits until the bread has reached the barn.
        App.Advance(2);
        Assert.Equal(1, Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.bread));
    }

    [Fact]
    public void FinishedBreadAppearsOnTheShelfOfTheOpenPanelAndAboveTheBakery()
    {
        var bakery = Game.BuildBakery();
        App.Click(((FactoryScreen)Top).MakeButton.Rect);
        App.Advance(1);
        Assert.DoesNotContain(Top.Object.AllBelow<Button>().ToArray(), IsGood);
        Assert.Null(bakery.ui.GetEntityTooltip<Pin>());
        Game.Pass(Duration.Minutes(4));
        App.Advance(2);
        Assert.Contains(Top.Object.AllBelow<Button>().ToArray(), IsGood);
        Assert.Equal("bread", bakery.ui.GetEntityTooltip<Pin>()?.Icon);
    }

    /// <summary>The farmhouse could also be upgraded, but the player has no planks for that.</summary>
    [Fact]
    public void TutorialAboutCitizensLeadsToAnAffordableHouse()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6, people: 100);
        new TutorialPlayer(App).PlayToEnd(TutorialSystem.Start(PopulationLimitScreen.PopulationTutorial));
        App.Until(() => Top is CityBuildingScreen { entity.CanPay: true });
    }

    /// <summary>The town can't raise the player's level, so the button then only closes the screen. Otherwise, it leads to a house.</summary>
    [Fact]
    public void ButtonAboutMissingPeopleFollowsTheLatestRequirement()
    {
        Requirement people = Requirement.Population(10_000)!, level = Requirement.Level(60, CompareType.GreaterOrEqual)!;
        App.Await(ScreenController.Screen<PopulationLimitScreen>().Show(people));
        var screen = App.Await(ScreenController.Screen<PopulationLimitScreen>().Show(level));
        App.Advance(1);
        App.Click(screen.ShowButton.Rect);
        App.Advance(1);
        Assert.Equal((true, false), (Top is MainScreen, TutorialSystem.active));

        screen = App.Await(ScreenController.Screen<PopulationLimitScreen>().Show(people));
        App.Advance(1);
        App.Click(screen.ShowButton.Rect);
        App.Until(() => TutorialSystem.active && Top is MainScreen);
    }

    [Fact]
    public void PurchaseCanBeCancelledBeforeTheBuildingIsPlaced()
    {
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        // A click on the picture has the same effect as a click on the price.
        App.Click(((ShopScreen)Top).Offers.First().Rect);
        App.Advance(1);
        Assert.NotNull(MainScreen.Instance!.EditTool.PlayerEntity);
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.True(MainScreen.Instance!.InState(MainScreen.StateType.Default));
        Assert.Equal(60 * 5, Inventory.InstanceReadonly.money);
    }

    [Fact]
    public void DoubleClickSpeedsUpOnlyOneProduct()
    {
        Game.BuildBakery();
        App.Click(((FactoryScreen)Top).MakeButton.Rect);
        App.Click(((FactoryScreen)Top).MakeButton.Rect);
        App.Advance(1);
        int cash = Inventory.InstanceReadonly.cash;
        var speedup = ((FactoryScreen)Top).Machine.SpeedupButton.Rect;
        App.Click(speedup);
        App.Click(App.Center(speedup));
        App.Advance(1);
        Assert.Equal(1, Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.bread));
        Assert.Equal(cash - 1, Inventory.InstanceReadonly.cash);
    }

    [Fact]
    public void CompletedOrderGivesTheNextLevel()
    {
        // The player lacks so little experience that one order is enough for the next level.
        Game.RestartLater(Duration.Zero, wallet => wallet.experience = 29);
        int money = Inventory.InstanceReadonly.money;
        App.Click(Scene.PlayerCity.GetSlot<OrderboardEntityBehaviour>()!.ui.GetEntityTooltip<OrderboardTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        App.Advance(1);
        var order = Orderboard.InstanceReadonly.orders.First(order => order!.CanComplete)!;
        StartedGame.Exchange(() =>
        {
            App.Click(((OrderBoardScreen)Top).CollectButton.Rect);
            App.Advance(.3f);
        }, price: order.required, reward: order.AwardWithPerks);
        // The counter includes the reward only after it has arrived.
        Assert.Equal(money, FakeInventory.Money);
        App.Until(() => Top is LevelUpScreen);
        App.Advance(1);
        Assert.IsType<LevelUpScreen>(Top);
        Assert.Equal(2, Inventory.InstanceReadonly.level);
        // The first click opens the gift, and the second one collects it.
        money = FakeInventory.Money;
        App.Click(((LevelUpScreen)Top).ContinueButton.Rect);
        App.Advance(1);
        Assert.IsType<LevelUpScreen>(Top);
        App.Click(((LevelUpScreen)Top).ContinueButton.Rect);
        App.Advance(4);
        Assert.IsType<MainScreen>(Top);
        Assert.True(FakeInventory.Money > money);
        Assert.Equal((Inventory.InstanceReadonly.money, Inventory.InstanceReadonly.cash), (FakeInventory.Money, FakeInventory.Cash));

        // The next order can be delivered as soon as the scooter is back.
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show());
        App.Advance(1);
        Assert.False(((OrderBoardScreen)Top).CollectButton.Interactable);
        Game.GoTo(Orderboard.InstanceReadonly.collectTime);
        App.Advance(2);
        Assert.True(((OrderBoardScreen)Top).CollectButton.Interactable);
    }

    [Fact]
    public void HouseBringsCitizensAndCitizensUnlockLand()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 4;
            wallet.currency[CurrencyType.Money].Award(500, info: null);
            wallet.SetItems(2, "plank");
        });
        // Too few people live in the town for the first piece of land, so its offer explains where to find more.
        var land = (ExpansionId)4;
        App.Click(OnLand(land));
        App.Advance(1);
        App.Click(((BuySomethingScreen)Top).BuyButton.Rect);
        App.Advance(1);
        Assert.IsType<PopulationLimitScreen>(Top);
        App.Await(ScreenController.Instance.CloseAllScreens());

        int people = PlayerCity.InstanceReadonly.population;
        var house = Scene.PlayerCity.GetSlot<CityBuildingBehaviour>("lilyHouse");
        house.Tap();
        App.Advance(1);
        App.Click(((CityBuildingScreen)Top).ApplyButton.Rect);
        App.Advance(1);
        Game.GoTo(house.profileSlot.stepTime + Duration.Minutes(1));
        App.Advance(1);
        App.Click(house.ui.GetEntityTooltip<BuildEntityTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        App.Advance(4);
        Assert.Equal(people + 8, PlayerCity.InstanceReadonly.population);

        Assert.NotEmpty(Obstacles(land));
        // An old cart stands on this land. It must disappear as soon as the player has bought the land.
        Assert.Single(Landmarks(land));
        App.Click(OnLand(land));
        App.Advance(1);
        App.Click(((BuySomethingScreen)Top).BuyButton.Rect);
        App.Advance(1);
        Assert.Equal(Expansions.UnlockState.InProgress, Expansions.InstanceReadonly.GetState(land));
        Assert.Empty(Obstacles(land));
        Assert.Empty(Landmarks(land));
        Game.GoTo(Expansions.InstanceReadonly.GetUnlockTimer(land));
        App.Advance(1);
        Assert.False(CanBuildOn(land));
        App.Click(OnLand(land));
        Assert.Equal(Expansions.UnlockState.Unlocked, Expansions.InstanceReadonly.GetState(land));
        Assert.True(CanBuildOn(land), "The land is open, but its cells can't be built on");
    }

    /// <summary>The player skips each wait with diamonds, and then completes the construction with a click.</summary>
    [Fact]
    public void DiamondsFinishBuildingsAndLandWithoutARestart()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            wallet.currency[CurrencyType.Money].Award(5000, info: null);
            wallet.currency[CurrencyType.Cash].Award(500, info: null);
            wallet.SetItems(9, "plank", "brick");
        }, people: 100);
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        App.Click(((ShopScreen)Top).Offers.Single(offer => offer.PlayerData.name == "bakery").BuyButton.Rect);
        App.Advance(2);
        Pay(() => App.Click(MainScreen.Instance!.EditTool.ApplyButton.Rect), GlobalConfigs.Instance.entities.bakery.GetPerInstanceData(0).shopCost);
        var bakery = Scene.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>().Single();
        Finish(bakery, bakery.Data.GetPerInstanceData(0).finishBuildingReward);
        Assert.True(bakery.IsBuilt);

        var house = Scene.PlayerCity.GetSlot<CityBuildingBehaviour>("lilyHouse");
        var level = house.levelData;
        house.Tap();
        App.Advance(1);
        Pay(() => App.Click(((CityBuildingScreen)Top).ApplyButton.Rect), level.cost);
        Finish(house, [ItemStack.Population(level.population), ItemStack.Prosperity(level.prosperity), .. level.reward]);
        Assert.Equal(1, house.clientLevel);

        var land = Scene.PlayerMap.GetExpansion((ExpansionId)4)!;
        land.Tap();
        App.Advance(1);
        Pay(() => App.Click(((BuySomethingScreen)Top).BuyButton.Rect), land.Requirements!.cost);
        Finish(land);
        Assert.True(CanBuildOn(land.Id), "The land is open, but its cells can't be built on");

        void Pay(Action click, params ItemStack[] price) => StartedGame.Exchange(() =>
        {
            click();
            App.Advance(2);
        }, price, reward: []);

        void Finish(EntityBehaviour site, params ItemStack[] reward)
        {
            site.Tap();
            App.Advance(1);
            Pay(() => App.Click(site.ui.GetEntityTooltip<SpeedupTooltip>()!.Button.Rect), ItemStack.Cash(((ISpeedable)site).GetSpeedupCost()));
            // The countdown above the site has changed into a sign for completing the construction.
            Assert.NotNull(site.ui.GetEntityTooltip<BuildEntityTooltip>()?.Object.GetBelow<Pin>());
            StartedGame.Exchange(() =>
            {
                site.Tap();
                App.Advance(4);
            }, price: [], reward);
        }
    }

    [Fact]
    public void ShopCounterIncludesWhatNewCitizensUnlockUntilThePlayerHasSeenIt()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 5);
        var offers = MainScreen.Instance!.ShopButton.Object.GetBelow<NotifyCounter>()!;
        int before = offers.Count;
        App.Await(new RaisePopulation().WaitForServerApprove());
        Assert.Equal(before + 1, offers.Count);

        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        foreach (var tab in Top.Object.AllBelow<ShopTab>().ToArray())
        {
            App.Click(tab.Rect);
            App.Advance(.5f);
        }
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.Equal(0, offers.Count);
    }

    /// <summary>Raises the population to the number that unlocks the dairy.</summary>
    sealed class RaisePopulation : Module<PlayerCity>.Request
    {
        protected override void Process(PlayerCity city) => city.population = 20;
    }

    /// <summary>Returns the screen position of a corner of a piece of land. The corner is visible when the game starts.</summary>
    static Vector2 OnLand(ExpansionId id)
    {
        var area = GlobalConfigs.Instance.homeScene.expansions[(int)id].rect;
        return WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(new(area.x + .5f, area.y + .5f)));
    }

    static bool CanBuildOn(ExpansionId id) =>
        HomeSceneGrid.Get()!.CellTest(GlobalConfigs.Instance.homeScene.expansions[(int)id].rect, HomeSceneGrid.Flags.Free);

    /// <summary>Returns the trees, stones and logs on a piece of land.</summary>
    static IEnumerable<SceneObject> Obstacles(ExpansionId id) => TerrainWorldComponent.Get()!.Object.GetBelow<ObstaclesWorldComponent>()!.Children
        .Where(thing => GlobalConfigs.Instance.homeScene.expansions[(int)id].rect.ToFloatRect().Contains(FieldSpace.FromWorld(thing.WorldPosition)));

    static IEnumerable<ObstacleBehaviour> Landmarks(ExpansionId id) =>
        Scene.PlayerMap.Object.AllBelow<ObstacleBehaviour>().ToArray().Where(thing => Scene.PlayerMap.GetExpansion(thing.position)?.Id == id);

    /// <summary>Returns whether the button shows a finished product on the shelf of the factory.</summary>
    static bool IsGood(Button button) => button.Object.Get<Image>() != null;
}
