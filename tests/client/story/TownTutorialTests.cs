using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests tutorials about the town and its trade. The player does what they show.</summary>
public sealed class TownTutorialTests : GameTests
{
    static GameScenePlayerCity City => WorldController.Instance!.Home!.PlayerCity;

    [Fact]
    public void TutorialsBuildAHouseAndAFieldAndUpgradeAHouse()
    {
        int fields = Map.GetEntities(GlobalConfigs.Instance.entities.field.itemId).Count;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 4);
        PlayTutorial(TutorialId.PopulationAndField, ShowWhatIsNew);
        Assert.Equal(1, CityBuildingUpgradeTutorial.House!.clientLevel);
        Assert.Equal(fields + 1, Map.GetEntities(GlobalConfigs.Instance.entities.field.itemId).Count);

        // A player who has already bought a field isn't sent to buy another one, and the camera stays where it is.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, people: 100);
        Assert.True(ShopData.Instance.IsOnSale(GlobalConfigs.Instance.entities.field));
        new ForgetTutorial { id = TutorialId.PopulationAndField }.Run();
        WorldController.Instance!.CameraController.SetCameraSize(3);
        App.Await(PopulationAndFieldTutorial.Start());
        App.Until(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.PopulationAndField));
        Assert.Equal(fields + 1, Map.GetEntities(GlobalConfigs.Instance.entities.field.itemId).Count);
        Assert.Equal(3, WorldController.Instance.CameraController.Size);

        Game.RestartLater(Duration.Zero, wallet => wallet.level = 5, build: city => city.slots[FindHouse("kettleCafe").sceneId]!.BuildInitial(1));
        PlayTutorial(TutorialId.CityBuildingUpgrade, ShowWhatIsNew);
        Assert.True(CityBuildingUpgradeTutorial.House!.upgradeInProgress);
    }

    [Fact]
    public void TutorialsBuildASignAndLeadToTheFirstDistrict()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 7;
            wallet.currency[CurrencyType.Money].Award(500, info: null);
        }, people: 100);
        PlayTutorial(TutorialId.BuildDecor, ShowWhatIsNew);
        Assert.True(City.GetSlots<CityDecorationBehaviour>().First().IsBuilt);

        PlayTutorial(TutorialId.BuyDistrict, PlayerCity.InstanceReadonly.NotifyChanges);
        Assert.IsType<UnlockDistrictScreen>(ScreenController.Instance.Peek());
    }

    /// <summary>The tutorial starts when the first district can be unlocked, but not when the second one can.</summary>
    [Fact]
    public void NewLevelStartsTheTutorialAboutTheFirstDistrict()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 6, people: 100);
        new FinishTutorials { except = TutorialId.BuyDistrict }.Run();
        new ChangeInventory { stacks = [ItemStack.Experience(GlobalConfigs.Instance.levels[6].needExp - Inventory.InstanceReadonly.experience)] }.Run();
        new TutorialPlayer(App).PlayUntil(() => ScreenController.Instance.Peek() is UnlockDistrictScreen);
        Assert.Equal(7, Inventory.InstanceReadonly.level);

        RestartAtLevel(level: 14, district: 1);
        new ForgetTutorial { id = TutorialId.BuyDistrict }.Run();
        PlayerCity.InstanceReadonly.NotifyChanges();
        App.Advance(2);
        Assert.True(City.GetDistrict(2)!.CanOpen);
        Assert.False(TutorialSystem.active);
    }

    /// <summary>A screen opens just after the tutorial has started. It would cover what the tutorial shows, and the player couldn't close it.</summary>
    [Fact]
    public void ScreenThatOpensDuringATutorialDoesntBlockIt()
    {
        RestartAtLevel(level: 14, district: 1);
        BuyDistrictTutorial.StartTutorialUnlockNextDistrict().Forget();
        App.Advance(.3f);
        ScreenController.Instance.Show<AdvertisementConfirmScreen, AdvertisementDataBase>(GlobalConfigs.Instance.hudAdvertisement!).Forget();
        App.Advance(3);
        Assert.True(TutorialSystem.active);
        new TutorialPlayer(App).PlayUntil(() => ScreenController.Instance.Peek() is UnlockDistrictScreen, most: 10);
    }

    [Fact]
    public void DecorationTutorialPaysForTheSignEvenAfterAWait()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 7);
        PlayTutorial(TutorialId.BuildDecor, () =>
        {
            TutorialSystem.Start(async () => await TutorialSteps.AnyTap()).Forget();
            BuildDecorTutorial.TryStart().Forget();
            new SpendMoney().Run();
            App.Advance(1);
            App.Click(new Vector2(200, 300));
        });
        Assert.True(City.GetSlots<CityDecorationBehaviour>().First().IsBuilt);
    }

    /// <summary>The tutorial starts while a tooltip shows a price. The next click must continue the tutorial, not just close the tooltip.</summary>
    [Fact]
    public void OpenOfferDoesntTakeTheClicksOfATutorial()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 7;
            wallet.currency[CurrencyType.Money].Award(500, info: null);
        }, people: 100);
        City.GetSlots<CityDecorationBehaviour>()
            .First(decor => decor is { Interactable: true, IsBuilt: false } && decor.slotData != GlobalConfigs.Instance.slots.loveCitySign)
            .Tap();
        App.Until(() => WorldController.Instance!.CurrentScene!.WorldToolActive);
        App.Advance(1);
        PlayTutorial(TutorialId.BuildDecor, ShowWhatIsNew);
    }

    [Fact]
    public void TutorialShowsWhereAnyBuildingIs()
    {
        // If the building is in a locked district, the tutorial leads to the district.
        new TutorialPlayer(App).PlayToEnd(ShowEntityTutorial.Start(City.GetSlot<PortEntityBehaviour>()));
        Assert.IsType<UnlockDistrictScreen>(ScreenController.Instance.Peek());

        // The player has no bakery, so the tutorial leads to one in the shop. It ends while the player is placing the bakery, before the payment.
        int money = Inventory.InstanceReadonly.money;
        new TutorialPlayer(App).PlayToEnd(ShowEntityTutorial.Start(GlobalConfigs.Instance.entities.bakery));
        Assert.Equal("bakery", MainScreen.Instance!.EditTool.PlayerEntity?.Data.name);
        Assert.Equal(money, Inventory.InstanceReadonly.money);
        Assert.True(MainScreen.Instance!.StopEdit());

        // The click that ends the tutorial also opens the panel of the cowshed.
        new TutorialPlayer(App).PlayToEnd(ShowEntityTutorial.Start(GlobalConfigs.Instance.entities.cowshed));
        Assert.IsType<AnimalsScreen>(ScreenController.Instance.Peek());
    }

    /// <summary>The tutorial leads to a finished house that only waits for a click. If there is none, it leads to a house that can be upgraded.</summary>
    [Fact]
    public void TutorialAboutCitizensLeadsToAFinishedHouse()
    {
        RestartAtLevel(level: 6, district: 0, "lilyHouse");
        var ray = FindHouse("rayHouse");
        App.Await(ray.Upgrade());
        Game.RestartLater(Duration.Hours(2));
        int people = PlayerCity.InstanceReadonly.population;
        new TutorialPlayer(App).PlayToEnd(TutorialSystem.Start(PopulationLimitScreen.PopulationTutorial));
        App.Until(() => PlayerCity.InstanceReadonly.population > people);
        Assert.Equal(1, FindHouse("rayHouse").clientLevel);
        App.Until(() => !DropSystem.Active);

        new TutorialPlayer(App).PlayToEnd(TutorialSystem.Start(PopulationLimitScreen.PopulationTutorial));
        App.Until(() => ScreenController.Instance.Peek() is CityBuildingScreen);
    }

    [Fact]
    public void HarbourTutorialGivesMaterials()
    {
        RestartAtLevel(level: 8, district: 1);
        int materials = CountMaterials();
        PlayTutorial(TutorialId.Cargoport, () => City.GetSlot<PortEntityBehaviour>()!.Tap());
        Assert.True(CountMaterials() > materials);
    }

    /// <summary>The harbour's tutorial can start when the player begins to build the school, while the bank is still open.</summary>
    [Fact]
    public void HarbourTutorialClosesTheBank()
    {
        RestartAtLevel(level: 8, district: 1);
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Money));
        PlayTutorial(TutorialId.Cargoport, () => CargoportTutorial.Start().Forget());
    }

    /// <summary>The game logs in again before every click, as it does after being minimised for a while. The tutorials must continue after that.</summary>
    [Fact]
    public void TutorialsSendAPlaneAndBuyAnother()
    {
        RestartAtLevel(level: 14, district: 1);
        RestartAtLevel(level: 14, district: 1, "hydroplanePier");
        new TutorialPlayer(App) { BeforeAction = () => App.Await(Connection.Reconnect()) }.PlayTutorial(TutorialId.Hydroplane, ShowWhatIsNew);
        Assert.True(Hydroplanes.InstanceReadonly.planes![0]!.IsFinishFly);
        Assert.IsType<ChestScreenHydro>(ScreenController.Instance.Peek());

        Unload();
        // The plane's next flight takes more than an hour, so the test skips half a day.
        PlayTutorial(TutorialId.HydroplaneBuyPlane, () =>
        {
            Fly();
            Game.RestartLater(Duration.Hours(12));
            City.GetSlot<HydroplanEntityBehaviour>()!.Tap();
            Click<HydroplanScreen>(pier => pier.Planes.First().ActionButton!);
            Unload();
        });
        Assert.IsType<HydroplanScreen>(ScreenController.Instance.Peek());
    }

    [Fact]
    public void TutorialsExplainTheMarketAndTheOrderBoard()
    {
        RestartAtLevel(level: 6, district: 0, "market", "rayHouse");
        PlayTutorial(TutorialId.Market, () => City.GetSlot<MarketEntityBehaviour>()!.Tap());
        App.Await(ScreenController.Instance.CloseAllScreens());
        // The tutorial doesn't start if the board was opened for a certain order.
        new FinishTutorials { except = TutorialId.Orderboard }.Run();
        App.Await(ScreenController.Screen<OrderBoardScreen>().Show(Orderboard.InstanceReadonly.orders[1]!));
        App.Advance(1);
        Assert.False(TutorialSystem.active);
        App.Await(ScreenController.Instance.CloseAllScreens());
        PlayTutorial(TutorialId.Orderboard, () => City.GetSlot<OrderboardEntityBehaviour>()!.Tap());
        App.Await(ScreenController.Instance.CloseAllScreens());

        // This tutorial explains how to remove an order. The board creates a special order for it.
        new FinishTutorials { except = TutorialId.OrderboardDeleteMeOrder }.Run();
        new Orderboard.RemoveOrderRequest { orderId = 0 }.Run();
        Game.RestartLater(Duration.Hours(2));
        PlayTutorial(TutorialId.OrderboardDeleteMeOrder, () => City.GetSlot<OrderboardEntityBehaviour>()!.Tap());
        Assert.DoesNotContain(Orderboard.InstanceReadonly.orders, order => order?.type == OrderBoardGeneratorType.DeleteMe);
    }

    /// <summary>The tutorial must neither spend the player's compasses nor lose the progress of the bureau's orders.</summary>
    [Fact]
    public void BureauTutorialGivesTheFirstDecorationForFree()
    {
        RestartAtLevel(level: 16, district: 2);
        RestartAtLevel(level: 16, district: 2, "bureau", "bureauDesk");
        var compasses = ItemStack.SpecialItem(ArchitectureBureauData.Instance.silverCompass, 6);
        new ChangeInventory { stacks = [compasses, .. ArchitectureBureau.InstanceReadonly.order!.required] }.Run();
        App.Await(new ArchitectureBureau.CompleteOrder().WaitForServerApprove());
        PlayTutorial(TutorialId.ArchitectureBureau, () => City.GetSlot<ArchitectureBureauEntityBehaviour>()!.Tap());
        var desk = Assert.IsType<BureauOrderScreen>(ScreenController.Instance.Peek());
        App.Advance(1);
        Assert.InRange(desk.ProgressView.Object.GetBelow<Kit.Bar>()!.Value, .01f, .99f);
        var built = City.GetSlots<SurpriseDecorBehaviour>().Single(decor => decor.profileSlot.IsBuilt);
        Assert.Same(ArchitectureBureauData.Instance.tutorialDecorReward, built.slotData);
        Assert.Equal((6, 1), (Inventory.InstanceReadonly.Count(compasses), ArchitectureBureau.InstanceReadonly.completed));

        App.Await(ScreenController.Instance.CloseAllScreens());
        // Without the bureau's screen, the tutorial is aborted after the award, and doesn't start again. PlayTutorial resets it for the next duplicate.
        new FinishTutorials { except = TutorialId.DuplicateSurpriseDecor }.Run();
        OpenDuplicate();
        App.ExpectErrors(() =>
        {
            new TutorialPlayer(App).PlayUntil(() => Top is not ArchitectureBureauAwardScreen);
            App.Advance(1);
        });
        Assert.False(TutorialSystem.active);
        PlayTutorial(TutorialId.DuplicateSurpriseDecor, () =>
        {
            App.Await(ScreenController.Instance.Show<ArchitectureBureauScreen>());
            OpenDuplicate();
        });

        void OpenDuplicate()
        {
            var (bureau, decoration) = (ArchitectureBureauData.Instance, built.slotData);
            var compasses = new FakeStack(ItemStack.SpecialItem(bureau.silverCompass, 2)).Fly();
            GameSceneBureau.OpenSurpriseDecorChest(new(bureau.chests[0], decoration, duplicate: true, compasses), below: null).Forget();
            App.Advance(1);
            App.Click(new Vector2(640, 360));
        }
    }

    /// <summary>The player already has the decoration that the tutorial would give.</summary>
    [Fact]
    public void BureauTutorialLeadsToTheDeskIfTheFirstDecorationIsBuilt()
    {
        RestartAtLevel(level: 16, district: 2);
        RestartAtLevel(level: 16, district: 2, "bureau", "bureauDesk");
        var chest = ArchitectureBureauData.Instance.chests[0];
        new ChangeInventory { stacks = [chest.cost] }.Run();
        App.Await(new PlayerCity.BuyBureauChest { chest = chest }.WaitForServerApprove());
        PlayTutorial(TutorialId.ArchitectureBureau, ShowWhatIsNew);
        Assert.IsType<BureauOrderScreen>(ScreenController.Instance.Peek());
    }

    [Fact]
    public void ChestHasItsPriceAgainAfterASkippedTutorial()
    {
        RestartAtLevel(level: 16, district: 2);
        RestartAtLevel(level: 16, district: 2, "bureau", "bureauDesk");
        new FinishTutorials { except = TutorialId.ArchitectureBureau }.Run();
        ShowWhatIsNew();
        BureauItemView? first = null;
        new TutorialPlayer(App).PlayUntil(() =>
            (first = ScreenController.Instance.GetTopScreen<ArchitectureBureauScreen>()?.ChestCards.First()) is { IsFree: true });
        TutorialSystem.Skip();
        App.Until(() => !TutorialSystem.active);
        Assert.False(first!.IsFree);
    }

    /// <summary>The player gets a skin with a new level, and a tutorial applies it. Some skins also give coins.</summary>
    /// <param name="level">The player's level before the new one.</param>
    /// <param name="group">The index of the skin's group.</param>
    /// <param name="present">The number of coins that the skin gives.</param>
    [Theory]
    [InlineData(11, 0, 0)]
    [InlineData(11, 0, 150)]
    [InlineData(15, 1, 0)]
    public void TutorialAppliesANewSkin(int level, int group, int present)
    {
        var skin = City.GetSlot<OrderboardEntityBehaviour>()!.slotData.skinGroups[group].skins[0];
        (skin.hasReward, skin.rewardInfo) =
            (present > 0, new() { item = ItemStack.Money(present), nextItemDuration = Duration.Hours(12), availableDuration = Duration.Hours(48) });
        try
        {
            Game.RestartLater(Duration.Zero, wallet => (wallet.level, wallet.experience) = (level, GlobalConfigs.Instance.levels[level].needExp));
            var player = new TutorialPlayer(App);
            player.PlayUntil(() => TutorialSystem.active);
            int money = Inventory.InstanceReadonly.money;
            player.PlayUntil(() => !TutorialSystem.active);
            var board = City.GetSlot<OrderboardEntityBehaviour>()!;
            Assert.Same(skin, board.profileSlot.GetSkinData(group));
            Assert.False(GameSceneSkins.CanStartTutorial(skin, board));
            Assert.Equal(money + present, Inventory.InstanceReadonly.money);
        }
        finally
        {
            skin.hasReward = false;
        }
    }

    [Fact]
    public void TutorialsApplyTwoNewSkinsOneAfterTheOther()
    {
        RestartAtLevel(level: 8, district: 1);
        var port = City.GetSlot<PortEntityBehaviour>()!;
        var ships = port.slotData.skinGroups[0].skins;

        App.Await(new QuestPlayer.GiveStacks { stacks = [.. ships.Select(ship => ItemStack.CitySlotSkin(ship, 1))] }.WaitForServerApprove());
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active && !ships.Any(ship => GameSceneSkins.CanStartTutorial(ship, port)));

        Assert.Same(ships[1], port.profileSlot.GetSkinData(0));
    }

    /// <summary>A click on a building that is being upgraded doesn't lead to its skins, so the tutorial must wait.</summary>
    [Fact]
    public void SkinTutorialWaitsForTheEndOfAnUpgrade()
    {
        RestartAtLevel(level: 8, district: 0, "lilyHouse");
        var house = FindHouse("lilyHouse");
        new ChangeInventory { stacks = house.levelData.cost }.Run();
        App.Await(house.Upgrade());
        new ChangeInventory { stacks = [ItemStack.CitySlotSkin(house.slotData.SlotSkins.First(), 1)] }.Run();
        ShowWhatIsNew();
        App.Advance(2);
        Assert.False(TutorialSystem.active);

        Game.GoTo(house.profileSlot.stepTime);
        App.Await(house.Upgrade());
        new TutorialPlayer(App).PlayUntil(() => ScreenController.Instance.Peek() is SkinScreen);
    }

    [Fact]
    public void SkinTutorialCanBeDeclined()
    {
        Game.RestartLater(Duration.Zero, wallet => (wallet.level, wallet.experience) = (11, 1200));
        new TutorialPlayer(App).PlayUntil(() => TutorialSystem.currentStep != null);
        App.Click(TutorialBehaviour.Instance.Object.GetBelow<Kit.BlockButton>()!.Rect);
        App.Advance(2);
        Assert.False(TutorialSystem.active);
    }

    /// <summary>Sends a plane to the nearest island.</summary>
    void Fly()
    {
        Click<HydroplanScreen>(pier => pier.Islands[0].SelectButton!);
        Click<IslandInfoScreen>(island => island.FlyButton);
    }

    /// <summary>Collects the cargo of a plane with one sweep.</summary>
    void Unload()
    {
        App.Until(() => ScreenController.Instance.Peek() is ChestScreenHydro { active: true });
        App.Advance(1);
        App.Click(new Vector2(640, 360));
        App.Advance(1);
        var chest = (ChestScreenHydro)ScreenController.Instance.Peek()!;
        App.Drag(20, App.Center(chest.Awards[0].Rect), App.Center(chest.Awards[^1].Rect));
        App.Until(() => ScreenController.Instance.Peek() is HydroplanScreen { active: true });
    }

    void Click<T>(Func<T, UIComponent> button) where T : UIScreen
    {
        App.Until(() => ScreenController.Instance.Peek() is T { active: true });
        App.Advance(1);
        App.Click(button((T)ScreenController.Instance.Peek()!).Rect);
    }

    static CityBuildingBehaviour FindHouse(string lot) => City.GetSlots<CityBuildingBehaviour>().Single(building => building.sceneSlot.name == lot);

    static GameScenePlayerMap Map => WorldController.Instance!.Home!.PlayerMap;

    static void ShowWhatIsNew() => AutoScreenSystem.TryShowScreens().Forget();

    void PlayTutorial(TutorialId id, Action begin) => new TutorialPlayer(App).PlayTutorial(id, begin);

    static int CountMaterials() =>
        GameData.All<ItemData>().Where(item => item.category == ItemData.Category.Materials).Sum(item => Inventory.InstanceReadonly.Count(item));

    /// <summary>Restarts the game with a larger town.</summary>
    /// <param name="level">The player's level.</param>
    /// <param name="district">The id of the last unlocked district.</param>
    /// <param name="built">The names of the lots that have a building.</param>
    void RestartAtLevel(int level, int district, params string[] built) =>
        Game.RestartLater(Duration.Zero, wallet => wallet.level = level, people: 100, build: city =>
        {
            city.lastDistrict = district;
            foreach (string lot in built)
                city.slots[FindHouse(lot).sceneId]!.BuildInitial(1);
        });

    public sealed class SpendMoney : Module<Inventory>.Request
    {
        protected override void Process(Inventory module) =>
            module.Spend([ItemStack.Money(module.money)], new TransactionInfo(TransactionSource.TutorialAddResource));
    }
}
