using Corvane.Gui.Story;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests steps that hardly any scenario of the game uses, and steps that fail.</summary>
public sealed class ScenarioStepTests() : GameTests(new(frameTime: .1f))
{
    [Fact]
    public void StepsHideABuildingHighlightADistrictAndLetItRain()
    {
        var town = GameScenePlayerCity.Get()!;
        var hall = town.GetSlot(GlobalConfigs.Instance.slots.cityHall)!;
        var home = town.GetBuildings(0).First(building => building.slotData.IsLivingHouse);
        var camera = WorldController.Instance!.CameraController;
        float size = camera.Size;
        SavedScenarioVar cloud = new() { name = "cloud" };
        var waitForClick = new WaitStepData { type = WaitStepType.AnyTap };
        var scenario = TestScenarios.CreateSequence(
            new MoveCameraStepData { type = MoveCameraStepType.City, citySceneId = new() { citySlot = hall.sceneId }, positions = new() { toSize = 0 } },
            TestScenarios.CreateVisibility(hall, visible: false),
            new HighlightDistrictStepData { living = true },
            new SpawnPrefabStepData { prefab = new() { value = new() { guid = "rain" }, name = cloud.name }, positions = [new(-1, 2, 9)] },
            new RainStepData { savedObject = cloud, playRain = true },
            waitForClick,
            TestScenarios.CreateVisibility(hall, visible: true));
        AssertValid(scenario);

        var playing = Scenario.Start(scenario);
        App.Until(() => Scenario.Get(scenario)!.GetStep(waitForClick)!.IsActive);
        Assert.Equal((hall.Object.WorldPosition, size), (camera.WorldFocus, camera.Size));
        Assert.False(hall.Object.Active);
        Assert.True(home.View!.blink);
        Assert.True(Scenario.Get(scenario)!.GetObject<RainEffect>(cloud)!.Active);

        App.Advance(.5f);
        App.ContinueScenario();
        App.Until(() => playing.IsCompleted);
        App.Await(playing);
        Assert.True(hall.Object.Active);
        Assert.False(home.View.blink);
    }

    [Fact]
    public void StepsShowABlackScreenAndThenAPicture()
    {
        var scenario = TestScenarios.CreateSequence(
            new ShowBlackScreenStepData { message = GlobalKeys.Yes, duration = 2 },
            new WaitStepData { type = WaitStepType.ScreenClose },
            new ShowImageScreenStepData { image = new() { guid = "lisa" } });
        AssertValid(scenario);

        var playing = Scenario.Start(scenario);
        App.Until(() => Top is BlackScreen);
        WaitFor<ImageScreen>();
        // A click beside the picture closes it.
        App.Click(new Vector2(20, 700));
        App.Until(() => playing.IsCompleted);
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

    [Fact]
    public void FailedScenarioLeavesTheGameUnchanged()
    {
        var before = new SceneSnapshot();
        var appear = new SpawnCharacterStepData
        {
            character = new() { value = GlobalConfigs.Instance.characters.ted, name = "ted" },
            positions = [new(-1, 0, 9)]
        };
        var moveCamera = new MoveCameraStepData { positions = new() { positions = [new(-3, 0, 8)] }, parents = [appear] };
        var speak = new ShowSceneMessageStepData
        {
            character = new() { useSaved = true, name = "ted" },
            message = GlobalKeys.Yes,
            parents = [moveCamera]
        };
        var scenario = TestScenarios.Create(letterbox: true, appear, moveCamera, speak, TestScenarios.CreateFailure(moveCamera));

        var playing = Scenario.Start(scenario);
        Assert.Throws<LoggedErrorException>(() => App.Until(() => playing.IsCompleted));
        App.Until(() => playing.IsCompleted);
        before.AssertRestored(App);
    }

    /// <summary>The scenario fails at once, while the chest that another step adds to the world is still loading.</summary>
    [Fact]
    public void ObjectsThatLoadAfterAScenarioDontAppear()
    {
        var world = WorldController.Instance!.CurrentScene!.Object;
        int before = world.Children.Count;
        var addChest = new SpawnPrefabStepData { prefab = new() { value = new() { guid = "seaChest" } }, positions = [new(-1, 0, 9)] };

        var playing = Scenario.Start(TestScenarios.Create(letterbox: false, addChest, TestScenarios.CreateFailure()));
        Assert.Throws<LoggedErrorException>(() => App.Frames());
        Assert.True(playing.IsCompletedSuccessfully);
        App.Advance(1);
        Assert.Equal(before, world.Children.Count);
    }

    static void AssertValid(ScenarioData scenario) => Assert.All(scenario.elements, step => Assert.True(step.Validate(out string? error), error));
}
