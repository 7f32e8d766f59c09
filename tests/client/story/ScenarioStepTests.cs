using Corvane.Gui.Story;

namespace Corvane.Client.Tests;

/// <summary>Tests steps that hardly any scenario of the game uses.</summary>
public sealed class ScenarioStepTests() : GameTests(new(frameTime: .1f))
{
    /// <summary>A step that lasts until the player clicks. Tests use it to look at the effects of the steps before it.</summary>
    readonly WaitStepData _pause = new() { type = WaitStepType.AnyTap };

    static GameScenePlayerCity Town => GameScenePlayerCity.Get()!;

    static CitySlotBehaviour TownHall => Town.GetSlot(GlobalConfigs.Instance.slots.cityHall)!;

    [Fact]
    public void CameraMovesToABuildingWithoutZooming()
    {
        var camera = WorldController.Instance!.CameraController;
        float size = camera.Size;
        var showTownHall = new MoveCameraStepData { type = MoveCameraStepType.City, citySceneId = new() { citySlot = TownHall.sceneId } };
        // 0 keeps the current size.
        showTownHall.positions.toSize = 0;

        var playing = PlayUntilPause(showTownHall, _pause);
        Assert.Equal(TownHall.Object.WorldPosition, camera.WorldFocus);
        Assert.Equal(size, camera.Size);
        Continue(playing);
    }

    [Fact]
    public void BuildingIsHiddenUntilAnotherStepShowsIt()
    {
        var playing = PlayUntilPause(
            TestScenarios.CreateVisibility(TownHall, visible: false),
            _pause,
            TestScenarios.CreateVisibility(TownHall, visible: true));
        Assert.False(TownHall.Object.Active);
        Continue(playing);
        Assert.True(TownHall.Object.Active);
    }

    [Fact]
    public void HouseInAHighlightedDistrictBlinksUntilTheEnd()
    {
        var highlightHouses = new HighlightDistrictStepData { districtId = 0, living = true };
        var house = Town.GetBuildings(highlightHouses.districtId).First(building => building.slotData.IsLivingHouse);

        var playing = PlayUntilPause(highlightHouses, _pause);
        Assert.True(house.View!.blink);
        Continue(playing);
        Assert.False(house.View.blink);
    }

    [Fact]
    public void RainFallsFromACloudOfTheScenario()
    {
        var cloud = new SavedScenarioVar { name = "cloud" };
        var addCloud = new SpawnPrefabStepData { prefab = new() { value = new() { guid = "rain" }, name = cloud.name }, positions = [new(-1, 2, 9)] };
        var startRain = new RainStepData { savedObject = cloud, playRain = true };

        var playing = PlayUntilPause(addCloud, startRain, _pause);
        var scenario = Scenario.Get(Scenario.Active.Single())!;
        Assert.True(scenario.GetObject<RainEffect>(cloud)!.Active);
        Continue(playing);
    }

    [Fact]
    public void BlackScreenIsFollowedByAPicture()
    {
        var playing = Play(
            new ShowBlackScreenStepData { message = GlobalKeys.Yes, duration = 2 },
            new WaitStepData { type = WaitStepType.ScreenClose },
            new ShowImageScreenStepData { image = new() { guid = "lisa" } });
        App.Until(() => Top is BlackScreen);
        WaitFor<ImageScreen>();
        // A click beside the picture closes it.
        App.Click(new Vector2(20, 700));
        App.Await(playing);
    }

    /// <summary>The black screen is opened again while it is still open, which restarts the time until it closes.</summary>
    [Fact]
    public void BlackScreenClosesAfterBeingOpenedTwice()
    {
        App.Await(ScreenController.Screen<BlackScreen>().Show());
        App.Await(ScreenController.Screen<BlackScreen>().Show());
        Game.GoTo(GameTime.time + Duration.Seconds(3));
        App.Until(() => Top is MainScreen, 5);
    }

    /// <summary>Starts a scenario with these steps, one after the other, and waits until it reaches <see cref="_pause"/>.</summary>
    /// <returns>A task that completes at the end of the scenario.</returns>
    Task PlayUntilPause(params ScenarioStepData[] steps)
    {
        var playing = Play(steps);
        App.Until(() => Scenario.Get(Scenario.Active.Single())!.GetStep(_pause)!.IsActive);
        return playing;
    }

    /// <summary>Ends the pause, and waits for the end of the scenario.</summary>
    void Continue(Task playing)
    {
        // Earlier clicks may be ignored, because they could have been meant for something else.
        App.Advance(.5f);
        App.ContinueScenario();
        App.Await(playing);
    }

    /// <summary>Checks the data of these steps, and starts a scenario in which they follow each other.</summary>
    static Task Play(params ScenarioStepData[] steps)
    {
        var scenario = TestScenarios.CreateSequence(steps);
        Assert.All(steps, step => Assert.True(step.Validate(out string? error), error));
        return Scenario.Start(scenario);
    }
}
