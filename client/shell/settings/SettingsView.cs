using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>A button that opens two more buttons, which switch the music and the sounds. It is meant for the corner of a screen.</summary>
public sealed class SettingsView : UIComponent
{
    const float Step = 92;

    readonly Panel _panel;
    Tween? _slide;
    bool _opened;

    public SettingsView()
    {
        Rect.Size = new(72, 79);
        SoundButton.Clicked = () => Change(musicOff: Status.InstanceReadonly.musicOff, soundOff: !Status.InstanceReadonly.soundOff).Forget();
        MusicButton.Clicked = () => Change(musicOff: !Status.InstanceReadonly.musicOff, soundOff: Status.InstanceReadonly.soundOff).Forget();
        _panel = new() { Children = [SoundButton, MusicButton] };
        OpenButton.Clicked = () => Open(!_opened);
        Children = [_panel, OpenButton];
    }

    /// <summary>Shows or hides the other two buttons.</summary>
    public RoundButton OpenButton { get; } = new(Tone.Milk, "settings");

    public RoundButton SoundButton { get; } = new(Tone.Leaf, "sound");

    public RoundButton MusicButton { get; } = new(Tone.Leaf, "music");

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
        _slide = this.Animate(-SoundButton.Rect.Position.Y / Step, opened ? 1 : 0, .18f, share =>
        {
            (SoundButton.Rect.Position, MusicButton.Rect.Position) = (new(0, -Step * share), new(0, -2 * Step * share));
        }, Ease.OutCubic).InRealTime().OnEnd(_ => _panel.Object.Active = _opened);
    }

    void ShowMarks()
    {
        SoundButton.Tone = Status.InstanceReadonly.soundOff ? Tone.Off : Tone.Leaf;
        MusicButton.Tone = Status.InstanceReadonly.musicOff ? Tone.Off : Tone.Leaf;
    }

    async Task Change(bool musicOff, bool soundOff)
    {
        await new Status.UpdateSoundSettings { musicOff = musicOff, soundOff = soundOff };
        ShowMarks();
        SoundWorldComponent.Get()?.UpdateState();
    }
}
