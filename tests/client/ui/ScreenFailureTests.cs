namespace Corvane.Client.Tests;

/// <summary>Tests that screens which fail, or which a restart destroys, affect no others.</summary>
/// <remarks>
/// If the setup of a screen fails, the controller logs that and opens the screen nevertheless. If the opening itself fails, its task fails, but the screen
/// stays open, too, so that the player can close it.
/// </remarks>
public sealed class ScreenFailureTests : ScreenTests
{
    [Theory]
    [InlineData(PopupStep.Setup)]
    [InlineData(PopupStep.Open)]
    [InlineData(PopupStep.Close)]
    public void FailedScreenCanStillBeClosed(PopupStep step)
    {
        var opening = ShowBroken(step);
        AllowError(Settle);
        Assert.Equal(step == PopupStep.Open, opening.IsFaulted);
        Assert.IsType<BrokenPopup>(Screens.Peek());

        // A click outside closes the popup. If closing fails, that is logged now.
        App.Advance(.5f);
        AllowError(() =>
        {
            App.Click(Outside);
            Settle();
        });
        Assert.True(Screens.IsScreen<Hud>());
        CheckStates();
        Assert.False(Screens.GetScreenNow<BrokenPopup>()!.Object.Active);
    }

    /// <summary>The screen opens in the next frame. The restart has already begun by then, so the data that the screen should show is gone.</summary>
    /// <param name="step">The step in which the screen throws an exception.</param>
    [Theory]
    [InlineData(PopupStep.Setup)]
    [InlineData(PopupStep.Open)]
    public void ScreenThatFailsDuringARestartIsntAnError(PopupStep step)
    {
        var opening = ShowBroken(step);
        GameRun.Begin();
        Profile.current = null;
        Settle();
        Assert.True(opening.IsCanceled);
    }

    /// <summary>A restart destroys the screen during its opening animation. Whatever the screen does after that would affect the next run.</summary>
    [Fact]
    public void DestroyedScreenStopsOpening()
    {
        var opening = ShowBroken(PopupStep.Open);
        App.Until(() => Screens.Peek() is BrokenPopup { opened: true });
        // Like a restart, this destroys the screen and its controller.
        Screens.Peek()!.DestroyObject();
        Screens.DestroyObject();
        App.Until(() => opening.IsCompleted);
        // If the screen had continued, its own exception would be the inner one.
        Assert.Null(Assert.ThrowsAny<OperationCanceledException>(() => App.Await(opening)).InnerException);
    }

    [Fact]
    public void ScreenWorksAgainIfTheOneAboveItFails()
    {
        var below = Show<BluePopup>();
        App.Await(ShowBroken(PopupStep.Close));
        // This screen is already open, so the one above it has to close. That fails.
        var again = Screens.Show<BluePopup>();
        AllowError(Settle);
        Assert.True(again.IsFaulted);
        Assert.Same(below, Screens.Peek());
        CheckStates();
    }

    [Fact]
    public void FailureAffectsOnlyScreensThatWaitedForIt()
    {
        var broken = ShowBroken(PopupStep.Open);
        var waiting = Screens.Show<BluePopup>();
        Settle();
        Assert.Same(broken.Exception!.InnerException, waiting.Exception!.InnerException);
        Assert.False(Screens.HasInStack<BluePopup>());

        // Later calls work again.
        Show<BluePopup>();
    }

    [Fact]
    public void FailedScreenStaysInMemoryWhileItIsOpen()
    {
        var opening = ShowBroken(PopupStep.Open);
        Settle();
        Assert.NotNull(opening.Exception);
        Assert.False(App.Await(Screens.TryUnloadScreen(typeof(BrokenPopup))));
        Assert.NotNull(Screens.GetScreenNow<BrokenPopup>());
    }

    /// <summary>Starts to open a popup that throws an exception in this step. <see cref="ScreenTests"/> resets the step after each test.</summary>
    static Task<BrokenPopup> ShowBroken(PopupStep failingStep)
    {
        BrokenPopup.FailingStep = failingStep;
        return Screens.Show<BrokenPopup>();
    }
}
