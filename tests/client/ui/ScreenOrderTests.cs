namespace Corvane.Client.Tests;

/// <summary>Tests in which order screens open and close, and what happens to those below them.</summary>
public sealed class ScreenOrderTests : ScreenTests
{
    [Fact]
    public void ScreenMethodsAreCalledInOrder()
    {
        var closing = ScreenController.Screen<WholeScreen>().Show().WaitForClose();
        var popup = ScreenController.Screen<BluePopup>().Show();
        App.Await(popup);
        Assert.False(Screens.GetScreenNow<Hud>()!.visible);
        Screens.PopScreenTo<Hud>();
        App.Await(closing);
        Settle();

        Assert.Equal(
        [
            "Hud visible", "Hud setup", "Hud open", "Hud activate, pushed",
            "Hud deactivate", "WholeScreen visible", "WholeScreen setup", "WholeScreen open", "Hud hidden", "WholeScreen activate, pushed",
            "WholeScreen deactivate", "BluePopup visible", "BluePopup setup", "BluePopup open", "BluePopup activate, pushed",
            "BluePopup deactivate, popped", "BluePopup close", "BluePopup hidden",
            "Hud visible", "WholeScreen deactivate, popped", "WholeScreen close", "WholeScreen hidden", "Hud activate",
        ], TestScreen.Steps);
    }

    [Fact]
    public void TopScreenIsOnlySetUpAgain()
    {
        var popup = Show<BluePopup>();
        TestScreen.Steps.Clear();
        Assert.Same(popup, Show<BluePopup>());
        Assert.Equal(["BluePopup setup"], TestScreen.Steps);
    }

    [Fact]
    public void ShowingACoveredScreenClosesThoseAboveIt()
    {
        var below = Show<BluePopup>();
        var closed = ScreenController.Screen<RedPopup>().Show().WaitForClose();
        Settle();
        Show<BluePopup>();
        Assert.True(closed.IsCompletedSuccessfully);
        Assert.Same(below, Screens.Peek());
        Assert.True(below.active);
        CheckStates();
    }

    /// <summary>The game closes two popups just as a screen with a reward opens above them. That screen must stay open until the player closes it.</summary>
    /// <param name="isDismissed">Whether the game only closes the popups. Otherwise it also takes the player to another screen.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ScreenWithARewardStaysUntilThePlayerClosesIt(bool isDismissed)
    {
        var below = Show<BluePopup>();
        Show<RedPopup>();
        Screens.Show<Present>();
        var transition = isDismissed ? Screens.Dismiss(below) : ScreenController.LeaveFor(() => Screens.Show<WholeScreen>());
        Settle();
        var present = Assert.IsType<Present>(Screens.Peek());
        App.Advance(1);
        CheckStates();
        App.Click(Outside);
        Settle();
        App.Await(transition);
        Assert.False(present.opened || below.opened);
        Assert.IsType(isDismissed ? typeof(Hud) : typeof(WholeScreen), Screens.Peek());
        CheckStates();
    }
}
