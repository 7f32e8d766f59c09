using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the settings, and the switches for music and sounds elsewhere.</summary>
public sealed class SettingsTests : GameTests
{
    /// <summary>The volumes of all parts of the game.</summary>
    static SoundConfig.MixerWrapper[] Volumes => SoundConfig.C.mixer.mixers;

    [Fact]
    public void SwitchesClickLikeButtons()
    {
        App.Click(OpenSettings().CashSwitch.Rect);
        Assert.Equal(["tap"], SoundEmitters.Runtime.Select(sound => sound.ClipGUID));
    }

    /// <summary>The player can also change to full screen with a key of the system. The button in the settings must then change its text, too.</summary>
    [Fact]
    public void WindowButtonFollowsTheFullScreenMode()
    {
        var button = OpenSettings().WindowButton;
        string fill = button.Text;
        Engine.App.Window.FullScreen = true;
        Assert.NotEqual(fill, button.Text);
        App.Click(button.Rect);
        Assert.Equal((false, fill), (Engine.App.Window.FullScreen, button.Text));
    }

    [Fact]
    public void ChosenLanguageIsUsedAndStored()
    {
        var english = Locale.current!;
        try
        {
            App.Click(OpenSettings().LanguageButton.Rect);
            var languages = WaitFor<SettingsLangScreen>();
            App.Click(languages.Languages.Single(item => item.localeIso == "Rus").Rect);
            ClickAndWait(languages.ApplyButton.Rect);
            Assert.Equal(("Rus", "Rus"), (Locale.current!.isoCode, Status.InstanceReadonly.langISO));
        }
        finally
        {
            // All tests of the process share the language.
            Locale.SetLocale(english);
        }
    }

    [Fact]
    public void EachSwitchStoresItsOwnSetting()
    {
        var screen = OpenSettings();
        Switch[] switches = [screen.MusicSwitch, screen.SoundSwitch, screen.CashSwitch];
        foreach (var changed in switches)
        {
            bool[] expected = [.. switches.Select(each => each == changed ? !each.IsOn : each.IsOn)];
            App.Click(changed.Rect);
            // When the screen opens, its switches show what is stored.
            App.Await(ScreenController.Instance.CloseAllScreens());
            OpenSettings();
            Assert.Equal(expected, switches.Select(each => each.IsOn));
        }
        var stored = Status.InstanceReadonly;
        Assert.Equal((true, true, true), (stored.musicOff, stored.soundOff, stored.cashSpendConfirm));
    }

    [Fact]
    public void MusicAndSoundsAreSwitchedOffSeparatelyAndAtOnce()
    {
        var screen = OpenSettings();
        AssertSwitchesWork(screen.MusicSwitch.Rect, screen.SoundSwitch.Rect);
        App.Await(ScreenController.Instance.CloseAllScreens());

        // The screen of the tile puzzle has the same switches in a corner.
        var corner = new SettingsView { Rect = { Anchor = Anchor.Center } };
        Top.Object.AddChild(corner);
        ClickAndWait(corner.OpenButton.Rect);
        AssertSwitchesWork(corner.MusicButton.Rect, corner.SoundButton.Rect);
    }

    [Fact]
    public void MusicStaysOffAfterAFanfareAndAfterARestart()
    {
        App.Click(OpenSettings().MusicSwitch.Rect);
        // A fanfare mutes the music for a second, and then restores its volume.
        SoundWorldComponent.Get()!.MuteMusic(1);
        App.Advance(3);
        Assert.Equal("sounds", GetAudible());

        // A new process starts with full volume.
        foreach (var part in Volumes)
            part.MusicGroup.Decibels = 0;
        Game.RestartLater(Duration.Zero);
        Assert.Equal("sounds", GetAudible());
    }

    SettingsScreen OpenSettings()
    {
        App.Click(MainScreen.Instance!.SettingsButton.Rect);
        return WaitFor<SettingsScreen>();
    }

    /// <summary>Switches the music and the sounds off and on again, and checks each time what the player can hear.</summary>
    void AssertSwitchesWork(UIRect music, UIRect sounds)
    {
        AssertAudibleAfter(music, "sounds");
        AssertAudibleAfter(sounds, "");
        AssertAudibleAfter(music, "music");
        AssertAudibleAfter(sounds, "music and sounds");

        void AssertAudibleAfter(UIRect clicked, string audible)
        {
            App.Click(clicked);
            Assert.Equal(audible, GetAudible());
        }
    }

    /// <summary>Waits until all volumes have changed, and returns what the player can hear.</summary>
    string GetAudible()
    {
        const float Silence = -80;
        App.Advance(2.5f);
        List<string> audible = [];
        if (Volumes.Any(part => part.MusicGroup.Decibels > Silence))
            audible.Add("music");
        if (Volumes.Any(part => part.SoundGroup.Decibels > Silence))
            audible.Add("sounds");
        return string.Join(" and ", audible);
    }
}
