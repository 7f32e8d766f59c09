using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests how players unlock the districts of the town, and build on its lots.</summary>
public sealed class CityTests : GameTests
{
    static GameScenePlayerCity City => WorldController.Instance!.Home!.PlayerCity;

    [Fact]
    public void HouseIsBuiltAndItsResidentsAppear()
    {
        GetRich(level: 4);
        var house = City.GetSlot<CityBuildingBehaviour>("lilyHouse");
        house.Tap();
        App.Advance(1);
        App.Click(((CityBuildingScreen)Top).ApplyButton.Rect);
        App.Advance(1);
        Assert.True(house.upgradeInProgress);
        Assert.NotNull(house.ui.GetEntityTooltip<BuildEntityTooltip>());
        Assert.False(Smokes(house));
        Assert.Equal("Area (state 0)", Ground(house));
        // The streets load at the same time as the house. The ground around the house must still be at the same height as the streets.
        Assert.Equal(CityBuilder.GetBuilder()!.Object.WorldPosition.Y, house.Object.GetBelow<AreaBuilder>()!.Object.WorldPosition.Y);

        Game.RestartLater(Duration.Minutes(1));
        int residents = Residents;
        house = City.GetSlot<CityBuildingBehaviour>("lilyHouse");
        Assert.Equal([false], Gardens(house));
        Assert.Equal("Area (state 0)", Ground(house));
        App.Click(house.ui.GetEntityTooltip<BuildEntityTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        App.Advance(4);
        Assert.Equal((1, residents + 1), (house.clientLevel, Residents));
        Assert.True(Smokes(house));
        Assert.Equal([true], Gardens(house));
        Assert.Equal("Area (state 1)", Ground(house));
        // The player's level is high enough for the next upgrade, so the house has a sign for it.
        Assert.NotNull(house.ui.GetEntityTooltip<UpgradeCityBuildingTooltip>());
    }

    [Fact]
    public void BuildingScreenSellsWhatIsMissingOrLeadsToIt()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 30;
            wallet.currency[CurrencyType.Money].Award(50000, info: null);
            wallet.currency[CurrencyType.Cash].Award(500, info: null);
        }, build: city => city.slots[GameData.All<CitySlotInstanceData>().Single(lot => lot.name == "rayHouse").sceneId]!.BuildInitial(2));
        // Only planks are missing, and the player can buy those.
        var affordable = City.GetSlots<CityBuildingBehaviour>().First(building =>
            building is { Interactable: true, canUpgrade: true, Missing: null } && building.levelData.cost.Length > 1);
        affordable.Tap();
        App.Advance(1);
        App.Click(((CityBuildingScreen)Top).ApplyButton.Rect);
        App.Advance(1);
        App.Click(((NotEnoughResourcesPopup)Top).BuyButton.Rect);
        App.Advance(1);
        Assert.True(affordable.upgradeInProgress);

        // The town isn't prosperous enough for this building, and prosperity can't be bought. A tutorial shows how to raise it.
        var early = City.GetSlot<CityBuildingBehaviour>("rayHouse");
        early.Tap();
        App.Advance(1);
        App.Click(((CityBuildingScreen)Top).ShowButton.Rect);
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
        Assert.True(TutorialSystem.active);
        App.Click(new Vector2(640, 360));
        App.Advance(1);
        Assert.False(TutorialSystem.active);
    }

    [Fact]
    public void ClosingTheOfferOfANewBuildingCostsNothing()
    {
        GetRich(level: 5);
        var market = City.GetSlot<CityBuildingBehaviour>("market");
        StartedGame.Exchange(() =>
        {
            market.Tap();
            App.Advance(1);
            Assert.IsType<UnlockBuildingScreen>(Top).Close();
            App.Advance(1);
        }, price: [], reward: []);
        Assert.False(market.upgradeInProgress);
    }

    /// <summary>The panel of a building that the player can't build yet shows the price beside the heading. No building has a longer price.</summary>
    [Fact]
    public void LongPriceLeavesSpaceForTheRussianHeading()
    {
        Game.RestartLater(Duration.Zero, people: 500, build: city => city.lastDistrict = 3);
        Locale.SetLocale(GlobalConfigs.Instance.GetLocale("Rus")!);
        App.Await(ScreenController.Screen<CityBuildingScreen>().Show(City.GetSlot<CityBuildingBehaviour>("winterGarden")));
        App.Advance(1);
        var heading = Top.Object.AllBelow<Label>().ToArray().Single(label => label.Text == "Новая постройка");
        var price = Top.Object.AllBelow<ItemStackView>().ToArray().First(view => view.Object.IsLive && view.Data.IsCurrency(CurrencyType.Money));
        Assert.True(heading.Rect.ScreenAt(1, 0).X < price.Rect.ScreenAt(0, 0).X);
        // The heading wraps between its two words. A third line would mean that a word is cut.
        Assert.Equal(2, heading.LineCount);
    }

    /// <summary>The player has started an upgrade to a level that a new version of the content doesn't have any more.</summary>
    [Fact]
    public void UpgradeToARemovedLevelDoesntStopTheGame()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, build: city =>
        {
            var house = (PlayerCitySlotBuilding)city.slots[GameData.All<CitySlotInstanceData>().Single(lot => lot.name == "lilyHouse").sceneId]!;
            (house.level, house.stepTime, house.buildDuration) = (house.data!.availableLevels.Length, Timestamp.Now + Duration.Hours(1), Duration.Hours(2));
        });
        var house = City.GetSlot<CityBuildingBehaviour>("lilyHouse");
        Assert.Equal((false, false), (house.canUpgrade, house.upgradeInProgress));
        house.Tap();
        App.Advance(1);
        Assert.Null(house.ui.GetEntityTooltip<BuildEntityTooltip>());
    }

    [Fact]
    public void UnlockedDistrictRevealsTheSignOfTheNextOne()
    {
        GetRich(level: 30, people: 500);
        var (harbour, weavers, hill) = (City.GetDistrict(1)!, City.GetDistrict(2)!, City.GetDistrict(3)!);
        var house = City.GetSlot<CityBuildingBehaviour>("ericHouse");
        Assert.Equal((true, false, false), (harbour.Tooltip != null, weavers.Tooltip != null, house.Interactable));
        // A click on any lot in a locked district opens the screen of the district. The port is such a lot.
        int parts = house.Object.Children.Count;
        City.GetSlot<PortEntityBehaviour>()!.Tap();
        App.Advance(1);
        Assert.Same(harbour, ((UnlockDistrictScreen)Top).District);
        // The screen shows a picture of the house. To create it, the game has built the house for a moment, and must have removed it again.
        Assert.Equal((parts, true), (house.Object.Children.Count, house.View!.Object.Active));
        App.Await(ScreenController.Instance.CloseAllScreens());
        WorldController.Instance!.CameraController.SetCameraPosition(house.Object.WorldPosition);
        App.Frames(2);
        App.Click(WorldController.Instance.WorldToScreenPos(house.Object.WorldPosition));
        App.Advance(1);
        StartedGame.Exchange(() =>
        {
            App.Click(((UnlockDistrictScreen)Top).OpenButton.Rect);
            Game.SkipScene();
        }, price: harbour.Data.cost, reward: []);
        Assert.Equal((true, true, true), (harbour.Unlocked, house.CanBuildNow, weavers.Tooltip?.Shown));
        Assert.Null(harbour.Tooltip.Alive());
        Assert.Null(hill.Tooltip);
        App.Click(WorldController.Instance.WorldToScreenPos(house.Object.WorldPosition));
        App.Advance(1);
        Assert.IsType<CityBuildingScreen>(Top);
    }

    [Fact]
    public void DecorationIsOfferedPaidAndBuilt()
    {
        GetRich(level: 9);
        var (fountain, sign) = (City.GetSlot<CityDecorationBehaviour>("squareFountain"), City.GetSlot<CityDecorationBehaviour>("loveCitySign"));
        fountain.Tap();
        App.Advance(1);
        // A click on the round sign above another decoration closes the first offer and opens the next one.
        App.Click(sign.ui.GetEntityTooltip<DecorationPointTooltip>()!.Object.GetBelow<RoundButton>()!.Rect);
        App.Advance(.1f);
        // The button has just appeared under the pointer, so the next click is ignored.
        App.Click(App.Center(sign.ui.GetEntityTooltip<BuildDecorationTooltip>()!.ApplyButton.Rect));
        App.Advance(1);
        Assert.False(sign.IsBuilt);
        Assert.Null(fountain.ui.GetEntityTooltip<BuildDecorationTooltip>());
        App.Click(sign.ui.GetEntityTooltip<BuildDecorationTooltip>()!.ApplyButton.Rect);
        App.Advance(2);
        Assert.True(sign.IsBuilt);
        Assert.False(WorldController.Instance!.Home!.WorldToolActive);

        fountain.Tap();
        App.Advance(1);
        App.Click(fountain.ui.GetEntityTooltip<BuildDecorationTooltip>()!.ApplyButton.Rect);
        App.Advance(1);
        Assert.True(fountain is { buildInProgress: true, CanFinishBuild: false });

        // The player skips the wait with diamonds, and completes the decoration with a click.
        Give(ItemStack.Cash(100));
        fountain.Tap();
        App.Advance(1);
        App.Click(fountain.ui.GetEntityTooltip<SpeedupTooltip>()!.Button.Rect);
        App.Advance(1);
        Assert.True(fountain is { CanFinishBuild: true, IsBuilt: false });
        int experience = Inventory.InstanceReadonly.experience;
        fountain.Tap();
        App.Advance(2);
        Assert.True(fountain.IsBuilt);
        Assert.Equal(60, Inventory.InstanceReadonly.experience - experience);
        Assert.Null(fountain.ui.GetEntityTooltip<BuildEntityTooltip>());
    }

    [Fact]
    public void DecorationThatCantBePaidLosesItsSign()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 9;
            wallet.currency[CurrencyType.Money].Award(340 - wallet.money, info: null);
            wallet.SetItems(3, "brick");
        });
        var (fountain, sign) = (City.GetSlot<CityDecorationBehaviour>("squareFountain"), City.GetSlot<CityDecorationBehaviour>("loveCitySign"));
        Assert.True(fountain.ui.GetEntityTooltip<DecorationPointTooltip>()!.Shown);
        sign.Tap();
        App.Advance(1);
        App.Click(sign.ui.GetEntityTooltip<BuildDecorationTooltip>()!.ApplyButton.Rect);
        App.Advance(2);
        Assert.True(sign.IsBuilt);
        Assert.Null(fountain.ui.GetEntityTooltip<DecorationPointTooltip>());
    }

    [Fact]
    public void DecorationIsNewFromItsLevelAndItsOfferStaysOpen()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 2);
        var sign = City.GetSlot<CityDecorationBehaviour>("loveCitySign");
        Assert.Null(sign.ui.GetEntityTooltip<DecorationBubbleTooltip>());
        Give(ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel));
        App.Until(() => PlayerCity.InstanceReadonly.unseenDecors.Contains(sign.sceneId));

        App.Await(ScreenController.Instance.CloseAllScreens());
        sign.Tap();
        App.Advance(1);
        Give(ItemStack.Money(1000));
        var offer = sign.ui.GetEntityTooltip<BuildDecorationTooltip>()!;
        Assert.True(offer.Shown);

        // The offer usually stays inside the window. But when its decoration is outside, the offer must be outside, too.
        WorldController.Instance!.CameraController.SetCameraPosition(City.GetSlot<CitySlotBehaviour>("observatory").Object.WorldPosition);
        App.Frames(2);
        var window = new RectF(0, 0, 1280, 720);
        Assert.False(window.Contains(offer.Card.Rect.ScreenAt(.5f, .5f)));
    }

    [Fact]
    public void OnlyBuildingsAtTheWaterAreReflected() => Assert.Equal(
        [true, true, false],
        ((string[])["port", "hydroplanePier", "cityHall"]).Select(name => City.GetSlot<CitySlotBehaviour>(name).View!.isReflected));

    /// <summary>Each change of the inventory notifies every lot, so the lots must react quickly.</summary>
    [Fact]
    public void InventoryChangeIsCheapInATownWith150Lots()
    {
        GetRich(level: 30, people: 500);
        var district = City.GetDistrict(0)!;
        for (int count = 0; count < 150;)
            foreach (var slotData in district.Data.Slots)
            {
                var lot = GameScenePlayerCity.CreateEntity(slotData, City.Object)!;
                lot.Setup(district, slotData);
                App.Await(lot.Spawn(WorldController.Instance!.Home!));
                count++;
            }
        App.Advance(1);
        var lots = City.Object.AllBelow<CitySlotBehaviour>().ToArray();
        Assert.Equal(0, Allocations.Measure(() => Notify(50)));
        Assert.InRange(CpuTime.Measure(() => Notify(1)), 0, 2);

        void Notify(int times)
        {
            for (int i = 0; i < times; i++)
                foreach (var lot in lots)
                    if (lot.Interactable)
                        lot.UpdateTooltips();
        }
    }

    static bool Smokes(CityBuildingBehaviour house) => house.View!.FindPart("chimney")?.Children.Any(smoke => smoke.Active) == true;

    /// <summary>Returns whether each garden of the house is visible. Gardens are hidden during the construction.</summary>
    static bool[] Gardens(CityBuildingBehaviour house) =>
        [.. house.Object.AllBelow<EntityView>().ToArray().Select(view => view.FindPart("disableOnConstruct")?.Active).OfType<bool>()];

    /// <summary>Returns the name of the object whose ground is drawn around the house.</summary>
    static string Ground(CityBuildingBehaviour house) =>
        house.Object.AllBelow<AreaBuilder>().ToArray().Single(area => area.Object.Get<MeshRenderer>()!.Mesh != null).Object.Parent!.Name;

    static int Residents => WorldController.Instance!.Home!.Object.AllBelow<CharacterBehaviour>().ToArray().Length;

    void Give(ItemStack stack)
    {
        App.Await(new QuestPlayer.GiveStacks { stacks = [stack] }.WaitForServerApprove());
        App.Advance(1);
    }

    void GetRich(int level, int people = 0) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = level;
        wallet.currency[CurrencyType.Money].Award(50000, info: null);
        wallet.SetItems(20, "plank", "brick");
    }, people);
}

static class CityLookups
{
    /// <summary>Returns the lot whose record has this name.</summary>
    public static T GetSlot<T>(this GameScenePlayerCity city, string name) where T : CitySlotBehaviour =>
        city.GetSlots<T>().Single(slot => slot.sceneSlot.name == name);
}
