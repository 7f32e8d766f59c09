namespace Corvane.Client.Tests;

/// <summary>Tests that screens ignore clicks for a moment when they appear, because the player may have meant what was there before.</summary>
public sealed class EarlyClickTests : ScreenTests
{
    /// <summary>The player clicks something that the window then covers. The window ignores further clicks there, even if its first frame takes long.</summary>
    [Fact]
    public void NewWindowIgnoresClicksForHalfASecond()
    {
        // The popup is loaded before the click, so that it opens immediately.
        var popup = App.Await(Screens.GetScreen<BluePopup>());
        App.Click(Middle);
        Screens.Show<BluePopup>();
        App.Until(() => popup.opened);
        App.Stall(() =>
        {
            App.Advance(2);
            App.Click(Middle);
        });
        App.Advance(.4f);
        App.Click(Middle);
        Assert.Equal(0, popup.Clicks);
        App.Advance(.1f);
        App.Click(Middle);
        Assert.Equal(1, popup.Clicks);
        App.Click(Middle);
        Assert.Equal(2, popup.Clicks);
    }

    /// <summary>The press comes too soon after the open window got new content, so the click is ignored, however late the release.</summary>
    [Fact]
    public void PressOnNewContentIsIgnoredEvenIfTheReleaseIsLate()
    {
        var popup = OpenAndClick();
        Show<BluePopup>();
        App.Press(Middle);
        App.Advance(1);
        App.Release();
        Assert.Equal(1, popup.Clicks);
    }

    /// <summary>Another window covers the first one, and closes again. Unlike windows, the HUD always accepts clicks immediately.</summary>
    [Fact]
    public void WindowThatIsVisibleAgainIgnoresClicksAtTheSamePosition()
    {
        var popup = OpenAndClick();
        var above = Show<RedPopup>();
        App.Advance(1);
        App.Await(Screens.PopScreen(above));
        App.Advance(.3f);
        App.Click(Middle);
        Assert.Equal(1, popup.Clicks);
        App.Advance(.2f);
        App.Click(Middle);
        Assert.Equal(2, popup.Clicks);

        App.Await(Screens.PopScreen(popup));
        App.Click(App.Center(Hud.Middle.Rect));
        Assert.Equal(1, Hud.Clicks);
    }

    /// <summary>The player returns to a window and clicks elsewhere. That can't be a double click, so it is ignored only in the first 0.2 seconds.</summary>
    /// <param name="seconds">The time between the return and the click.</param>
    /// <param name="expected">The number of clicks that the window accepts.</param>
    [Theory]
    [InlineData(.1f, 0), InlineData(.2f, 1)]
    public void WindowThatIsVisibleAgainSoonAcceptsClicksElsewhere(float seconds, int expected)
    {
        App.Click(Outside);
        var popup = Show<BluePopup>();
        App.Await(Screens.PopScreen(Show<RedPopup>()));
        App.Advance(seconds);
        App.Click(Middle);
        Assert.Equal(expected, popup.Clicks);
    }

    [Fact]
    public void UnexpectedWindowIgnoresClicksUntilThePlayerPauses()
    {
        var popup = Show<SuddenPopup>();
        for (int i = 0; i < 5; i++)
        {
            App.Click(Middle);
            App.Advance(.6f);
        }
        Assert.Equal(0, popup.Clicks);
        App.Advance(.1f);
        App.Click(Middle);
        Assert.Equal(1, popup.Clicks);
    }

    /// <summary>Opens a popup, waits until it accepts clicks, and clicks it once.</summary>
    BluePopup OpenAndClick()
    {
        var popup = Show<BluePopup>();
        App.Advance(1);
        App.Click(Middle);
        Assert.Equal(1, popup.Clicks);
        return popup;
    }
}
