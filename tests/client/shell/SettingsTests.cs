using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class SettingsTests : GameTests
{
    /// <summary>The volumes of all parts of the game.</summary>
    static SoundConfig.MixerWrapper[] Volumes => SoundConfig.C.mixer.mixers;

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

    [Fact]
    public void EachSwitchStoresItsOwnSetting()
    {
        App.Click(MainScreen.Instance!.SettingsButton.Rect);
        App.Advance(1);
        var screen = (SettingsScreen)Top;
        Switch[] switches = [screen.MusicSwitch, screen.SoundSwitch, screen.CashSwitch];
        foreach (var changed in switches)
        {
            bool[] expected = [.. switches.Select(each => each == changed != each.IsOn)];
            App.Click(changed.Rect);
            // When the screen opens, its switches show what is stored.
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Await(ScreenController.Screen<SettingsScreen>().Show());
            App.Advance(1);
            Assert.Equal(expected, switches.Select(each => each.IsOn));
        }
        var stored = Status.InstanceReadonly;
        Assert.Equal((true, true, true), (stored.musicOff, stored.soundOff, stored.cashSpendConfirm));
    }

    [Fact]
    public void MusicAndSoundsAreSwitchedOffSeparatelyAndAtOnce()
    {
        App.Click(MainScreen.Instance!.SettingsButton.Rect);
        App.Advance(1);
        var screen = (SettingsScreen)Top;
        CheckSwitches(screen.MusicSwitch.Rect, screen.SoundSwitch.Rect);
        App.Await(ScreenController.Instance.CloseAllScreens());

        // The screen of the tile puzzle has the same switches in a corner.
        var corner = new SettingsView { Rect = { Anchor = Anchor.Center } };
        Top.Object.AddChild(corner);
        App.Click(corner.OpenButton.Rect);
        App.Advance(1);
        CheckSwitches(corner.MusicButton.Rect, corner.SoundButton.Rect);

        void CheckSwitches(UIRect music, UIRect sounds)
        {
            foreach (var (changed, audible) in ((UIRect, string)[])[(music, "sounds"), (sounds, ""), (music, "music"), (sounds, "music and sounds")])
            {
                App.Click(changed);
                Assert.Equal(audible, GetAudible());
            }
        }
    }

    [Fact]
    public void MusicStaysOffAfterAFanfareAndAfterARestart()
    {
        App.Click(MainScreen.Instance!.SettingsButton.Rect);
        App.Advance(1);
        App.Click(((SettingsScreen)Top).MusicSwitch.Rect);
        SoundWorldComponent.Get()!.MuteMusic(1);
        App.Advance(3);
        Assert.Equal("sounds", GetAudible());

        // A new process starts with full volume.
        foreach (var part in Volumes)
            part.MusicGroup.Decibels = 0;
        Game.RestartLater(Duration.Zero);
        Assert.Equal("sounds", GetAudible());
    }

    /// <summary>Waits until all volumes have changed, and returns what the player can hear.</summary>
    string GetAudible()
    {
        App.Advance(2.5f);
        List<string> audible = [];
        if (Volumes.Any(part => part.MusicGroup.Decibels > -80))
            audible.Add("music");
        if (Volumes.Any(part => part.SoundGroup.Decibels > -80))
            audible.Add("sounds");
        return string.Join(" and ", audible);
    }
}
