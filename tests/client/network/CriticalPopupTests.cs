
namespace Corvane.Client.Tests;

public sealed class CriticalPopupTests : GameTests
{
    readonly List<string> _log = [];

    public CriticalPopupTests()
    {
        Log.Written += Keep;
        (AppVersion.App.StorePage, AppVersion.App.SupportPage) = ("https://store.test", "https://help.test");
    }

    public override void Dispose()
    {
        Log.Written -= Keep;
        (AppVersion.App.StorePage, AppVersion.App.SupportPage) = ("", "");
        base.Dispose();
    }

    [Fact]
    public void UpdatePopupOpensTheStoreWithEachClick()
    {
        var popup = ScreenController.Persistent<ForceUpdatePopup>();
        ScreenController.Instance.ShowForceUpdatePopup().Forget();
        Game.App.Advance(1);
        Game.App.Click(popup.updateButton.Rect);
        Game.App.Click(popup.updateButton.Rect);
        Assert.Equal(2, CountLogged("store.test"));
        Assert.True(popup.Object.Active);
        // Buttons behind the popup receive no clicks.
        Game.App.Click(new Vector2(1215, 640));
        Game.App.Advance(1);
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());
    }

    [Fact]
    public void MessageWithAButtonStaysUntilItIsClicked()
    {
        var screens = ScreenController.Instance;
        var read = screens.ShowInfoCriticalPopup(GlobalKeys.SystemErrorTitle, GlobalKeys.SystemErrorMessage, GlobalKeys.Ok);
        // Other code shows the same message again. One click closes it for both callers.
        var readAgain = screens.ShowInfoCriticalPopup(GlobalKeys.SystemErrorTitle, GlobalKeys.SystemErrorMessage, GlobalKeys.Ok);
        Game.App.Advance(1);
        Assert.True(screens.Locked);
        Game.App.Click(ScreenController.Persistent<InfoCriticalPopup>().button.Rect);
        Assert.True(Game.App.Await(read) && Game.App.Await(readAgain));
        Assert.False(screens.Locked || ScreenController.Persistent<InfoCriticalPopup>().Object.Active);

        screens.ShowInfoCriticalPopup(GlobalKeys.SystemErrorTitle, GlobalKeys.SystemErrorMessage, buttonText: null).Forget();
        Game.App.Advance(1);
        Game.App.Click(ScreenController.Persistent<InfoCriticalPopup>().secondButton.Rect);
        Assert.Equal(0, CountLogged("help.test"));
        Assert.True(screens.Locked);
        ScreenController.Persistent<InfoCriticalPopup>().Hide();
    }

    [Fact]
    public void GameIsLockedWhileThePlayerPlaysElsewhere()
    {
        ScreenController.Instance.ShowConcurrentConnectionPopup().Forget();
        Game.App.Advance(1);
        Assert.Equal(0, Engine.App.Clock.Scale);
        Assert.True(ScreenController.Instance.Locked);
    }

    /// <summary>Keeps the messages of the log. Uses a lock, because the server writes to the log on another thread.</summary>
    void Keep(LogEntry entry)
    {
        lock (_log)
            _log.Add(entry.Message);
    }

    int CountLogged(string text)
    {
        lock (_log)
            return _log.Count(line => line.Contains(text));
    }
}
