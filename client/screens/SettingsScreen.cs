using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Music, sounds and the window.</summary>
public sealed class SettingsScreen : UIScreen
{
    static readonly Lkey Settings = "Settings";
    static readonly Lkey Music = "Music";
    static readonly Lkey Sounds = "Sounds";
    static readonly Lkey FullScreen = "Full screen";

    readonly Popup _popup;

    public SettingsScreen()
    {
        _popup = new Popup(Settings.ToString(), 660, 470) { Closing = Close };
        _popup.Content.Object.AddChild(new Panel
        {
            With = [new Column { Gap = 40, Align = new(.5f), Padding = new(70, 40, 70, 10), Stretches = true }],
            Rect = { Anchor = Anchor.Fill, Margins = 0 },
            Children =
            [
                Line("music", Music, SoundMixers.HasMusic, on => SoundMixers.HasMusic = on),
                Line("speaker", Sounds, SoundMixers.HasSounds, on => SoundMixers.HasSounds = on),
                Line("map", FullScreen, App.Window.FullScreen, on => App.Window.FullScreen = on),
            ],
        });
        Children = [new Image { Color = Palette.Dim.Fade(.59f), Rect = { Anchor = Anchor.Fill, Margins = 0 }, With = [new Button { Clicked = Close }] }, _popup];
    }

    protected internal override Task OnOpen()
    {
        SoundConfig.defaultPanelOpen.PlayOnce();
        _popup.Open();
        return Task.CompletedTask;
    }

    protected internal override async Task OnClose()
    {
        SoundConfig.defaultPanelClose.PlayOnce();
        await _popup.Close().Ended;
    }

    static Panel Line(string icon, LString name, bool isOn, Action<bool> change)
    {
        var text = Lettering.Plain(name.ToString(), 34);
        text.Align = new(0, .5f);
        text.Rect.Grow = 1;
        return new Panel { With = [new Row { Gap = 22, Align = new(0, .5f) }], Children = [Icons.Inline(icon, 84), text, new Switch { IsOn = isOn, Changed = change }] };
    }
}
