using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials about houses, which bring citizens.</summary>
public sealed class HouseTutorialTests : PlayedTutorialTests
{
    static CityBuildingBehaviour LilysHouse => CityBuildingUpgradeTutorial.House!;
    static int FieldCount => WorldController.Instance!.Home!.PlayerMap.GetEntities(GlobalConfigs.Instance.entities.field.itemId).Count;

    [Fact]
    public void TutorialBuildsAHouseAndOnlyOneField()
    {
        int fields = FieldCount;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 4);
        PlayTutorial(TutorialId.PopulationAndField);
        Assert.Equal(1, LilysHouse.clientLevel);
        Assert.Equal(fields + 1, FieldCount);

        // A player who has already bought a field isn't sent to buy another one, and the camera stays where it is.
        RestartWithTown(level: 12);
        Assert.True(ShopData.Instance.IsOnSale(GlobalConfigs.Instance.entities.field));
        new ForgetTutorial { id = TutorialId.PopulationAndField }.Run();
        var camera = WorldController.Instance!.CameraController;
        camera.SetCameraSize(3);
        App.Await(PopulationAndFieldTutorial.Start());
        App.Until(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.PopulationAndField));
        Assert.Equal(fields + 1, FieldCount);
        Assert.Equal(3, camera.Size);
    }

    [Fact]
    public void TutorialUpgradesAHouse()
    {
        RestartWithTown(level: 5, built: ["lilyHouse", "kettleCafe"]);
        PlayTutorial(TutorialId.CityBuildingUpgrade);
        Assert.True(LilysHouse.upgradeInProgress);
    }

    /// <summary>The tutorial leads to a finished house that only waits for a click. If there is none, it leads to a house that can be upgraded.</summary>
    [Fact]
    public void TutorialAboutCitizensLeadsToAFinishedHouse()
    {
        RestartWithTown(level: 6, built: "lilyHouse");
        App.Await(FindBuilding("rayHouse").Upgrade());
        Game.RestartLater(Duration.Hours(2));
        int population = PlayerCity.InstanceReadonly.population;
        PlayPopulationTutorial();
        App.Until(() => PlayerCity.InstanceReadonly.population > population);
        Assert.Equal(1, FindBuilding("rayHouse").clientLevel);
        App.Until(() => !DropSystem.Active);

        PlayPopulationTutorial();
        App.Until(() => Top is CityBuildingScreen);
    }

    void PlayPopulationTutorial() => new TutorialPlayer(App).PlayToEnd(TutorialSystem.Start(PopulationLimitScreen.PopulationTutorial));
}
