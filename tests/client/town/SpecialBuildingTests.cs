/*
 * Plays through the port and the academy in a running town. The port test moves the camera away
 * and back and collects the places of the gull. The academy tests first build a bakery, because
 * the academy needs a factory to upgrade, and then call Build, which restarts the game twice.
 * Buildings and factories are therefore looked up after Build. The tutorial tests leave a single
 * tutorial unfinished and let a TutorialPlayer carry it out.
 */
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests buildings that exist only once in the town: the port and the academy.</summary>
public sealed class SpecialBuildingTests : GameTests
{
    [Fact]
    public void GullSitsInAnotherPlaceOnEachVisit()
    {
        var port = WorldController.Instance!.Home!.PlayerCity.GetSlot<PortEntityBehaviour>()!;
        var camera = WorldController.Instance!.CameraController;
        // Equal positions fall together in the set, so the final count is the number of different
        // places in twenty visits.
        var positions = new HashSet<Vector3>();
        for (int visit = 0; visit < 20; visit++)
        {
            // The port must leave the view and come back, with a few frames each time, to make a
            // new visit.
            camera.SetCameraPosition(default);
            App.Frames(3);
            camera.SetCameraPosition(port.Object.WorldPosition);
            App.Frames(3);
            positions.Add(port.Object.AllBelow<PlayRandomAnimationComponent>().ToArray().Single().Object.WorldPosition);
        }
        Assert.Equal(3, positions.Count);
    }

    [Fact]
    public void AcademyUpgradesFactories()
    {
        Game.BuildBakery();
        App.Await(ScreenController.Instance.CloseAllScreens());
        var academy = Build("academy");
        Assert.True(academy.ui.GetEntityTooltip<UpgradeProductionTooltip>()!.Shown);
        academy.Tap();
        App.Advance(1);
        var bakery = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>().Single();
        var factories = ((UpgradesCenterScreen)Top).Factories;
        // The bakery is the only factory in the town, so any other one in the list is not built
        // yet.
        var missing = factories.First(factory => factory.BuildingData != bakery.Data);
        // Index 1 is the second level, the first that costs an upgrade. Amounts of 5 and 10 would
        // give the text "Build it first Upgrade: 5 10".
        var price = ((FactoryRecipesData)missing.BuildingData.recipes!).levels[1].cost;
        Assert.Contains(
            $"Build it first Upgrade: {string.Join(' ', price.Select(stack => stack.amount))}",
            string.Join(' ', missing.Object.AllBelow<Label>().ToArray().Where(label => label.Object.IsLive).Select(label => label.Text)));

        var upgradeButton = ((UpgradesCenterScreen)Top).GetUpgradeButton(bakery.Data)!;
        App.Click(upgradeButton.Rect);
        App.Advance(1);
        App.Click(((UpgradesScreen)Top).UpgradeButton.Rect);
        App.Advance(2);
        Assert.Equal(2, bakery.Level);
        Assert.IsType<UpgradesCenterScreen>(Top);

        // With all upgrades, the numbers still have enough space beside their icons.
        var recipes = (FactoryRecipesData)((ProductionBuildingData)bakery.Data).recipes!;
        // The sum over all levels also includes the one already paid for, so the player can't run
        // short in the loop below. Levels without a cost add nothing.
        App.Await(new ChangeInventory { stacks = [.. recipes.levels.SelectMany(level => level.cost ?? [])] }.WaitForServerApprove());
        while (Recipes.InstanceReadonly.CanUpgrade(recipes, out var upgrade, out _))
            App.Await(new Recipes.UpgradeRecipes { recipesId = recipes.itemId, upgradeId = upgrade!.fileId }.WaitForServerApprove());
        // The screen is shown again so that its views are measured with the final numbers.
        App.Await(ScreenController.Screen<UpgradesCenterScreen>().Show());
        App.Frames();
        var bonuses = Top.Object.AllBelow<UpgradesCenterUpgradeView>().ToArray();
        Assert.Equal(recipes.upgrades!.elements.Length, bonuses.Length);
        Assert.All(bonuses, bonus => Assert.True(bonus.count.label.Measure().X <= bonus.count.label.Rect.Width));
    }

    [Fact]
    public void TutorialUpgradesAFactoryInTheAcademy()
    {
        Game.BuildBakery();
        App.Await(ScreenController.Instance.CloseAllScreens());
        Build("academy");
        // With all other tutorials finished, TryShowScreens can start only this one.
        new FinishTutorials { except = TutorialId.RecipesUpgrade }.Run();
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.RecipesUpgrade));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.Equal(2, WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<FactoryEntityBehaviour>().Single().Level);
    }

    [Fact]
    public void AcademyTutorialContinuesAfterThePlayerLacksPaper()
    {
        Game.BuildBakery();
        App.Await(ScreenController.Instance.CloseAllScreens());
        Build("academy");
        // Must come after Build, which itself gives the player 20 sheets of paper.
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(0, "paper"));
        new FinishTutorials { except = TutorialId.RecipesUpgrade }.Run();
        AutoScreenSystem.TryShowScreens().Forget();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.RecipesUpgrade));
        new TutorialPlayer(App).PlayUntil(() => Top is NotEnoughResourcesPopup);
        App.Advance(8);
        App.Click(TutorialSteps.GetCross(Top)!.Rect);
        App.Advance(1);
        Assert.IsType<UpgradesScreen>(Top);
        // The first cross closed the popup. This one closes the upgrade screen too, and the
        // tutorial must still find its way to the end.
        App.Click(TutorialSteps.GetCross(Top)!.Rect.ScreenAt(.5f, .5f));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.Equal(TutorialState.Completed, Modules.Tutorial.InstanceReadonly.GetState(TutorialId.RecipesUpgrade));
    }

    static CityBuildingBehaviour Find(string name) => WorldController.Instance!.Home!.PlayerCity.GetSlot<CityBuildingBehaviour>(name);

    /// <summary>Gives the player everything that a building needs, starts its construction, and completes it twelve hours later.</summary>
    CityBuildingBehaviour Build(string name)
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 12;
            wallet.currency[CurrencyType.Money].Award(50000, info: null);
            wallet.SetItems(20, "plank", "brick", "paper");
        }, people: 100, build: city => city.lastDistrict = 3);
        // The first tap opens the screen that starts the construction. After twelve hours, the
        // building still needs the second tap below to be completed.
        Find(name).Tap();
        App.Advance(1);
        App.Click(((UnlockBuildingScreen)Top).ApplyButton.Rect);
        App.Advance(1);

        Game.RestartLater(Duration.Hours(12));
        Find(name).Tap();
        App.Advance(4);
        // Callers start from the town, without any screen that the completion may have opened.
        App.Await(ScreenController.Instance.CloseAllScreens());
        Assert.True(Find(name).isBuilt);
        return Find(name);
    }
}
