using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>Music, sounds, the language and the window.</summary>
public sealed class SettingsScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Settings = "Settings";
    static readonly Lkey Music = "Music";
    static readonly Lkey Sounds = "Sounds";
    static readonly Lkey Language = "Language";
    static readonly Lkey NameOfThis = "English";
    static readonly Lkey FullScreen = "Full screen";

    readonly Switch _music = new();
    readonly Switch _sounds = new();
    readonly BlockButton _language = new BlockButton(Tone.Milk, radius: 20) { FontSize = 28, Rect = { Size = new(210, 70) } }.Localized(NameOfThis);
    readonly Switch _fullScreen = new() { Changed = on => App.Window.FullScreen = on };

    public SettingsScreen()
    {
        var popup = new Popup("", 700, 570) { Closing = Close };
        popup.Board.Localized(Settings);
        popup.Content.Object.AddChild(new Panel
        {
            With = [new Column { Gap = 40, Align = new(.5f), Padding = new(70, 40, 70, 10), Stretches = true }],
            Rect = { Anchor = Anchor.Fill, Margins = 0 },
            Children =
            [
                Line("music", Music, _music),
                Line("speaker", Sounds, _sounds),
                Line("globe", Language, _language),
                Line("map", FullScreen, _fullScreen),
            ],
        });
        Children = [popup];
        _language.Clicked = () => ChangeLanguage().Forget();
    }

    public Task Setup()
    {
        // Showing isn't choosing.
        _music.Changed = _sounds.Changed = null;
        _music.IsOn = !Status.InstanceReadonly.musicOff;
        _sounds.IsOn = !Status.InstanceReadonly.soundOff;
        _music.Changed = _sounds.Changed = _ => ChangeSounds().Forget();
        _fullScreen.IsOn = App.Window.FullScreen;
        return Task.CompletedTask;
    }

    async Task ChangeSounds()
    {
        await new Status.UpdateSoundSettings { musicOff = !_music.IsOn, soundOff = !_sounds.IsOn };
        SoundWorldComponent.Get()?.UpdateState();
    }

    /// <summary>Each click brings the next one.</summary>
    async Task ChangeLanguage()
    {
        var locales = GlobalConfigs.Instance.locales;
        var next = locales[(Array.IndexOf(locales, Locale.current) + 1) % locales.Length];
        using (Lock())
            await new Status.UpdateSettings { langISO = next.isoCode };
        Locale.SetLocale(next);
    }

    static Panel Line(string icon, LString name, UIComponent change)
    {
        var text = Lettering.Plain("", 34).Localized(name);
        text.Align = new(0, .5f);
        text.Rect.Grow = 1;
        return new Panel { With = [new Row { Gap = 22, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 84), text, change] };
    }
}
