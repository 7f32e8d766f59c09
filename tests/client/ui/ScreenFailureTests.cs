namespace Corvane.Client.Tests;

/// <summary>Tests that screens which fail, or which a restart destroys, affect no others.</summary>
public sealed class ScreenFailureTests : ScreenTests
{
    [Theory]
    [InlineData(PopupStep.Setup)]
    [InlineData(PopupStep.Open)]
    [InlineData(PopupStep.Close)]
    public void FailedScreenCanStillBeClosed(PopupStep step)
    {
        BrokenPopup.FailingStep = step;
        var opening = ScreenController.Screen<BrokenPopup>().Show();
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

    /// <summary>During a restart, the data that the screen should show is gone.</summary>
    /// <param name="step">The step in which the screen throws an exception.</param>
    [Theory]
    [InlineData(PopupStep.Setup)]
    [InlineData(PopupStep.Open)]
    public void ScreenThatFailsDuringARestartIsntAnError(PopupStep step)
    {
        BrokenPopup.FailingStep = step;
        var opening = Screens.Show<BrokenPopup>();
        GameRun.Begin();
        Profile.current = null;
        Settle();
        Assert.True(opening.IsCanceled);
    }

    /// <summary>A restart destroys the screen during its opening animation. Whatever the screen does after that would affect the next run.</summary>
    [Fact]
    public void DestroyedScreenStopsOpening()
    {
        BrokenPopup.FailingStep = PopupStep.Open;
        var opening = Screens.Show<BrokenPopup>();
        App.Until(() => Screens.Peek() is BrokenPopup { opened: true });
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
        Show<BrokenPopup>();
        BrokenPopup.FailingStep = PopupStep.Close;
        // This screen is already open, so the one above it has to close.
        var again = Screens.Show<BluePopup>();
        AllowError(Settle);
        Assert.True(again.IsFaulted);
        Assert.Same(below, Screens.Peek());
        CheckStates();
    }

    [Fact]
    public void FailureAffectsOnlyScreensThatWaitedForIt()
    {
        BrokenPopup.FailingStep = PopupStep.Open;
        var broken = Screens.Show<BrokenPopup>();
        var queued = Screens.Show<BluePopup>();
        Settle();
        Assert.Same(broken.Exception!.InnerException, queued.Exception!.InnerException);
        Assert.False(Screens.HasInStack<BluePopup>());
        Assert.False(App.Await(Screens.TryUnloadScreen(typeof(BrokenPopup))));
        Show<BluePopup>();
    }
}
