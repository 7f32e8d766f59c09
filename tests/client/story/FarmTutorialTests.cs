using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests tutorials about the farm and the first order. The player does what they show.</summary>
public sealed class FarmTutorialTests : GameTests
{
    static GameScenePlayerMap Map => WorldController.Instance!.Home!.PlayerMap;

    /// <summary>The game logs in again before every click, as it does after being minimised for a while. The tutorial must continue after that.</summary>
    [Fact]
    public void FeedMillTutorialMakesFeedFromWheat()
    {
        int feed = Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.feed);
        new TutorialPlayer(App) { BeforeAction = () => App.Await(Connection.Reconnect()) }
            .PlayTutorial(TutorialId.FeedMill, () => Get<ManufactureEntityBehaviour>().Tap());
        Assert.True(Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.feed) > feed);
    }

    /// <summary>The tutorial starts when the player closes the panel of the cows. If another panel opens instead, it waits for the next time.</summary>
    [Fact]
    public void FeedMillTutorialDoesntInterruptAnotherPanel()
    {
        new FinishTutorials { except = TutorialId.FeedMill }.Run();
        Get<AnimalsEntityBehaviour>().Tap();
        App.Advance(2);
        Get<FarmEntityBehaviour>().Tap();
        App.Advance(3);
        Assert.IsType<FarmScreen>(Top);
        Assert.False(TutorialSystem.active);
        App.Await(ScreenController.Instance.CloseAllScreens());
        Get<AnimalsEntityBehaviour>().Tap();
        App.Advance(2);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.FeedMill));
    }

    /// <summary>The player has reached a new level while the panel of the cows was open. The tutorial waits until the level's screen has closed.</summary>
    /// <param name="opensOrder">Whether the player closes the panel with a click on the sign of an order. The order board then opens below that screen.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void FeedMillTutorialStartsAfterANewLevelUnlessTheOrderBoardIsOpen(bool opensOrder)
    {
        new FinishTutorials { except = TutorialId.FeedMill }.Run();
        Get<AnimalsEntityBehaviour>().Tap();
        App.Advance(2);
        new ChangeInventory { stacks = [ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel)] }.Run();
        if (opensOrder)
            ClickOrderSign();
        else
            App.Press(Key.Escape);
        App.Until(() => Top is LevelUpScreen { Locked: false });
        App.Advance(1);
        while (Top is LevelUpScreen level)
        {
            App.Click(level.ContinueButton.Rect);
            App.Advance(2);
        }
        Assert.Equal((opensOrder, !opensOrder), (Top is OrderBoardScreen, TutorialSystem.IsTutorialActive(TutorialId.FeedMill)));
    }

    /// <summary>The tutorial starts between the press and the release of a click on a field, so the field's panel opens, too.</summary>
    [Fact]
    public void FeedMillTutorialAcceptsAClickOnTheMillBesideAnOpenPanel()
    {
        new FinishTutorials { except = TutorialId.FeedMill }.Run();
        Get<AnimalsEntityBehaviour>().Tap();
        App.Advance(2);
        App.Press(Key.Escape);
        App.Press(GetScreenPosition(Get<FarmEntityBehaviour>()));
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.FeedMill));
        App.Release();
        App.Until(() => TutorialSystem.currentStep?.trackLabel == "Tap FeedMill");
        App.Advance(1);
        Assert.IsType<FarmScreen>(Top);
        App.Click(GetScreenPosition(Get<ManufactureEntityBehaviour>()));
        App.Until(() => Top is ManufactureScreen);
    }

    [Fact]
    public void TutorialLeadsToAnotherCow()
    {
        var shed = GetShedWithRoom();
        int slotCount = shed.Recipes!.slotCount;
        PlayTutorial(TutorialId.BuyCows, shed.Tap);
        App.Click(((AnimalsScreen)Top).BuyTooltip.BuyButton.Rect);
        App.Advance(1);
        Assert.Equal(slotCount + 1, shed.Recipes!.slotCount);
    }

    /// <summary>A click on the land would close the panel of the cows. A click on the tutorial's text, on the panel or on a sign must not.</summary>
    [Theory]
    [InlineData("words"), InlineData("panel"), InlineData("sign")]
    public void ClickOnATutorialTextPanelOrSignOnlyContinues(string clicked)
    {
        new FinishTutorials { except = TutorialId.BuyCows }.Run();
        GetShedWithRoom().Tap();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.BuyCows));
        App.Advance(1);
        App.Click(App.Center(clicked switch
        {
            "words" => TutorialBehaviour.Instance.TextSkins[0].Object.GetBelow<Bubble>()!.Rect,
            "panel" => ((AnimalsScreen)Top).Animals.First().Rect,
            _ => GameScenePlayerCity.Get()!.GetSlot<CityBuildingBehaviour>("farmBarn").ui.Signs.First().GetBelow<Pin>()!.Rect,
        }));
        App.Advance(1);
        Assert.False(TutorialSystem.active);
        Assert.IsType<AnimalsScreen>(Top);
    }

    [Fact]
    public void AFullBarnIsExplained() =>
        PlayTutorial(TutorialId.InventoryFull, () => ScreenController.Screen<InventoryUpgradeScreen>().Show(LocationType.Farm).Forget());

    /// <summary>The screen about the full barn opens during the tutorial. The player can close it and continue.</summary>
    [Theory]
    [InlineData(TutorialId.TreeCollect)]
    [InlineData(TutorialId.FeedMill)]
    public void FullBarnDoesntBlockATutorial(TutorialId id)
    {
        Game.RestartLater(Duration.Hours(12), wallet =>
        {
            int more = wallet.storageLimit - wallet.storage;
            wallet.items[GlobalConfigs.Instance.items.wheat.itemId] += more;
            wallet.storage += more;
        });
        new FinishTutorials { except = id }.Run();
        if (id == TutorialId.FeedMill)
            Get<ManufactureEntityBehaviour>().Tap();
        else
            Get<TreeEntityBehaviour>().Tap();
        App.Until(() => TutorialSystem.IsTutorialActive(id));
        new TutorialPlayer(App).PlayUntil(() => ScreenController.Instance.Peek() is InventoryUpgradeScreen);
        App.Advance(1);
        App.Click(TutorialSteps.GetCross(ScreenController.Instance.Peek()!)!.Rect);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active, most: 15);
    }

    [Fact]
    public void TutorialsHarvestRestoreAndRemoveTrees()
    {
        Game.RestartLater(Duration.Hours(12));
        PlayTutorial(TutorialId.TreeCollect, () => Get<TreeEntityBehaviour>().Tap());
        Assert.False(Get<TreeEntityBehaviour>().Recipes!.Finished);

        new WitherTrees().Run();
        var price = Get<TreeEntityBehaviour>().Recipes!.data.restorePrice;
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            foreach (var stack in price)
            {
                wallet.items[stack.itemId] += stack.amount;
                wallet.storage += stack.amount;
            }
        });
        PlayTutorial(TutorialId.TreeRestore, () => Get<TreeEntityBehaviour>().Tap());
        Assert.False(Get<TreeEntityBehaviour>().Recipes!.IsDecayed);

        new WitherTrees().Run();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 3);
        PlayTutorial(TutorialId.TreeChop, () => AutoScreenSystem.TryShowScreens().Forget());
        Assert.Empty(Map.PlayerEntities.OfType<TreeEntityBehaviour>());
    }

    /// <summary>Restarts the game at level 12 and feeds all cows. Returns the cowshed, in which the player can buy another cow.</summary>
    AnimalsEntityBehaviour GetShedWithRoom()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        var shed = Get<AnimalsEntityBehaviour>();
        shed.Tap();
        App.Advance(1);
        App.Click(((AnimalsScreen)Top).Tools.First().Rect);
        App.Advance(1);
        App.Await(ScreenController.Instance.CloseAllScreens());
        return shed;
    }

    /// <summary>Moves the camera to a house whose resident has placed an order, and clicks the sign above it.</summary>
    void ClickOrderSign()
    {
        var house = GameScenePlayerCity.Get()!.GetSlots<CityBuildingBehaviour>().First(house => house.ui.GetEntityTooltip<OrderEntityTooltip>() != null);
        var camera = WorldController.Instance!.CameraController;
        camera.StopControl();
        camera.SetCameraPosition(house.Object.WorldPosition);
        App.Advance(.3f);
        App.Click(house.ui.GetEntityTooltip<OrderEntityTooltip>()!.Object.GetBelow<Pin>()!.Rect);
    }

    static Vector2 GetScreenPosition(EntityBehaviour entity) => WorldController.Instance!.WorldToScreenPos(entity.Object.WorldPosition);

    static T Get<T>() where T : PlayerEntityBehaviour => Map.PlayerEntities.OfType<T>().First();

    /// <summary>The order is already selected, so the button that completes it works.</summary>
    [Fact]
    public void FirstOrderCanBeCompletedWithoutSelectingIt()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(1, "bread", "milk"));
        new ForgetTutorial { id = TutorialId.FirstStartOrder }.Run();
        var tutorial = FirstStartTutorial.Start();
        var player = new TutorialPlayer(App);
        player.PlayUntil(() => TutorialSystem.currentStep?.trackLabel == "Select order");
        App.Click(App.Center(((OrderBoardScreen)Top).CollectButton.Rect));
        App.Frames(3);
        Assert.Equal(1, Orderboard.InstanceReadonly.completed);
        player.PlayToEnd(tutorial);
    }

    /// <summary>The player skips an earlier tutorial, then opens the order board and delivers the first order before the tutorial about it starts.</summary>
    [Fact]
    public void FirstOrderDeliveredAloneCompletesItsTutorial()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(1, "bread", "milk"));
        new ForgetTutorial { id = TutorialId.FirstStartField }.Run();
        new ForgetTutorial { id = TutorialId.FirstStartOrder }.Run();
        FirstStartTutorial.Start().Forget();
        new TutorialPlayer(App).PlayUntil(() => TutorialSystem.currentStep?.trackLabel == "Plant wheat");
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Until(() => !TutorialSystem.active);
        GameScenePlayerCity.Get()!.GetSlot<OrderboardEntityBehaviour>()!.Tap();
        App.Until(() => Top is OrderBoardScreen { Locked: false });
        App.Advance(1);
        App.Click(((OrderBoardScreen)Top).CollectButton.Rect);
        App.Until(() => Top is AwardsScreen);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.FirstStartOrder));
    }

    /// <summary>During the tutorial, Ted waits on his scooter, and his figure in the town is hidden. After the tutorial, he gets off and goes home.</summary>
    [Fact]
    public void TedAppearsOnlyOnceWhenTheFirstOrderIsSkipped()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(1, "bread", "milk"));
        var ted = GameSceneMovables.Get()!.GetEntity(GlobalConfigs.Instance.characters.ted)!;
        var delivery = GameSceneDelivery.Get()!;
        var home = ted.Object.WorldPosition;
        new ForgetTutorial { id = TutorialId.FirstStartOrder }.Run();
        var tutorial = FirstStartTutorial.Start();
        App.Until(() => TutorialSystem.currentStep?.trackLabel == "Open orderboard");
        App.Advance(1);
        Assert.Equal((false, 1), (ted.Object.Active, CountRiders()));
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Await(tutorial);
        Assert.Equal((true, 0), (ted.Object.Active, CountRiders()));
        App.Until(() => delivery.IsAtRest);
        Assert.Equal((true, home), (ted.Object.Active, ted.Object.WorldPosition));

        int CountRiders() => delivery.Vespa!.View!.FindPart("seat")!.Children.Count;
    }

    void PlayTutorial(TutorialId id, Action begin) => new TutorialPlayer(App).PlayTutorial(id, begin);

    public sealed class WitherTrees : Module<Recipes>.Request
    {
        protected override void Process(Recipes module)
        {
            foreach (var tree in module.buildings.Values.OfType<RecipeHostTree>())
                (tree.currentHarvest, tree.recipe) = (tree.data.totalHarvestingBeforeDecay, FileId.None);
        }
    }
}
