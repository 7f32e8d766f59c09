using Corvane.Gui.Story;

namespace Corvane.Client.Tests;

/// <summary>Screens that only tell something.</summary>
public sealed class StoryPictureTests : IDisposable
{
    readonly StartedGame _game = new(draws: true, frameTime: .1f);

    static ScreenController Screens => ScreenController.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ALineOnBlackGoesByItselfAndAPictureAtATap()
    {
        // Its time runs by the clock on the wall, while pictures take as long as they take.
        _game.App.Await(ScreenController.Screen<BlackScreen>().Show());
        Assert.IsType<BlackScreen>(Screens.Peek());
        _game.App.Save(_game.App.Screenshot(), "black");
        _game.App.Until(() => Screens.Peek() is MainScreen);

        _game.App.Await(ScreenController.Screen<ImageScreen>().Show(_game.App.Await(Engine.App.Assets.LoadAsync<Sprite>("lisa"))));
        _game.App.Advance(1);
        _game.App.Save(_game.App.Screenshot(), "image");
        _game.App.Click(new Vector2(20, 700));
        _game.App.Until(() => Screens.Peek() is MainScreen);
    }

    [Fact]
    public void WhoseFarmWasConvertedIsThanked()
    {
        _game.App.Await(ScreenController.Screen<MigrationAwardsScreen>().Show());
        _game.App.Advance(1);
        _game.App.Save(_game.App.Screenshot(), "migration");
        _game.App.Click(((MigrationAwardsScreen)Screens.Peek()!).ClaimButton.Rect);
        _game.App.Until(() => Screens.Peek() is MainScreen);
    }
}
