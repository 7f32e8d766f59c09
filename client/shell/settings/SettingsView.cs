using Corvane.Kit;
using Corvane.Modules;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>A button that opens two more buttons, which switch the music and the sounds. It is meant for the corner of a screen.</summary>
public sealed class SettingsView : UIComponent
{
    const float Step = 92;

    readonly RoundButton _sound = new(Tone.Leaf, "sound"), _music = new(Tone.Leaf, "music");
    readonly Panel _panel;
    Tween? _slide;
    bool _opened;

    public SettingsView()
    {
        Rect.Size = new(72, 79);
        _sound.Clicked = () => Change(musicOff: Status.InstanceReadonly.musicOff, soundOff: !Status.InstanceReadonly.soundOff).Forget();
        _music.Clicked = () => Change(musicOff: !Status.InstanceReadonly.musicOff, soundOff: Status.InstanceReadonly.soundOff).Forget();
        _panel = new() { Children = [_sound, _music] };
        Children = [_panel, new RoundButton(Tone.Milk, "settings") { Clicked = () => Open(!_opened) }];
    }

    protected override void OnEnable()
    {
        Open(false);
        ShowMarks();
    }

    void Open(bool opened)
    {
        _opened = opened;
        _panel.Object.Active = true;
        _slide?.Kill();
        _slide = this.Animate(-_sound.Rect.Position.Y / Step, opened ? 1 : 0, .18f, share =>
        {
            (_sound.Rect.Position, _music.Rect.Position) = (new(0, -Step * share), new(0, -2 * Step * share));
        }, Ease.OutCubic).InRealTime().OnEnd(_ => _panel.Object.Active = _opened);
    }

    void ShowMarks()
    {
        _sound.Tone = Status.InstanceReadonly.soundOff ? Tone.Off : Tone.Leaf;
        _music.Tone = Status.InstanceReadonly.musicOff ? Tone.Off : Tone.Leaf;
    }

    async Task Change(bool musicOff, bool soundOff)
    {
        await new Status.UpdateSoundSettings { musicOff = musicOff, soundOff = soundOff };
        ShowMarks();
        SoundWorldComponent.Get()?.UpdateState();
    }
}
