namespace Corvane.Client.Tests;

public sealed class SettingsTests : GameTests
{
    [Fact]
    public void SwitchesClickLikeButtons()
    {
        App.Click(MainScreen.Instance!.SettingsButton.Rect);
        App.Advance(1);
        App.Click(((SettingsScreen)Top).CashSwitch.Rect);
        Assert.Equal(["tap"], SoundEmitters.Runtime.Select(sound => sound.ClipGUID));
    }

    /// <summary>The player can also change to full screen with a key of the system. The button in the settings must then change its text, too.</summary>
    [Fact]
    public void WindowButtonFollowsTheFullScreenMode()
    {
        App.Click(MainScreen.Instance!.SettingsButton.Rect);
        App.Advance(1);
        var button = ((SettingsScreen)Top).WindowButton;
        string fill = button.Text;
        Engine.App.Window.FullScreen = true;
        Assert.NotEqual(fill, button.Text);
        App.Click(button.Rect);
        Assert.Equal((false, fill), (Engine.App.Window.FullScreen, button.Text));
    }
}
