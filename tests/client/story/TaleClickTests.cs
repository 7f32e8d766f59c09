using Corvane.Gui.Games;
using Corvane.Gui.Story;

namespace Corvane.Client.Tests;

/// <summary>Tests that a tale isn't disturbed by what the player does just before one of its scenes.</summary>
public sealed class TaleClickTests : SampleTaleTests
{
    /// <summary>The level from which the main screen has a boat that takes the player to an expedition.</summary>
    const int ExpeditionLevel = 16;

    /// <summary>The screen position of that boat.</summary>
    Vector2 Boat => App.Center(MainScreen.Instance!.Object.GetBelow<JourneyButton>()!.Target);

    /// <summary>At the start of a tale, the screen is black for a moment. The player keeps clicking at the position of the boat.</summary>
    [Fact]
    public void ClicksDuringTheFirstScenarioDontLeaveTheFarm()
    {
        Sample.AddFirstScenario();
        Tale.enabled = false;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = ExpeditionLevel);
        var boat = Boat;
        Tale.enabled = true;
        Game.RestartLater(Duration.Zero);
        App.Until(() => Top is BlackScreen);
        App.Until(() =>
        {
            App.Stall(() => App.Click(boat));
            return Scenario.IsLetterboxActive || TutorialSystem.active;
        });
        App.Advance(1);
        Assert.True(WorldController.Instance!.IsAtHome);
    }

    /// <summary>Before a question, the camera moves to what it is about. In the meantime, the player keeps clicking the boat.</summary>
    [Fact]
    public void ClicksBeforeAQuestionDontLeaveTheFarm()
    {
        Sample.AddQuestion();
        StartTale(ExpeditionLevel);
        WorldController.Instance!.CameraController.SetCameraPosition(HomeScene.StartPosition);
        var boat = Boat;
        Scene.CompleteAction(Sample.FirstAction).Forget();
        App.Until(() =>
        {
            App.Click(boat);
            return Top is TaleChoiceScreen;
        });
        App.Advance(1);
        Assert.True(WorldController.Instance.IsAtHome);
    }

    /// <summary>The journal opens above the black screen at the start of a tale. If it stayed open, the player couldn't return to the farm.</summary>
    [Fact]
    public void ScreenAboveTheBlackScreenClosesWithIt()
    {
        Sample.AddFirstScenario();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = SampleTale.Level);
        App.Until(() => Top is BlackScreen);
        var journal = App.Await(ScreenController.Screen<StoryScreen>().Show());
        App.Until(() => Scenario.Active.Count > 0);
        Assert.False(journal.opened);
    }
}
