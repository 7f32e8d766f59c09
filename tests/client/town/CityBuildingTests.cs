using Corvane.Gui.Spending;
using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests how players build and upgrade the houses of the town, and the screens that offer this.</summary>
public sealed class CityBuildingTests : TownGameTests
{
    /// <summary>How long the construction of the <see cref="House"/> takes.</summary>
    static readonly Duration ConstructionTime = Duration.Minutes(1);

    /// <summary>A house that new players haven't built yet.</summary>
    static CityBuildingBehaviour House => City.GetSlot<CityBuildingBehaviour>("lilyHouse");

    [Fact]
    public void HouseIsBuiltAndItsResidentsAppear()
    {
        StartConstruction();
        Assert.True(House.upgradeInProgress);
        Assert.NotNull(House.ui.GetEntityTooltip<BuildEntityTooltip>());

        Game.RestartLater(ConstructionTime);
        int residents = CountPeople();
        CompleteConstruction();
        Assert.Equal(1, House.clientLevel);
        Assert.Equal(residents + 1, CountPeople());
        // The player's level is high enough for the next upgrade, so the house has a sign for it.
        Assert.NotNull(House.ui.GetEntityTooltip<UpgradeCityBuildingTooltip>());
    }

    [Fact]
    public void SmokeGardenAndGroundAppearWithTheFinishedHouse()
    {
        StartConstruction();
        Assert.False(HasSmoke(House));
        Assert.Equal("Area (state 0)", GetGroundName(House));

        Game.RestartLater(ConstructionTime);
        Assert.Equal([false], GetGardens(House));
        Assert.Equal("Area (state 0)", GetGroundName(House));
        CompleteConstruction();
        Assert.True(HasSmoke(House));
        Assert.Equal([true], GetGardens(House));
        Assert.Equal("Area (state 1)", GetGroundName(House));
    }

    /// <summary>The streets load at the same time as the lot. Its ground must wait for them, because their height isn't known before.</summary>
    [Fact]
    public void GroundOfALotIsAsHighAsTheStreets()
    {
        StartConstruction();
        Assert.Equal(CityBuilder.GetBuilder()!.Object.WorldPosition.Y, House.Object.GetBelow<AreaBuilder>()!.Object.WorldPosition.Y);
    }

    [Fact]
    public void MissingMaterialsAreBoughtBeforeAnUpgrade()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 30;
            wallet.AddCoins(50000);
            wallet.AddDiamonds(500);
        });
        // The player has enough coins, but no materials.
        var building = City.GetSlots<CityBuildingBehaviour>().First(building =>
            building is { Interactable: true, canUpgrade: true, Missing: null } && building.levelData.cost.Length > 1);
        TapAndWait(building);
        ClickAndWait(((CityBuildingScreen)Top).ApplyButton.Rect);
        ClickAndWait(((NotEnoughResourcesPopup)Top).BuyButton.Rect);
        Assert.True(building.upgradeInProgress);
    }

    /// <summary>The town isn't prosperous enough for the next upgrade, and prosperity can't be bought. A tutorial shows how to raise it.</summary>
    [Fact]
    public void MissingProsperityStartsATutorial()
    {
        var lot = GetLot("rayHouse");
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 30, build: city => city.slots[lot.sceneId]!.BuildInitial(2));
        TapAndWait(City.GetSlot<CityBuildingBehaviour>("rayHouse"));
        App.Click(((CityBuildingScreen)Top).ShowButton.Rect);
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
        Assert.True(TutorialSystem.active);
        var middleOfWindow = new Vector2(640, 360);
        App.Click(middleOfWindow);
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
            TapAndWait(market);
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
        float endOfHeading = heading.Rect.ScreenAt(1, 0).X, startOfPrice = price.Rect.ScreenAt(0, 0).X;
        Assert.True(endOfHeading < startOfPrice, $"The heading ends at {endOfHeading}, but the price starts at {startOfPrice}");
        // The heading wraps between its two words. A third line would mean that a word is cut.
        Assert.Equal(2, heading.LineCount);
    }

    /// <summary>The player has started an upgrade to a level that a new version of the content doesn't have any more.</summary>
    [Fact]
    public void UpgradeToARemovedLevelDoesntStopTheGame()
    {
        var lot = GetLot("lilyHouse");
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, build: city =>
        {
            var house = (PlayerCitySlotBuilding)city.slots[lot.sceneId]!;
            // This is the last level, but the house is still being upgraded.
            house.level = house.data!.availableLevels.Length;
            house.stepTime = Timestamp.Now + Duration.Hours(1);
            house.buildDuration = Duration.Hours(2);
        });
        Assert.False(House.canUpgrade);
        Assert.False(House.upgradeInProgress);
        TapAndWait(House);
        Assert.Null(House.ui.GetEntityTooltip<BuildEntityTooltip>());
    }

    /// <summary>Returns the record of a lot in the town.</summary>
    static CitySlotInstanceData GetLot(string name) => GameData.All<CitySlotInstanceData>().Single(lot => lot.name == name);

    void StartConstruction()
    {
        GetRich(level: 4);
        TapAndWait(House);
        ClickAndWait(((CityBuildingScreen)Top).ApplyButton.Rect);
    }

    /// <summary>Clicks the sign above the house, whose construction time must be over, and waits until the finished house has replaced the site.</summary>
    void CompleteConstruction()
    {
        App.Click(House.ui.GetEntityTooltip<BuildEntityTooltip>()!.Object.GetBelow<Pin>()!.Rect);
        // This also gives the residents enough time to appear.
        App.Advance(4);
    }

    static bool HasSmoke(CityBuildingBehaviour house) => house.View!.FindPart("chimney")?.Children.Any(smoke => smoke.Active) == true;

    /// <summary>Returns whether each garden of the house is visible. Gardens are hidden during the construction.</summary>
    static bool[] GetGardens(CityBuildingBehaviour house) =>
        [.. house.Object.AllBelow<EntityView>().ToArray().Select(view => view.FindPart("disableOnConstruct")?.Active).OfType<bool>()];

    /// <summary>Returns the name of the object whose ground is drawn around the house. State 0 is the empty lot, and state 1 the finished house.</summary>
    static string GetGroundName(CityBuildingBehaviour house)
    {
        var drawn = house.Object.AllBelow<AreaBuilder>().ToArray().Single(area => area.Object.Get<MeshRenderer>()!.Mesh != null);
        return drawn.Object.Parent!.Name;
    }

    /// <summary>Returns the number of characters in the town.</summary>
    static int CountPeople() => WorldController.Instance!.Home!.Object.AllBelow<CharacterBehaviour>().ToArray().Length;
}
