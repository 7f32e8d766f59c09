namespace Corvane.Client.Tests;

/// <summary>Tests the popups that tell the player why the game can't continue. They are in front of all screens.</summary>
public sealed class CriticalPopupTests : GameTests
{
    const string StorePage = "https://store.test", SupportPage = "https://help.test";

    readonly LogRecorder _log;

    public CriticalPopupTests()
    {
        // Without a display, the game doesn't open links, but logs them.
        _log = new();
        (AppVersion.App.StorePage, AppVersion.App.SupportPage) = (StorePage, SupportPage);
    }

    static ScreenController Screens => ScreenController.Instance;

    public override void Dispose()
    {
        _log.Dispose();
        (AppVersion.App.StorePage, AppVersion.App.SupportPage) = ("", "");
        base.Dispose();
    }

    [Fact]
    public void UpdatePopupOpensTheStoreWithEachClick()
    {
        var popup = ScreenController.Persistent<ForceUpdatePopup>();
        Screens.ShowForceUpdatePopup().Forget();
        App.Advance(1);
        App.Click(popup.updateButton.Rect);
        App.Click(popup.updateButton.Rect);
        Assert.Equal(2, _log.Find(StorePage).Length);
        Assert.True(popup.Object.Active);

        // Buttons behind the popup receive no clicks, so the settings don't open.
        App.Click(App.Center(MainScreen.Instance!.SettingsButton.Rect));
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void MessageStaysUntilItsButtonIsClicked()
    {
        var popup = ScreenController.Persistent<InfoCriticalPopup>();
        var read = ShowMessage(GlobalKeys.Ok);
        // Other code shows the same message again. One click closes it for both callers.
        var readAgain = ShowMessage(GlobalKeys.Ok);
        App.Advance(1);
        Assert.True(Screens.Locked);
        App.Click(popup.button.Rect);
        Assert.True(App.Await(read));
        Assert.True(App.Await(readAgain));
        Assert.False(Screens.Locked);
        Assert.False(popup.Object.Active);

        // Without a button to close it, the popup ignores all clicks, even on the button for help.
        ShowMessage(buttonText: null).Forget();
        App.Advance(1);
        App.Click(popup.secondButton.Rect);
        Assert.Empty(_log.Find(SupportPage));
        Assert.True(Screens.Locked);
        popup.Hide();
    }

    [Fact]
    public void GameIsLockedWhileThePlayerPlaysElsewhere()
    {
        Screens.ShowConcurrentConnectionPopup().Forget();
        App.Advance(1);
        Assert.Equal(0, Engine.App.Clock.Scale);
        Assert.True(Screens.Locked);
    }

    static Task<bool> ShowMessage(LString? buttonText) =>
        Screens.ShowInfoCriticalPopup(GlobalKeys.SystemErrorTitle, GlobalKeys.SystemErrorMessage, buttonText);
}
