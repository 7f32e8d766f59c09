namespace Corvane.Client.Tests;

/// <summary>Tests how developers preview scenarios and single steps of them.</summary>
public sealed class ScenarioPreviewTests() : GameTests(new(frameTime: .1f))
{
    static GameScene Scene => WorldController.Instance!.CurrentScene!;

    /// <summary>The first step hides the city hall, and a later step fails. After that, the city hall must be visible again.</summary>
    [Fact]
    public void FailedPreviewLeavesTheWorldUnchanged()
    {
        var before = new SceneSnapshot();
        var hall = GameScenePlayerCity.Get()!.GetSlot(GlobalConfigs.Instance.slots.cityHall)!;
        var hide = TestScenarios.CreateVisibility(hall, visible: false);
        var moveCamera = new MoveCameraStepData { positions = new() { positions = [new(-3, 0, 8)] }, parents = [hide] };
        var scenario = TestScenarios.Create(letterbox: true, hide, moveCamera, TestScenarios.CreateFailure(moveCamera));

        var preview = ScenarioPreview.Play(scenario);
        App.Until(() => !hall.Object.Active);
        App.ExpectErrors(() => App.Until(() => preview.IsCompleted));
        Assert.Equal("Step 3: No object to animate", App.Await(preview));
        before.AssertRestored(App);
        Assert.True(hall.Object.Active);
    }

    /// <summary>The preview must first create the plane. The step that does so comes before the tested one, although its <c>fileId</c> is higher.</summary>
    [Fact]
    public void PreviewOfAStepIncludesTheObjectsThatItNeeds()
    {
        var flight = TestScenarios.Find("roadUphillBegin").elements.OfType<MoveObjectStepData>().Single();
        Assert.Null(App.Await(ScenarioPreview.Play(flight)));
    }

    [Fact]
    public void ConsolePlaysSingleStepsOfAScenario()
    {
        var before = new SceneSnapshot();
        GameDebug.CreateDebugEnvironment();
        App.Frames();
        App.ClickPanel("Console");
        App.ClickPanel("Scenes");
        App.ClickPanel("darkSquareEnd");
        // Step 7 lights a lantern.
        App.ClickPanel("Try 7");
        App.Until(() => Scene.Object.GetBelow<LanternGlow>() != null);
        WaitForThePanel();

        // In step 12, Ted says something. The preview also shows him, although an earlier step has created him.
        App.ClickPanel("Try 12");
        App.Until(() => Scene.UI.Object.GetBelow<SceneBubble>() is { Shown: true });
        Assert.Contains("ted", SceneSnapshot.VisiblePeople);
        App.Press(Key.Escape);
        WaitForThePanel();

        App.ClickPanel("Close");
        before.AssertRestored(App);

        // After a preview, the panel opens again, which locks the screens.
        void WaitForThePanel() => App.Until(() => ScreenController.Instance.Locked && Scenario.Active.Count == 0);
    }
}
