/*
 * Drives the academy through its screens and signs, and checks the resulting factory level,
 * screen, texts and tutorial state. The tests begin with BuildBakery, whose factory only appears
 * after a restart, so BuildAcademy, which restarts the game twice, has to come after it.
 * StartTutorial then needs both buildings, and a TutorialPlayer carries out the steps until a
 * condition holds. Academy and Bakery are looked up again at each use, so they don't keep objects
 * from before a restart.
 */
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the academy, in which the player upgrades factories.</summary>
public sealed class AcademyTests : TownGameTests
{
    static CityBuildingBehaviour Academy => City.GetSlot<CityBuildingBehaviour>("academy");

    /// <summary>
    /// Single throws unless the map has exactly one factory, so this can't be used before the
    /// restart that follows BuildBakery, nor in a test that adds a second factory.
    /// </summary>
    static FactoryEntityBehaviour Bakery => WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>().Single();

    [Fact]
    public void AcademyUpgradesFactories()
    {
        BuildBakery();
        BuildAcademy();
        Assert.True(Academy.ui.GetEntityTooltip<UpgradeProductionTooltip>()!.Shown);
        TapAndWait(Academy);
        ClickAndWait(((UpgradesCenterScreen)Top).GetUpgradeButton(Bakery.Data)!.Rect);
        App.Click(((UpgradesScreen)Top).UpgradeButton.Rect);
        App.Advance(2);
        Assert.Equal(2, Bakery.Level);
        // The finished upgrade must also close its own screen and lead back to the list of
        // factories.
        Assert.IsType<UpgradesCenterScreen>(Top);
    }

    [Fact]
    public void FactoryThatIsntBuiltShowsThePriceOfItsFirstUpgrade()
    {
        BuildBakery();
        GetRich(level: 12, people: 100);
        App.Await(ScreenController.Screen<UpgradesCenterScreen>().Show());
        // Only the bakery has been built, so any other factory in the list is an unbuilt one.
        var factory = ((UpgradesCenterScreen)Top).Factories.First(factory => factory.BuildingData != Bakery.Data);
        // The index starts at zero, so levels[1] holds the cost of going from level 1 to level 2.
        var price = ((FactoryRecipesData)factory.BuildingData.recipes!).levels[1].cost!;
        // Labels that aren't live are left out, since their texts would end up between the
        // expected ones. For amounts of 100 and 3, the joined text must contain "Build it first
        // Upgrade: 100 3".
        var texts = factory.Object.AllBelow<Label>().ToArray().Where(label => label.Object.IsLive).Select(label => label.Text);
        Assert.Contains($"Build it first Upgrade: {string.Join(' ', price.Select(stack => stack.amount))}", string.Join(' ', texts));
    }

    [Fact]
    public void NumbersOfAllUpgradesFitBesideTheirIcons()
    {
        BuildBakery();
        GetRich(level: 12);
        var recipes = (FactoryRecipesData)Bakery.Recipes!.data;
        BuyAllUpgrades(recipes);
        App.Await(ScreenController.Screen<UpgradesCenterScreen>().Show());
        App.Frames();
        var upgrades = Top.Object.AllBelow<UpgradesCenterUpgradeView>().ToArray();
        // Assert.All passes on an empty array, so this count ensures that the numbers are really
        // measured below.
        Assert.Equal(recipes.upgrades!.elements.Length, upgrades.Length);
        Assert.All(upgrades, upgrade =>
        {
            var number = upgrade.count.label;
            Assert.InRange(number.Measure().X, 0, number.Rect.Width);
        });
    }

    [Fact]
    public void TutorialUpgradesAFactoryInTheAcademy()
    {
        BuildBakery();
        BuildAcademy();
        StartTutorial();
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.Equal(2, Bakery.Level);
    }

    [Fact]
    public void AcademyTutorialContinuesAfterThePlayerLacksPaper()
    {
        BuildBakery();
        BuildAcademy();
        // BuildAcademy has set the paper to 20, so it can only be taken away afterwards.
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(0, "paper"));
        StartTutorial();
        new TutorialPlayer(App).PlayUntil(() => Top is NotEnoughResourcesPopup);
        // The player reads the offer for a while, and then closes it.
        App.Advance(8);
        App.Click(TutorialSteps.GetCross(Top)!.Rect);
        App.Advance(1);
        Assert.IsType<UpgradesScreen>(Top);
        App.Click(TutorialSteps.GetCross(Top)!.Rect.ScreenAt(.5f, .5f));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        // An inactive tutorial might also have been broken off, so the test checks that its state
        // is Completed.
        Assert.Equal(TutorialState.Completed, Modules.Tutorial.InstanceReadonly.GetState(TutorialId.RecipesUpgrade));
    }

    /// <summary>Adds a bakery to the farm. It appears after the next restart.</summary>
    void BuildBakery() =>
        App.Await(new BuildOnFarm { building = GlobalConfigs.Instance.entities.bakery, x = 8, y = 5 }.WaitForServerApprove());

    /// <summary>Gives the player everything that the academy and a first upgrade need, and builds the academy.</summary>
    void BuildAcademy()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            wallet.AddCoins(50000);
            wallet.SetItems(20, "plank", "brick", "paper");
        }, people: 100, build: city => city.lastDistrict = 3);
        TapAndWait(Academy);
        ClickAndWait(((UnlockBuildingScreen)Top).ApplyButton.Rect);

        // The restart moves the time 12 hours ahead, past the end of the construction. The tap
        // then completes the building, and screens that this opens are closed so that tests start
        // without them.
        Game.RestartLater(Duration.Hours(12));
        Academy.Tap();
        App.Advance(4);
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(Academy.isBuilt);
    }

    void BuyAllUpgrades(FactoryRecipesData recipes)
    {
        // Hands over the costs of all levels at once, so that a lack of resources doesn't end the
        // loop below early. Levels without a cost add nothing.
        App.Await(new ChangeInventory { stacks = [.. recipes.levels.SelectMany(level => level.cost ?? [])] }.WaitForServerApprove());
        // Each upgrade waits for the server's approval, so the next check sees the new state. The
        // loop ends when CanUpgrade finds nothing more to buy.
        while (Recipes.InstanceReadonly.CanUpgrade(recipes, out var upgrade, out _))
            App.Await(new Recipes.UpgradeRecipes { recipesId = recipes.itemId, upgradeId = upgrade!.fileId }.WaitForServerApprove());
    }

    void StartTutorial()
    {
        // Finishes the other tutorials, so that none of them starts in place of this one.
        new FinishTutorials { except = TutorialId.RecipesUpgrade }.Run();
        // The task isn't awaited. The active tutorial is the sign that the test can go on.
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.RecipesUpgrade));
    }
}
