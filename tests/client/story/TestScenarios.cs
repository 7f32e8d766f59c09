using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Finds scenarios of the game, and creates others for tests.</summary>
static class TestScenarios
{
    public static ScenarioData Find(string name) => GameData.All<ScenarioData>().Single(scenario => scenario.assetName == name);

    /// <summary>Clicks near the upper edge of the window, where a click only continues the running scenario.</summary>
    public static void ContinueScenario(this TestApp app) => app.Click(new Vector2(640, 600));

    /// <summary>Creates a scenario. Steps without <see cref="NodeComponent.parents"/> start immediately, others after their parents.</summary>
    /// <param name="letterbox">Whether the scenario shows black bars and blocks the player's input.</param>
    /// <param name="steps">The steps. Their ids are set to 1, 2, 3 and so on.</param>
    public static ScenarioData Create(bool letterbox, params ScenarioStepData[] steps)
    {
        for (int i = 0; i < steps.Length; i++)
            steps[i].fileId = (FileId)(i + 1);
        var scenario = new ScenarioData { letterbox = letterbox, elements = steps };
        scenario.Init();
        return scenario;
    }

    /// <summary>Creates a scenario without black bars, in which each step starts after the previous one.</summary>
    public static ScenarioData CreateSequence(params ScenarioStepData[] steps)
    {
        for (int i = 1; i < steps.Length; i++)
            steps[i].parents = [steps[i - 1]];
        return Create(letterbox: false, steps);
    }

    /// <summary>Creates a step that hides a building of the town, or shows it again.</summary>
    public static ScenarioStepData CreateVisibility(CitySlotBehaviour building, bool visible) =>
        new SetEntityActiveStepData { entityType = PlayAnimationStepData.EntityType.CitySlot, citySlot = building.sceneId, active = visible };

    /// <summary>Creates a step that fails, because the object that it animates doesn't exist.</summary>
    /// <param name="parents">The steps after which it starts.</param>
    public static ScenarioStepData CreateFailure(params ScenarioStepData[] parents) =>
        new PlayAnimationStepData { savedObject = new() { name = "missingObject" }, animName = "wave", parents = parents };
}
