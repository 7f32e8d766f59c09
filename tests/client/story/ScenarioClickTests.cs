/*
 * Runs scenarios in the live game and drives them with simulated clicks and keys. Each test starts
 * a scenario without awaiting it, because the test itself must advance the frames in which it
 * plays, and then polls until the expected state appears.
 */
using Corvane.Gui.Story;

namespace Corvane.Client.Tests;

/// <summary>Tests what clicks and the Escape key do during a scenario.</summary>
public sealed class ScenarioClickTests() : GameTests(new(frameTime: .1f))
{
    /// <summary>The scenario starts automatically, so the player may still be clicking something else.</summary>
    [Fact]
    public void ScenarioWaitsForFlyingRewardsAndIgnoresEarlyClicks()
    {
        DropSystem.Drop([ItemStack.Money(5), ItemStack.Experience(1)], WorldController.Instance!.CameraController.WorldFocus);
        Scenario.Start(TestScenarios.Find("darkSquareBegin")).Forget();
        App.Until(() => Scenario.IsLetterboxActive, 3);
        // The rewards were dropped before the scenario started, so none may be left in flight once
        // the letterbox is visible.
        Assert.False(DropSystem.Active);

        App.Click(App.Center(MainScreen.Instance!.Letterbox.SkipButton.Rect));
        App.Press(Key.Escape);
        App.Advance(1);
        // Neither the click on the skip button nor Escape counted so soon after the letterbox
        // appeared. The same key ends the scenario a second later.
        Assert.True(Scenario.IsLetterboxActive);

        App.Press(Key.Escape);
        App.Until(() => !Scenario.IsLetterboxActive, 3);
    }

    [Fact]
    public void ClickContinuesWhenTheWholeTextIsVisible()
    {
        var scenario = TestScenarios.Find("darkSquareBegin");
        Scenario.Start(scenario).Forget();
        var firstText = scenario.elements.OfType<ShowSceneMessageStepData>().First();
        App.Until(IsTextOpen);
        // Waits until the whole text has appeared.
        App.Advance(3);
        App.ContinueScenario();
        App.Frames(3);
        Assert.False(IsTextOpen());

        // A step that is missing or inactive counts as closed, but the scenario itself must still
        // be found.
        bool IsTextOpen() => Scenario.Get(scenario)!.GetStep(firstText) is { IsActive: true };
    }

    [Fact]
    public void SkippedScenarioClosesItsPicture()
    {
        var before = new SceneSnapshot();
        var scenario = TestScenarios.Create(letterbox: true, new ShowImageScreenStepData { image = new() { guid = "lisa" } });
        var playing = Scenario.Start(scenario);
        // Escape is pressed only once the picture is active and the screens are unlocked.
        App.Until(() => !ScreenController.Instance.Locked && Top is ImageScreen { active: true });
        App.Press(Key.Escape);
        App.Until(() => playing.IsCompleted);
        before.AssertRestored(App);
        Assert.IsType<MainScreen>(Top);
    }
}
