using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests that a scenario with a step that fails ends, and leaves nothing behind.</summary>
public sealed class ScenarioFailureTests() : GameTests(new(frameTime: .1f))
{
    /// <summary>The scenario fails after a character has appeared and the camera has moved, when the character begins to speak.</summary>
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
        // The logged error interrupts this wait, so the next line continues it.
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
        // Waits until the chest would have loaded.
        App.Advance(1);
        Assert.Equal(before, world.Children.Count);
    }
}
