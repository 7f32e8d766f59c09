namespace Corvane.Client.Tests;

/// <summary>Plays, skips and interrupts the scenarios of the farm and the town. Each must leave the game as it was.</summary>
public sealed class ScenarioTests() : GameTests(new(frameTime: .1f))
{
    /// <summary>The maximum duration of a scenario for a player who reads each text for two seconds.</summary>
    const float MaxSeconds = 40;

    /// <summary>The kinds of steps that take time, so that the player can skip the scenario during them.</summary>
    static readonly Type[] LongSteps =
    [
        typeof(ShowSceneMessageStepData), typeof(MoveCharacterStepData), typeof(MoveObjectStepData), typeof(MoveCameraStepData), typeof(WaitStepData),
    ];

    /// <summary>All scenarios outside expeditions, except those with objects of a tale. <see cref="TaleJourneyTests"/> plays the exceptions.</summary>
    static ScenarioData[] Scenarios =>
    [
        .. GameData.All<ScenarioData>().Where(scenario =>
            ExpeditionData.FindMap(scenario) is null && !scenario.elements.OfType<EntityStepData>().Any(step => step.taleEntity != null))
    ];

    [Fact]
    public void EachScenarioEndsInTimeAndLeavesTheGameUnchanged()
    {
        RestartWithLargeTown();
        var before = new SceneSnapshot();
        foreach (var scenario in Scenarios)
        {
            double start = Engine.App.Clock.ScaledNow;
            var view = new ScenarioViewCheck();
            ReadToEnd(Scenario.Start(scenario, view));
            Assert.True(Engine.App.Clock.ScaledNow - start < MaxSeconds, scenario.assetName);
            Assert.True(view.HiddenFaces.Count == 0, $"{scenario.assetName} hides faces: {string.Join(", ", view.HiddenFaces)}");
            Assert.True(view.HiddenObjects.Count == 0, $"{scenario.assetName} doesn't show {string.Join(", ", view.HiddenObjects)}");
            before.AssertRestored(App, scenario.assetName);
        }
    }

    /// <summary>Skips each scenario in the middle of a dialogue, a movement, a pause or a camera move, with the button or with Escape.</summary>
    [Fact]
    public void EachScenarioCanBeSkippedInAnyStep()
    {
        RestartWithLargeTown();
        var before = new SceneSnapshot();
        var skipped = new HashSet<Type>();
        foreach (var scenario in Scenarios)
        {
            // Chooses a kind of step that hasn't been interrupted yet, if there is one.
            var step = scenario.elements
                .Where(step => LongSteps.Contains(step.GetType()))
                .OrderBy(step => skipped.Contains(step.GetType()))
                .ThenByDescending(step => step.fileId)
                .First();
            var playing = Scenario.Start(scenario);
            ReadUntil(scenario, step);
            // While the screen is locked, the scenario can't be skipped.
            App.Until(() => !ScreenController.Instance.Locked);
            if (skipped.Add(step.GetType()))
                App.Press(Key.Escape);
            else
                App.Click(App.Center(MainScreen.Instance!.Letterbox.SkipButton.Rect));
            App.Until(() => playing.IsCompleted, 3);
            before.AssertRestored(App, scenario.assetName);
        }
        Assert.Equal(LongSteps.Length, skipped.Count);
    }

    /// <param name="name">The name of the scenario.</param>
    /// <param name="lastStep">The type of the step in which the game restarts. If there are several, it is the last one.</param>
    [Theory]
    [InlineData("harbourWakesBegin", typeof(MoveObjectStepData))]
    [InlineData("nightOfLightsEnd", typeof(ShowSceneMessageStepData))]
    [InlineData("starHillOpens", typeof(MoveCameraStepData))]
    public void RestartDuringAScenarioLeavesTheGameUnchanged(string name, Type lastStep)
    {
        var before = new SceneSnapshot();
        var scenario = TestScenarios.Find(name);
        Scenario.Start(scenario).Forget();
        ReadUntil(scenario, scenario.elements.Last(step => step.GetType() == lastStep));
        Assert.NotEqual(before, new SceneSnapshot());
        // These scenarios wait for the end of the running one. After the restart, they must not start any more.
        foreach (var next in GameData.All<ScenarioData>().Where(next => next.letterbox && next != scenario).Take(2))
            Scenario.Start(next).Forget();
        Game.RestartLater(Duration.Zero);
        App.Advance(1);
        Assert.Equal(before, new SceneSnapshot());
        Assert.Empty(Scenario.Active);
    }

    /// <summary>Restarts the game with everything unlocked that appears in the scenarios.</summary>
    void RestartWithLargeTown()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 40, people: 500, build: city => city.lastDistrict = 3);
        App.Advance(1);
    }

    /// <summary>Clicks through a running scenario, with enough time to read each text.</summary>
    void ReadToEnd(Task scenario)
    {
        while (!scenario.IsCompleted)
        {
            App.Advance(2);
            // After the scenario, a click would open something on the farm.
            if (!scenario.IsCompleted)
                App.ContinueScenario();
        }
        App.Await(scenario);
    }

    /// <summary>Clicks through a running scenario until it reaches a step.</summary>
    void ReadUntil(ScenarioData scenario, ScenarioStepData step)
    {
        while (Scenario.Get(scenario)!.GetStep(step) is not { IsActive: true })
        {
            App.Advance(.3f);
            if (Scenario.Get(scenario)!.GetStep(step) is { State: ScenarioStepState.NotStarted })
                App.ContinueScenario();
        }
        App.Advance(.2f);
    }
}
