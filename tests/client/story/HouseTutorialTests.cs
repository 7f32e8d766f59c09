using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials about houses, which bring citizens.</summary>
public sealed class HouseTutorialTests : PlayedTutorialTests
{
    static CityBuildingBehaviour LilysHouse => FindBuilding("lilyHouse");
    static CityBuildingBehaviour RaysHouse => FindBuilding("rayHouse");
    static PlayerEntityData Field => GlobalConfigs.Instance.entities.field;
    static int FieldCount => WorldController.Instance!.Home!.PlayerMap.GetEntities(Field.itemId).Count;

    [Fact]
    public void TutorialBuildsAHouseAndOneField()
    {
        int fields = FieldCount;
        // The tutorial starts at this level.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 4);
        PlayTutorial(TutorialId.PopulationAndField);
        Assert.Equal(1, LilysHouse.clientLevel);
        Assert.Equal(fields + 1, FieldCount);
    }

    /// <summary>A player who already has the house and another field isn't sent to buy one more, and the camera stays where it is.</summary>
    [Fact]
    public void TutorialEndsImmediatelyIfEverythingIsBuilt()
    {
        App.Await(new BuildOnFarm { building = Field, x = 8, y = 5 }.WaitForServerApprove());
        RestartWithTown(level: 12, built: "lilyHouse");
        int fields = FieldCount;
        // The player could buy a field.
        Assert.True(ShopData.Instance.IsOnSale(Field));
        new ForgetTutorial { id = TutorialId.PopulationAndField }.Run();
        var camera = WorldController.Instance!.CameraController;
        camera.SetCameraSize(3);
        App.Await(PopulationAndFieldTutorial.Start());
        App.Until(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.PopulationAndField));
        Assert.Equal(fields, FieldCount);
        Assert.Equal(3, camera.Size);
    }

    [Fact]
    public void TutorialUpgradesAHouse()
    {
        // The tutorial starts at this level. The upgrade needs prosperity, which the café brings.
        RestartWithTown(level: 5, built: ["lilyHouse", "kettleCafe"]);
        PlayTutorial(TutorialId.CityBuildingUpgrade);
        Assert.True(LilysHouse.upgradeInProgress);
    }

    /// <summary>If the town needs more citizens, a tutorial leads the player to a house. One that is finished and only waits for a click comes first.</summary>
    [Fact]
    public void TutorialAboutCitizensLeadsToAFinishedHouse()
    {
        RestartWithTown(level: 6, built: ["lilyHouse"]);
        App.Await(RaysHouse.Upgrade());
        // The construction takes only some minutes.
        Game.RestartLater(Duration.Hours(2));
        int population = PlayerCity.InstanceReadonly.population;
        PlayPopulationTutorial();
        App.Until(() => PlayerCity.InstanceReadonly.population > population);
        Assert.Equal(1, RaysHouse.clientLevel);
    }

    [Fact]
    public void TutorialAboutCitizensOffersAnUpgradeIfNoHouseIsWaiting()
    {
        RestartWithTown(level: 6, built: ["lilyHouse", "rayHouse"]);
        PlayPopulationTutorial();
        App.Until(() => Top is CityBuildingScreen);
    }

    void PlayPopulationTutorial() => new TutorialPlayer(App).PlayToEnd(TutorialSystem.Start(PopulationLimitScreen.PopulationTutorial));
}
