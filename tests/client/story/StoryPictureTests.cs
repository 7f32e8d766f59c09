using Corvane.Gui.Story;

namespace Corvane.Client.Tests;

/// <summary>Tests the black screen, the picture screen, and the reward for players whose farm was rearranged by an update.</summary>
public sealed class StoryPictureTests() : GameTests(new(draws: true, frameTime: .1f))
{
    static ScreenController Screens => ScreenController.Instance;

    [Fact]
    public void BlackScreenClosesAutomaticallyAndAPictureAfterAClick()
    {
        // Checks the screen before the slow screenshot, because it closes after a few seconds of real time.
        Game.App.Await(ScreenController.Screen<BlackScreen>().Show());
        Assert.IsType<BlackScreen>(Screens.Peek());
        Game.App.Save(Game.App.Screenshot(), "black");
        Game.App.Until(() => Screens.Peek() is MainScreen);

        Game.App.Await(ScreenController.Screen<ImageScreen>().Show(Game.App.Await(Engine.App.Assets.LoadAsync<Sprite>("lisa"))));
        Game.App.Advance(1);
        Game.App.Save(Game.App.Screenshot(), "image");
        Game.App.Click(new Vector2(20, 700));
        Game.App.Until(() => Screens.Peek() is MainScreen);
    }

    [Fact]
    public void ConvertedFarmGetsAReward()
    {
        Game.App.Await(ScreenController.Screen<MigrationAwardsScreen>().Show());
        Game.App.Advance(1);
        Game.App.Save(Game.App.Screenshot(), "migration");
        Game.App.Click(((MigrationAwardsScreen)Screens.Peek()!).ClaimButton.Rect);
        Game.App.Until(() => Screens.Peek() is MainScreen);
    }
}
