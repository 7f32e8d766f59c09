/*
 * Shows three switches, for music, sounds and full screen. Setup copies the current state into
 * them each time it is called, and a later change acts at once, without a button to confirm. Music
 * and sounds share ChangeSounds, which stores both, while full screen is set directly on the
 * window.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Music, sounds and the window.</summary>
public sealed class SettingsScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Settings = "Settings";
    static readonly Lkey Music = "Music";
    static readonly Lkey Sounds = "Sounds";
    static readonly Lkey FullScreen = "Full screen";

    readonly Switch _music = new();
    readonly Switch _sounds = new();
    readonly Switch _fullScreen = new() { Changed = on => App.Window.FullScreen = on };

    public SettingsScreen()
    {
        var popup = new Popup("", 660, 470) { Closing = Close };
        popup.Board.Localized(Settings);
        popup.Content.Object.AddChild(new Panel
        {
            With = [new Column { Gap = 40, Align = new(.5f), Padding = new(70, 40, 70, 10), Stretches = true }],
            Rect = { Anchor = Anchor.Fill, Margins = 0 },
            Children =
            [
                Line("music", Music, _music),
                Line("speaker", Sounds, _sounds),
                Line("map", FullScreen, _fullScreen),
            ],
        });
        Children = [popup];
    }

    public Task Setup()
    {
        // Showing isn't choosing.
        _music.Changed = _sounds.Changed = null;
        // The status stores what is off and the switch shows what is on, so the value is inverted
        // here and again in ChangeSounds.
        _music.IsOn = !Status.InstanceReadonly.musicOff;
        _sounds.IsOn = !Status.InstanceReadonly.soundOff;
        _music.Changed = _sounds.Changed = _ => ChangeSounds().Forget();
        // This switch keeps its handler, which could only write back the value just read.
        _fullScreen.IsOn = App.Window.FullScreen;
        return Task.CompletedTask;
    }

    async Task ChangeSounds()
    {
        await new Status.UpdateSoundSettings { musicOff = !_music.IsOn, soundOff = !_sounds.IsOn };
        // Only after the update has been awaited, so that the sounds follow the new settings.
        SoundWorldComponent.Get()?.UpdateState();
    }

    static Panel Line(string icon, LString name, Switch change)
    {
        var text = Lettering.Plain("", 34).Localized(name);
        text.Align = new(0, .5f);
        text.Rect.Grow = 1;
        return new Panel { With = [new Row { Gap = 22, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 84), text, change] };
    }
}
